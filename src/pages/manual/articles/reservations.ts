/*
 * Covers the life of a booking, from the request to its approval or cancellation, and the setting
 * up of the places that can be booked. catalogue.ts makes the 'Reservas' category of it, in the
 * same order: first what residents do, then administrators, then the síndico. All of it is listed
 * for every user, and the role only says whom an answer addresses.
 */
import type { Article } from '../article';

/**
 * Refusing has no button of its own: refuse-booking sends the administrator to the same CANCELAR
 * RESERVA that residents use, but through CONTROLE DE RESERVAS. That list opens on today's
 * bookings, so the approval and refusal answers both mention the funnel for other dates. What
 * create-area sets up is what book later shows: the periods become the free times, and NECESSITA
 * APROVAÇÃO decides whether a request has to wait. A change to one of these steps usually touches
 * the other answer as well.
 */
export const reservations: Article[] = [
  {
    id: 'book',
    title: 'Como reservar uma área comum?',
    content: [
      'Na tela inicial, toque em RESERVAS e depois no botão +. Toque em RESERVAR no local que você quer.',
      { picture: 'Os locais que podem ser reservados' },
      'Escolha o dia no calendário e, se houver mais de um horário livre, o período.',
      { picture: 'O calendário, com os dias livres' },
      'Confira o valor, leia as regras, marque LI E CONCORDO COM OS TERMOS DE LOCAÇÃO e toque em RESERVAR.',
      'Acompanhe o pedido em MINHAS RESERVAS. Em alguns locais, ele só vale depois que a administração aprovar.',
    ],
  },
  {
    id: 'cancel-booking',
    title: 'Como cancelar uma reserva?',
    content: [
      'Na tela inicial, toque em RESERVAS e depois nos três pontos da reserva.',
      'Toque em CANCELAR RESERVA e confirme com SIM.',
      { picture: 'A opção Cancelar reserva' },
      'Alguns locais cobram multa de quem cancela perto da data. Os valores são mostrados na hora de reservar.',
    ],
  },
  {
    id: 'approve-booking',
    title: 'Como aprovar uma reserva?',
    role: 'Administradores',
    content: [
      'Na seção PORTARIA da tela inicial, toque em CONTROLE DE RESERVAS.',
      'A lista abre com as reservas de hoje. Para ver outros dias, toque no funil, mude a DATA INICIAL e a DATA FINAL e toque em FILTRAR.',
      'Toque na reserva pendente, depois em APROVAR RESERVA, e confirme com SIM.',
      { picture: 'A opção Aprovar reserva' },
    ],
  },
  {
    id: 'refuse-booking',
    title: 'Como rejeitar uma reserva?',
    role: 'Administradores',
    content: [
      'Para rejeitar uma reserva, cancele-a. Na seção PORTARIA da tela inicial, toque em CONTROLE DE RESERVAS. Se ela não for para hoje, escolha as datas no funil.',
      'Toque na reserva, depois em CANCELAR RESERVA, e confirme com SIM. O horário volta a ficar livre.',
      { picture: 'A confirmação do cancelamento' },
      'Para explicar o motivo, use CRIAR OCORRÊNCIA PRIVADA PARA O LOCATÁRIO, no mesmo menu. Essa opção aparece para quem faz parte de {uma unidade}.',
    ],
  },
  {
    id: 'create-area',
    title: 'Como cadastrar uma área comum para reservas?',
    role: 'Síndico',
    content: [
      'Na seção ADMINISTRAÇÃO da tela inicial, toque em LOCAIS DE RESERVA e depois no botão +.',
      'Preencha o nome, a descrição, o valor, a lotação e o termo de locação. Mais abaixo, defina os prazos para reservar e se a reserva NECESSITA APROVAÇÃO DA ADMINISTRAÇÃO.',
      { picture: 'O cadastro de um local' },
      'Em PERÍODOS DE LOCAÇÃO, toque em ADICIONAR em cada dia da semana em que o local pode ser usado e ajuste os horários. É preciso ter pelo menos um período.',
      { picture: 'Os períodos de locação, por dia da semana' },
      'Se quiser, toque em ADICIONE FOTOS. Por fim, toque em CRIAR.',
    ],
  },
  {
    id: 'edit-area',
    title: 'Como editar ou desabilitar uma área comum?',
    role: 'Síndico',
    content: [
      'Na seção ADMINISTRAÇÃO da tela inicial, toque em LOCAIS DE RESERVA e depois no local.',
      'Toque em EDITAR, faça as mudanças e toque em SALVAR.',
      { picture: 'As opções de um local' },
      'Para suspender as reservas por um tempo, como durante uma obra, escolha DESABILITAR: as que já foram feitas continuam valendo. APAGAR tira o local da lista de vez.',
    ],
  },
];
