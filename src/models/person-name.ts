/** Users and contacts write their names alike. */
export interface Named {
  readonly firstName: string;
  readonly lastName: string;
}

export function fullName(person: Named): string {
  return `${person.firstName} ${person.lastName}`;
}

/** "Ana de Souza Lima" reads "Ana Lima". */
export function shortFullName(person: Named): string {
  return `${person.firstName} ${person.lastName.trim().split(' ').at(-1)}`;
}
