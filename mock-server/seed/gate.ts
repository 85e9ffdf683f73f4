/*
 * Fills the gatekeeper's side of a demo condominium: deliveries and messages to units, tracking of
 * the deliveries, a notebook of four shifts and two chat rooms. The users must already be in the
 * store, because recipients are picked from those who live in this condominium. Tracking is
 * written after the deliveries, in a pass over the whole store, so it also covers deliveries that
 * were added earlier, such as those from the feed. Notebook and chats don't depend on the
 * occurrences.
 */
import type { Condo, Occurrence, User } from '../records.ts';
import type { Store } from '../store.ts';
import { ago, pick } from './made-up.ts';
import { addPicture } from './pictures.ts';

type DemoPeople = Record<'gatekeeper' | 'owner' | 'resident' | 'unitOwner', User>;

/**
 * The position in this list sets the step number, starting from 1. No delivery gets to the third
 * step here, as addOccurrences records two at most.
 */
const trackingSteps = [
  ['Recebida na portaria', 'A encomenda chegou e foi conferida.'],
  ['Na sala de encomendas', 'Guardada na sala ao lado do salão de festas.'],
  ['A caminho da unidade', 'O zelador saiu para a entrega.'],
] as const;

/** The tags of the deliveries that wait at the gate. */
const deliveryTags = [['Caixa grande', 'Frágil'], ['Envelope azul'], [], ['Sacola', 'Farmácia']];

const box = `<svg xmlns="http://www.w3.org/2000/svg" width="960" height="640" viewBox="0 0 480 320">
<rect width="480" height="320" fill="#dfe3e6"/><rect y="230" width="480" height="90" fill="#8d9499"/>
<path d="M130 110l44-44h176l-44 44z" fill="#dfb47c"/><path d="M306 110l44-44v156l-44 44z" fill="#a97a42"/>
<rect x="130" y="110" width="176" height="156" fill="#c9985a"/><path d="M204 150v-40l44-44h28l-44 44v40z" fill="#f1dcb4"/>
<rect x="146" y="196" width="84" height="54" fill="#fff"/>
<path d="M154 232h68" stroke="#333" stroke-width="22" stroke-dasharray="3 2 1 2 5 3"/></svg>`;

/**
 * Oldest shift first. The position also sets the times of the shift in addNotebook.
 */
const notebook = [
  ['ROUTINE', 'Ronda feita nos três blocos, tudo em ordem.'],
  ['MODERATE', 'O portão da garagem está demorando para fechar. A manutenção foi avisada.'],
  ['LOW', 'Lâmpada queimada no corredor do 3º andar do bloco B.'],
  ['HIGH', 'Elevador do bloco C parado. <b>Técnico a caminho.</b>'],
] as const;

/** Deliveries, messages from the gate to units, the gate's notebook and two chats. */
export function addGate(store: Store, condo: Condo, people: DemoPeople) {
  addOccurrences(store, condo, people);
  addNotebook(store, condo, people);
  addChats(store, condo, people);
}

function addOccurrences(store: Store, { _id: condo }: Condo, { gatekeeper, owner, resident }: DemoPeople) {
  const createdBy = gatekeeper._id;
  // This list must not be empty: pick would then return undefined, and reading the recipient's
  // residences would fail.
  const neighbours = store.data.users.filter(user => user.residencesUser.length && user.condos[0] === condo);
  // The defaults describe a delivery for the recipient's first residence. The given fields are
  // spread last, so they can replace the defaults, as the noise and headlight messages do.
  const addOccurrence = (days: number, recipient: User, fields: Partial<Occurrence>) =>
    store.add('occurrences', {
      type: 'GATE',
      subType: 'DELIVERY',
      title: 'Recebimento de encomenda',
      description: 'Chegou encomenda para sua(seu) unidade, compareça a portaria para retirá-la.',
      viewers: { users: [], residences: recipient.residencesUser.slice(0, 1) },
      condo,
      createdBy,
      createdAt: ago(days),
      ...fields,
    });

  // The deliveries are 1.5, 2.5, 3.5 and 4.5 days old. The last one goes to the owner whatever the
  // number of neighbours, and the first one alone has a picture.
  deliveryTags.forEach((tags, index) => {
    const recipient = index === deliveryTags.length - 1 ? owner : pick(neighbours, 9 + index * 7);
    addOccurrence(1.5 + index, recipient, {
      tags,
      destUser: recipient._id,
      trackingNumbers: [`NB${402117365 + index * 1031}BR`],
      pictures: index ? [] : [addPicture(store, 'encomenda', box)],
    });
  });
  // The one delivery here that has been collected. At nine days old it still gets tracking entries
  // below.
  addOccurrence(9, resident, {
    status: 'CLOSED',
    receivedBy: 'Júlia Ferraz',
    closingDetails: 'A encomenda foi retirada.',
  });
  addOccurrence(2.2, pick(neighbours, 14), {
    subType: 'NOISE',
    title: 'Excesso de barulho após às 22h',
    description: 'Lembrando que não é permitido fazer barulho após as 22h.',
  });
  addOccurrence(3.3, pick(neighbours, 31), {
    subType: 'OTHER',
    title: 'Farol aceso',
    description: 'O carro na sua vaga está com o farol aceso.',
  });

  const steps = trackingSteps.map(([title, description], index) =>
    store.add('trackingSteps', { condo, step: index + 1, title, description, createdBy }),
  );
  for (const { _id, subType, viewers, createdAt } of store.data.occurrences) {
    // Messages about noise and other matters are also of type GATE, so the subtype has to tell
    // them apart.
    if (subType !== 'DELIVERY') continue;
    // A delivery that isn't fetched within a day has reached the second step.
    const reachedSteps = steps.slice(0, createdAt < ago(1) ? 2 : 1);
    // The index doubles as the number of days since arrival: the first step is dated at arrival,
    // the second 24 hours later. As the second step needs a delivery older than a day, its date
    // isn't in the future.
    reachedSteps.forEach((step, days) => {
      const date = new Date(Date.parse(createdAt) + days * 86_400_000).toISOString();
      store.add('trackingEntries', {
        condo,
        delivery: _id,
        residence: viewers.residences[0],
        sequence: step._id,
        date,
        createdBy,
        createdAt: date,
      });
    });
  }
}

/** Four day shifts in the time zone of Brasília, each with one message. */
function addNotebook(store: Store, { _id: condo }: Condo, { gatekeeper }: DemoPeople) {
  // Takes the UTC date of that day and reads the time as local, so 06:58 is stored as 09:58 UTC.
  const write = (days: number, time: string, fields: object) =>
    store.add('notebook', {
      condo,
      role: 'GATEKEEPER',
      description: '',
      createdBy: gatekeeper._id,
      createdAt: new Date(`${ago(days).slice(0, 10)}T${time}-03:00`).toISOString(),
      ...fields,
    });
  // Shift 0 is four days back, with entrance at 06:58, message at 10:12 and exit at 19:02; shift 3
  // is one day back, at 06:55, 16:45 and 19:05. The digits are pasted together, so there is room
  // for five shifts: a sixth would give "110:67", and toISOString throws on an invalid date.
  notebook.forEach(([priority, description], shift) => {
    const days = notebook.length - shift;
    write(days, `06:5${8 - shift}`, { type: 'POST_SHIFT_ENTRANCE' });
    write(days, `1${2 * shift}:${12 + 11 * shift}`, { type: 'MESSAGE', priority, description });
    write(days, `19:0${2 + shift}`, { type: 'POST_SHIFT_EXIT' });
  });
}

function addChats(
  store: Store,
  { _id: condo }: Condo,
  { gatekeeper, owner, resident, unitOwner }: DemoPeople,
) {
  /** Adds the chat room of a resident. Returns the function that adds messages to it. */
  const addRoom = ({ _id: user, residencesUser: [residence = ''] }: User) => {
    // A user without a residence gets an empty middle part, which leaves two hyphens in a row.
    const identification = [condo, residence, user].join('-');
    const room = store.add('chatRooms', { condo, residence, user, type: 'GATE', identification });
    // Each message is read by one person: the gatekeeper if the resident wrote it, otherwise the
    // resident. The owner's message below therefore counts as read by the resident, not by the
    // gatekeeper.
    return (days: number, author: User, messageBody: string, replyTo?: string) =>
      store.add('chatMessages', {
        condo,
        chatRoom: room._id,
        messageBody,
        replyTo,
        readBy: [author._id === user ? gatekeeper._id : user],
        createdBy: author._id,
        createdAt: ago(days),
      });
  };
  const addToResidentChat = addRoom(resident);
  // Kept because the gatekeeper's answer refers to its identifier. The ages fall by 0.01 day,
  // about 14 minutes, from message to message.
  const question = addToResidentChat(
    1.03,
    resident,
    'Olá! Estou esperando um montador de móveis. Ele já chegou?',
  );
  addToResidentChat(1.02, gatekeeper, 'Ainda não, dona Júlia. Aviso assim que chegar.', question._id);
  addToResidentChat(1.01, owner, 'Lembrando que o elevador de serviço fica livre até as 17h.');
  addToResidentChat(1, resident, 'Obrigado');

  const addToOwnerChat = addRoom(unitOwner);
  addToOwnerChat(2.01, unitOwner, 'O eletricista vem amanhã cedo. Pode deixar subir.');
  addToOwnerChat(2, gatekeeper, 'Combinado, seu Marcos.');
}
