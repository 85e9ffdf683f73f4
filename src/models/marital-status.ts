/**
 * Maps each marital status code to its Portuguese label; the type of the codes is derived from the
 * table.
 */
export const MaritalStatusLabel = {
  SINGLE: 'Solteiro',
  MARRIED: 'Casado',
  SEPARATED: 'Separado',
  DIVORCED: 'Divorciado',
  WIDOWER: 'Viúvo',
};

export type MaritalStatus = keyof typeof MaritalStatusLabel;
