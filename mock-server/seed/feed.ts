/*
 * Fills the store with the posts of a demo condominium: notices with comments, private reports,
 * votings and posts from the gate, and then the notifications about them. Texts come from the
 * posts module, while likes, votes and some authors follow from list positions and title lengths,
 * so the same input gives the same result with dates relative to now. People and units are passed
 * in, but contacts are read from the store and must be there before addFeed runs. addNotifications
 * belongs last, because it covers just the occurrences, comments and join requests that the store
 * holds at that moment.
 */
import {
  commentNotification,
  joinRequestNotification,
  type NotificationFields,
  occurrenceNotification,
} from '../notify.ts';
import { canSee, isManager } from '../people.ts';
import type { Condo, Occurrence, Unit, User } from '../records.ts';
import type { Store } from '../store.ts';
import { ago, pick } from './made-up.ts';
import { addPicture, addView } from './pictures.ts';
import { type Notice, notices, reports, type Role, villaNotices } from './posts.ts';

/** The demo people who write, and the other residents. */
type DemoPeople = Record<Exclude<Role, 'neighbour'>, User> & { neighbours: User[] };

const idsOf = (records: { _id: string }[]) => records.map(({ _id }) => _id);

/**
 * A missing count gives an empty list. Otherwise the names run from foto-1 upwards, and the number
 * passed along rises by one per picture.
 */
const addViews = (store: Store, count = 0, firstNumber: number) =>
  Array.from({ length: count }, (_, index) => addView(store, `foto-${index + 1}`, firstNumber + index));

function addNotice(store: Store, condo: Condo, author: User, neighbours: User[], notice: Notice) {
  const { days, title, paragraphs, pictures, likes, comments = [] } = notice;
  // A paragraph that starts with a list tag stays as it is, because a list can't stand inside a p
  // element.
  const descriptionHtml = paragraphs.map(text => (/^<[uo]l>/.test(text) ? text : `<p>${text}</p>`)).join('');
  // The plain description is derived from the HTML. Closing p and li tags must become line breaks
  // before the other tags are dropped, or the texts would run together: a paragraph "Olá" and a
  // list of A and B give three lines. The final trim removes the last break.
  const occurrence = store.add('occurrences', {
    type: 'ADVICE',
    condo: condo._id,
    title,
    description: descriptionHtml
      .replace(/<\/(p|li)>/g, '\n')
      .replace(/<[^>]+>/g, '')
      .trim(),
    descriptionHtml,
    pictures: addViews(store, pictures, title.length),
    likers: idsOf(neighbours.slice(0, likes)),
    createdBy: author._id,
    createdAt: ago(days),
    params: { commentsModeration: 'CONDO_DEFAULT' },
  });
  // Comments get younger in list order: for a notice of 10 days they are 9, 8 and 7 days old. An
  // eleventh comment would be dated in the future.
  comments.forEach((text, index) =>
    addComment(
      store,
      occurrence,
      pick(neighbours, title.length + index * 5),
      text,
      days * (0.9 - index / 10),
    ),
  );
}

function addComment(
  store: Store,
  { _id, condo }: Occurrence,
  author: User,
  description: string,
  days: number,
) {
  store.add('comments', { condo, occurrence: _id, description, createdBy: author._id, createdAt: ago(days) });
}

function addReports(store: Store, condo: Condo, people: DemoPeople) {
  reports.forEach((report, index) => {
    const { days, by, status, title, description, closingDetails, comments = [], picture } = report;
    // The neighbour depends on the report's index alone, so within one report this role is the
    // same person as author, commenter and reader.
    const personWith = (role: Role) =>
      role === 'neighbour' ? pick(people.neighbours, index * 11) : people[role];
    const author = personWith(by);
    const date = new Date(ago(days));
    // The first report in the list gets the highest protocol number, the last one gets 1. A report
    // by the owner can also be viewed by the resident's first residence. Closing fields are added
    // even for an empty closing text, since just undefined leaves them out; a report of 10 days is
    // then updated 7 days ago.
    const occurrence = store.add('occurrences', {
      type: 'PRIVATE',
      condo: condo._id,
      status,
      title,
      description,
      pictures: picture ? [addPicture(store, 'foto-1', picture)] : [],
      residence: author.residencesUser[0] ?? null,
      viewers: { residences: by === 'owner' ? people.resident.residencesUser.slice(0, 1) : [], users: [] },
      params: { commentsModeration: 'NONE' },
      protocolYear: date.getFullYear(),
      protocolMonth: date.getMonth() + 1,
      protocolSeq: reports.length - index,
      createdBy: author._id,
      createdAt: date.toISOString(),
      ...(closingDetails !== undefined && {
        closingDetails,
        updatedBy: people.admin._id,
        updatedAt: ago(days * 0.7),
      }),
    });
    comments.forEach(([role, text], turn) =>
      addComment(store, occurrence, personWith(role), text, days * (0.8 - turn / 10)),
    );
    // Whoever has commented has also read the occurrence.
    const readers = new Set(comments.map(([role]) => personWith(role)));
    // The set has dropped people who commented twice, so each reader gets one view. The first view
    // is created at 0.9 of the report's age, before the first comment at 0.8.
    [...readers].forEach((reader, turn) =>
      store.add('views', {
        condo: condo._id,
        model: 'occurrence',
        documentId: occurrence._id,
        user: reader._id,
        createdAt: ago(days * (0.9 - turn / 10)),
        updatedAt: ago(days * (0.4 - turn / 10)),
      }),
    );
  });
}

function addVotings(store: Store, condo: Condo, { owner, neighbours }: DemoPeople, units: Unit[]) {
  const addVoting = (
    voteType: 'RESIDENCE' | 'USER',
    { startedDaysAgo, endsInDays }: { startedDaysAgo: number; endsInDays: number },
    title: string,
    description: string,
    choices: string[],
  ) => {
    // Votes are stored by user or by unit, and units count just when they have a voter. Each
    // voter's index leads to one choice at most, so nobody votes twice. With two choices, voters
    // 0, 1, 2, 4 and 5 vote for choices 0, 1, 0, 1 and 0, while voter 3 abstains.
    const voters: { _id: string }[] = voteType === 'USER' ? neighbours : units.filter(unit => unit.voter);
    // Three of four have voted.
    const votersOf = (choice: number) =>
      voters.filter(
        (_, index) => index % 4 < 3 && ((index * 7) % (choices.length + 1)) % choices.length === choice,
      );
    store.add('occurrences', {
      type: 'VOTING',
      condo: condo._id,
      title,
      description,
      votes: choices.map((text, choice) => ({
        _id: store.newId(),
        text,
        users: voteType === 'USER' ? idsOf(votersOf(choice)) : [],
        residences: voteType === 'RESIDENCE' ? idsOf(votersOf(choice)) : [],
      })),
      voteType,
      defaulterCanVote: false,
      votingFrom: ago(startedDaysAgo),
      votingUntil: ago(-endsInDays),
      createdBy: owner._id,
      createdAt: ago(startedDaysAgo),
    });
  };
  addVoting(
    'RESIDENCE',
    { startedDaysAgo: 1, endsInDays: 6 },
    'Cor da nova fachada',
    'A pintura começa no mês que vem. Um voto por apartamento.',
    ['Areia com detalhes em branco', 'Cinza claro com detalhes em amarelo', 'Manter a cor atual'],
  );
  addVoting(
    'USER',
    { startedDaysAgo: 4, endsInDays: 3 },
    'Dia da feira de trocas',
    'Livros, brinquedos e plantas. Qual dia é melhor para você?',
    ['Sábado de manhã', 'Domingo à tarde'],
  );
  // A negative endsInDays puts the end in the past: this voting ran from 50 to 43 days ago and is
  // over, while the two above are still open.
  addVoting(
    'RESIDENCE',
    { startedDaysAgo: 50, endsInDays: -43 },
    'Bicicletário coberto',
    'Custo estimado: R$ 18,00 por unidade, em três parcelas.',
    ['Sim', 'Não'],
  );
}

/** Two deliveries, and a liberation for a resident's visitors. */
function addGatePosts(store: Store, condo: Condo, { gatekeeper, resident, unitOwner }: DemoPeople) {
  const delivery = (days: number, receiver: User, description: string, code: string) =>
    store.add('occurrences', {
      type: 'GATE',
      subType: 'DELIVERY',
      condo: condo._id,
      title: 'Encomenda na portaria',
      description,
      trackingNumbers: [code],
      viewers: { users: [], residences: receiver.residencesUser.slice(0, 1) },
      createdBy: gatekeeper._id,
      createdAt: ago(days),
    });
  delivery(0.2, resident, 'Caixa média, dos Correios.', 'QB482910337BR');
  delivery(1.1, unitOwner, 'Envelope com documentos.', 'OJ118340921BR');
  // The visitors are the first two contacts in the store, so without earlier contacts this list is
  // empty. The access period began half a day ago and ends in two days.
  store.add('occurrences', {
    type: 'GATE',
    subType: 'ACCESS',
    condo: condo._id,
    title: 'Liberação de visitante',
    description: 'Jantar em casa',
    residence: resident.residencesUser[0] ?? null,
    condoContacts: idsOf(store.data.contacts.slice(0, 2)),
    startDate: ago(0.5),
    endDate: ago(-2),
    shouldCall: false,
    createdBy: resident._id,
    createdAt: ago(0.5),
  });
}

export function addFeed(store: Store, condo: Condo, units: Unit[], people: DemoPeople) {
  // Notices 0, 3, 6 and so on are by the administrator, the others by the owner.
  notices.forEach((notice, index) =>
    addNotice(store, condo, index % 3 ? people.owner : people.admin, people.neighbours, notice),
  );
  addReports(store, condo, people);
  addVotings(store, condo, people, units);
  addGatePosts(store, condo, people);
}

export function addVillaFeed(store: Store, condo: Condo, author: User, neighbours: User[]) {
  for (const notice of villaNotices) addNotice(store, condo, author, neighbours, notice);
}

/** Notifies people of all occurrences that they may see, and managers of join requests. What is older than two days is read. */
export function addNotifications(store: Store, condo: Condo, people: User[]) {
  const { occurrences, comments, users } = store.data;
  const notify = (
    recipients: User[],
    author: User | undefined,
    createdAt: string,
    notification: NotificationFields,
  ) => {
    // Authors aren't notified of their own posts. The comparison is by object identity, so people
    // must hold the same user objects that the store's find returns.
    for (const { _id } of recipients.filter(person => person !== author)) {
      // Both are ISO strings in UTC, so comparing them as text compares the times.
      const read = createdAt <= ago(2);
      store.add('notifications', { ...notification, user: _id, createdBy: author?._id, createdAt, read });
    }
  };
  for (const occurrence of occurrences) {
    const readers = people.filter(person => canSee(person, occurrence));
    notify(
      readers,
      store.find('users', occurrence.createdBy),
      occurrence.createdAt,
      occurrenceNotification(occurrence),
    );
    // Comments on other types of occurrence notify nobody.
    if (occurrence.type !== 'PRIVATE') continue;
    for (const comment of comments.filter(comment => comment.occurrence === occurrence._id)) {
      const author = store.find('users', comment.createdBy)!;
      notify(readers, author, comment.createdAt, commentNotification(occurrence, comment, author));
    }
  }
  const managers = people.filter(person => isManager(person, condo._id));
  // Dated one day ago, so these notifications are still unread.
  for (const requester of users.filter(user => user.condosRequester.includes(condo._id))) {
    notify(managers, requester, ago(1), joinRequestNotification(condo, requester));
  }
}
