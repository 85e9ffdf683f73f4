/*
 * Holds the texts of the demo's notices and reports as plain data, without touching the store.
 * Times are ages in days and authors are roles, so the entries contain no identifiers or fixed
 * dates, and whoever reads them must turn both into real values. The texts speak of weekdays such
 * as Thursday but not of calendar dates, which keeps them plausible whenever the data is built.
 * They do name places that the units have as well, such as the blocks A to C and the Alameda do
 * Sol, so a change to the units may need one here.
 */
import { leak } from './pictures.ts';

/** Who writes: one of the demo people, or any other resident. */
export type Role = 'owner' | 'admin' | 'gatekeeper' | 'resident' | 'unitOwner' | 'neighbour';

/**
 * A notice has no author field, and its comments are bare texts, unlike those of a report, which
 * say who wrote them. A fraction of a day sets the hour: 0.1 is 2.4 hours ago.
 */
export interface Notice {
  /** How many days ago it was published. */
  days: number;
  title: string;
  /**
   * Each entry is HTML, not plain text. It may hold emphasis or a complete list, so characters
   * such as the ampersand and angle brackets must be escaped here. The titles contain no markup.
   */
  paragraphs: string[];
  /**
   * This is only how many pictures the notice has. A report carries the drawing itself instead.
   */
  pictures?: number;
  likes?: number;
  /**
   * The order is that of the conversation: under the first notice, the third comment answers the
   * question in the second.
   */
  comments?: string[];
}

/** Newest first. */
export const notices: Notice[] = [
  {
    days: 0.1,
    title: 'Manutenção dos elevadores nesta quinta',
    paragraphs: [
      'Os elevadores dos <strong>blocos A e B</strong> param para a revisão mensal nesta quinta-feira, <strong>das 9h às 12h</strong>. Um de cada vez, para ninguém ficar sem.',
      'Quem tem mudança ou entrega grande marcada, por favor combine com a portaria.',
    ],
    likes: 14,
    comments: [
      'Bom saber com antecedência!',
      'O do bloco C entra em qual dia?',
      'Na portaria disseram que é na semana que vem.',
    ],
  },
  {
    days: 1.4,
    title: 'Festa dos vizinhos: venha ajudar nas barracas',
    paragraphs: [
      'A nossa festa já tem data e música. Faltam mãos para:',
      '<ul><li>a barraca do milho</li><li>as brincadeiras das crianças</li><li>a decoração, no sábado de manhã</li></ul>',
      'Deixe seu nome na portaria ou aqui nos comentários.',
    ],
    pictures: 2,
    likes: 31,
    comments: [
      'Eu fico com o milho!',
      'Pode contar comigo e com as crianças para a decoração.',
      'Levo a caixa de som.',
      'Faço o caldo verde.',
    ],
  },
  {
    days: 3.2,
    title: 'Piscina fechada para tratamento da água',
    paragraphs: [
      'A piscina fica fechada <em>até sexta-feira</em>. A análise da água sai na quinta e será afixada no mural.',
    ],
    pictures: 1,
    likes: 5,
  },
  {
    days: 6,
    title: 'Ata da assembleia já disponível',
    paragraphs: [
      'A ata está em Documentos. Em resumo:',
      '<ol><li>contas do ano aprovadas por unanimidade</li><li>pintura da fachada em duas etapas</li><li>bicicletário novo atrás do bloco C</li></ol>',
    ],
    likes: 22,
    comments: ['Quando começa a pintura?'],
  },
  {
    days: 9,
    title: 'Coleta de lixo eletrônico no sábado',
    paragraphs: [
      'Celulares, cabos, pilhas e monitores: deixe no hall do bloco B <strong>até as 11h de sábado</strong>. A cooperativa passa logo depois.',
    ],
    likes: 18,
  },
  {
    days: 13,
    title: 'Dedetização das áreas comuns',
    paragraphs: [
      'Será na próxima terça, a partir das 14h. Mantenha crianças e animais fora dos jardins e da garagem por quatro horas.',
    ],
    likes: 7,
  },
  {
    days: 18,
    title: 'Novo horário da academia',
    paragraphs: [
      'A pedido de quem treina cedo, a academia agora abre às <strong>5h30</strong>. O fechamento continua às 23h.',
    ],
    pictures: 1,
    likes: 40,
    comments: ['Finalmente!', 'Dá para ligar o ventilador no automático também?'],
  },
  {
    days: 27,
    title: 'Vagas de visitantes: limite de 12 horas',
    paragraphs: [
      'As vagas de visitantes são rotativas. Depois de 12 horas a portaria vai pedir que o carro seja retirado.',
    ],
    likes: 9,
  },
  {
    days: 41,
    title: 'Bem-vindos, novos vizinhos!',
    paragraphs: [
      'Três famílias chegaram este mês aos blocos A e C. Se cruzar com alguém perdido na garagem, já sabe.',
    ],
    likes: 36,
  },
  {
    days: 55,
    title: 'Troca das lâmpadas da garagem',
    paragraphs: [
      'Terminamos a troca por LED com sensor. A economia prevista é de <strong>R$ 1.150 por mês</strong>.',
    ],
    pictures: 1,
    likes: 28,
  },
  {
    days: 78,
    title: 'Simulado de evacuação',
    paragraphs: [
      'Quando o alarme tocar, no sábado às 10h, desça pelas escadas até o jardim central. Leva quinze minutos.',
    ],
    likes: 11,
  },
  {
    days: 96,
    title: 'Horta comunitária: primeiras mudas',
    paragraphs: [
      'Alface, manjericão e tomate-cereja já estão na terra. A escala da rega está na porta da horta.',
    ],
    pictures: 2,
    likes: 33,
  },
];

/**
 * A report has one author and one status, and its comments are pairs of role and text, because
 * residents and staff answer each other in them.
 */
interface Report {
  /** How many days ago it was created. */
  days: number;
  /**
   * The role has to fit the texts. In the first report a comment by the admin addresses the
   * resident by first name, so another role here would make the answer go to the wrong person.
   */
  by: Role;
  /**
   * The type is a plain string, so the compiler doesn't notice a misspelt status. The values in
   * use are OPENED, PENDING, CLOSED and CANCELED.
   */
  status: string;
  title: string;
  description: string;
  /**
   * Only reports with the status CLOSED have this field. A canceled one goes without it.
   */
  closingDetails?: string;
  comments?: [by: Role, text: string][];
  /** An SVG drawing of what is reported. */
  picture?: string;
}

/**
 * These run from newest to oldest too. The status fits the age: reports of up to 11 days are open
 * or pending, and those from 16 days on are closed or canceled. Keep this in mind when you change
 * the days of an entry.
 */
export const reports: Report[] = [
  {
    days: 0.3,
    by: 'resident',
    status: 'OPENED',
    title: 'Infiltração no teto do banheiro',
    description:
      'Apareceu uma mancha perto do chuveiro e ontem começou a pingar. Parece vir do apartamento de cima.',
    comments: [
      ['admin', 'Júlia, já falei com o andar de cima. O encanador passa amanhã às 9h, tudo bem?'],
      ['resident', 'Tudo certo, estarei em casa. Obrigada!'],
    ],
    picture: leak,
  },
  {
    days: 2,
    by: 'unitOwner',
    status: 'OPENED',
    title: 'Vaga de garagem ocupada',
    description: 'Um carro prata está na minha vaga desde segunda-feira. A portaria não encontrou o dono.',
    comments: [['owner', 'Vamos avisar pelo interfone, bloco por bloco.']],
  },
  {
    days: 5,
    by: 'neighbour',
    status: 'PENDING',
    title: 'Barulho de obra fora do horário',
    description: 'Furadeira às 7h de domingo no bloco B. Já é a segunda vez este mês.',
  },
  {
    days: 11,
    by: 'owner',
    status: 'OPENED',
    title: 'Documento do seguro para assinar',
    description: 'A seguradora pediu uma cópia da escritura. Pode deixar na administração ou anexar aqui.',
  },
  {
    days: 16,
    by: 'resident',
    status: 'CLOSED',
    title: 'Interfone mudo',
    description: 'O interfone toca, mas não se ouve nada do outro lado.',
    closingDetails: 'Troca do monofone. Testado com a portaria.',
    comments: [['admin', 'O técnico vem na sexta à tarde.']],
  },
  {
    days: 24,
    by: 'unitOwner',
    status: 'CANCELED',
    title: 'Pedido de segunda via do boleto',
    description: 'Não recebi o boleto deste mês. — Encontrei, estava no spam!',
  },
  {
    days: 33,
    by: 'neighbour',
    status: 'CLOSED',
    title: 'Luz do corredor queimada',
    description: 'Terceiro andar do bloco C, em frente ao elevador.',
    closingDetails: '',
  },
];

/**
 * Notices for the condominium of houses, newest first. The street in the first title is the one
 * that addHouses gives to the houses 1 to 7.
 */
export const villaNotices: Notice[] = [
  {
    days: 0.6,
    title: 'Poda das árvores da Alameda do Sol',
    paragraphs: ['A poda começa na segunda-feira, às 8h. Não deixe carros na alameda até quarta.'],
    likes: 4,
  },
  {
    days: 12,
    title: 'Ronda noturna reforçada',
    paragraphs: ['A partir desta semana, dois vigilantes fazem a ronda entre 22h e 5h.'],
    likes: 9,
  },
];
