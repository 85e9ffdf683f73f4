/** The name of a user or a contact. */
export interface Named {
  readonly firstName: string;
  readonly lastName: string;
}

export function fullName(person: Named): string {
  return `${person.firstName} ${person.lastName}`;
}

/** "Ana de Souza Lima" becomes "Ana Lima". */
export function shortFullName(person: Named): string {
  return `${person.firstName} ${person.lastName.trim().split(' ').at(-1)}`;
}
