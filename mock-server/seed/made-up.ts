/** Invents plausible data from numbers: it is the same at every start, except that the dates are relative to today. */

export const women =
  'Ana Beatriz Carolina Daniela Elisa Fernanda Gabriela Heloísa Isabela Joana Larissa Letícia Luciana Manuela Mariana Natália Patrícia Priscila Rafaela Regina Sandra Simone Sônia Tatiane Vanessa Vera Vitória Yara'.split(
    ' ',
  );

export const men =
  'André Antônio Caio Carlos Daniel Diego Eduardo Fábio Felipe Gustavo Henrique Igor João José Leandro Lucas Luís Mateus Murilo Otávio Paulo Pedro Rafael Ricardo Samuel Sérgio Thiago Vinícius'.split(
    ' ',
  );

export const surnames =
  'Almeida, Alves Pereira, Araújo, Barbosa, Batista, Cardoso, Carvalho, Castro, Cavalcanti, Correia, da Costa, da Silva, de Oliveira, de Souza, Dias, dos Santos, Farias, Freitas, Gomes, Gonçalves, Guimarães, Lopes, Macedo, Machado, Martins, Melo, Mendes, Monteiro, Moraes, Moreira, Moura, Nascimento, Nunes, Pacheco, Peixoto, Pinto, Queiroz, Ramos, Ribeiro, Sales, Siqueira, Teixeira, Vargas, Vasconcelos, Viana, Xavier'.split(
    ', ',
  );

/** Starts again from the first entry after the last one. */
export const pick = <T>(list: readonly T[], number: number): T => list[number % list.length]!;

const daysInMs = 86_400_000;

/** The time some days ago, such as `ago(0.5)` for twelve hours. A negative number is in the future. */
export const ago = (days: number) => new Date(Date.now() - days * daysInMs).toISOString();

/** A CPF whose check digits are right. */
export function cpf(number: number): string {
  const digits = [...String(100_000_007 + number * 7_654_321).slice(-9)].map(Number);
  for (const length of [9, 10]) {
    const sum = digits.reduce((total, digit, index) => total + digit * (length + 1 - index), 0);
    digits.push(((sum * 10) % 11) % 10);
  }
  return digits.join('').replace(/(\d{3})(\d{3})(\d{3})(\d{2})/, '$1.$2.$3-$4');
}

export const phone = (number: number) => `119${String(60_000_000 + number * 193_939).slice(-8)}`;

export const birthDate = (number: number) =>
  `${1950 + ((number * 17) % 52)}-${String(1 + (number % 12)).padStart(2, '0')}-${String(1 + ((number * 5) % 28)).padStart(2, '0')}`;

/** The part of an e-mail address before the "@". */
export const mailName = (name: string) =>
  name
    .normalize('NFD')
    .replace(/\p{M}/gu, '')
    .toLowerCase()
    .replace(/[^a-z]+/g, '.');
