import {
  commentNotification,
  occurrenceNotification,
  type NotificationFields,
  joinRequestNotification,
} from '../notify.ts';
import { canSee, isManager } from '../people.ts';
import type { Condo, Occurrence, Unit, User } from '../records.ts';
import type { Store } from '../store.ts';
import { ago, pick } from './made-up.ts';
import { addPicture, addView } from './pictures.ts';
import { type Notice, notices, reports, type Role, villaNotices } from './posts.ts';

/** Who plays which part, and everybody else. */
type Cast = Record<Exclude<Role, 'neighbour'>, User> & { neighbours: User[] };

const idsOf = (records: { _id: string }[]) => records.map(({ _id }) => _id);

const addViews = (store: Store, count = 0, look: number) =>
  Array.from({ length: count }, (_, index) => addView(store, `foto-${index + 1}`, look + index));

function addNotice(store: Store, condo: Condo, author: User, neighbours: User[], notice: Notice) {
  const { days, title, paragraphs, pictures, likes, comments = [] } = notice;
  const descriptionHtml = paragraphs.map(text => (/^<[uo]l>/.test(text) ? text : `<p>${text}</p>`)).join('');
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

function addReports(store: Store, condo: Condo, cast: Cast) {
  reports.forEach(
    ({ days, by, status, title, description, closingDetails, comments = [], picture }, index) => {
      const speaker = (role: Role) => (role === 'neighbour' ? pick(cast.neighbours, index * 11) : cast[role]);
      const author = speaker(by);
      const date = new Date(ago(days));
      const report = store.add('occurrences', {
        type: 'PRIVATE',
        condo: condo._id,
        status,
        title,
        description,
        pictures: picture ? [addPicture(store, 'foto-1', picture)] : [],
        residence: author.residencesUser[0] ?? null,
        viewers: { residences: by === 'owner' ? cast.resident.residencesUser.slice(0, 1) : [], users: [] },
        params: { commentsModeration: 'NONE' },
        protocolYear: date.getFullYear(),
        protocolMonth: date.getMonth() + 1,
        protocolSeq: reports.length - index,
        createdBy: author._id,
        createdAt: date.toISOString(),
        ...(closingDetails !== undefined && {
          closingDetails,
          updatedBy: cast.admin._id,
          updatedAt: ago(days * 0.7),
        }),
      });
      comments.forEach(([role, text], turn) =>
        addComment(store, report, speaker(role), text, days * (0.8 - turn / 10)),
      );
      // Whoever has answered has read it.
      for (const [turn, role] of [...new Set(comments.map(([role]) => role))].entries()) {
        const view = {
          condo: condo._id,
          model: 'occurrence',
          documentId: report._id,
          user: speaker(role)._id,
        };
        store.add('views', {
          ...view,
          createdAt: ago(days * (0.9 - turn / 10)),
          updatedAt: ago(days * (0.4 - turn / 10)),
        });
      }
    },
  );
}

function addVotings(store: Store, condo: Condo, { owner, neighbours }: Cast, units: Unit[]) {
  const voting = (
    days: number,
    until: number,
    voteType: string,
    title: string,
    description: string,
    texts: string[],
  ) => {
    const voters: { _id: string }[] = voteType === 'USER' ? neighbours : units.filter(unit => unit.voter);
    const votes = texts.map((text, choice) => {
      const chosen = idsOf(
        voters.filter(
          (_, index) => index % 4 < 3 && ((index * 7) % (texts.length + 1)) % texts.length === choice,
        ),
      );
      return {
        _id: store.newId(),
        text,
        users: voteType === 'USER' ? chosen : [],
        residences: voteType === 'USER' ? [] : chosen,
      };
    });
    store.add('occurrences', {
      type: 'VOTING',
      condo: condo._id,
      title,
      description,
      votes,
      voteType,
      defaulterCanVote: false,
      votingFrom: ago(days),
      votingUntil: ago(until),
      createdBy: owner._id,
      createdAt: ago(days),
    });
  };
  voting(
    1,
    -6,
    'RESIDENCE',
    'Cor da nova fachada',
    'A pintura começa no mês que vem. Um voto por apartamento.',
    ['Areia com detalhes em branco', 'Cinza claro com detalhes em amarelo', 'Manter a cor atual'],
  );
  voting(
    4,
    -3,
    'USER',
    'Dia da feira de trocas',
    'Livros, brinquedos e plantas. Qual dia é melhor para você?',
    ['Sábado de manhã', 'Domingo à tarde'],
  );
  voting(
    50,
    43,
    'RESIDENCE',
    'Bicicletário coberto',
    'Custo estimado: R$ 18,00 por unidade, em três parcelas.',
    ['Sim', 'Não'],
  );
}

/** What the gate wrote for a unit, and whom a resident expects. */
function addGatePosts(store: Store, condo: Condo, { gatekeeper, resident, unitOwner }: Cast) {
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

export function addFeed(store: Store, condo: Condo, units: Unit[], cast: Cast) {
  notices.forEach((notice, index) =>
    addNotice(store, condo, index % 3 ? cast.owner : cast.admin, cast.neighbours, notice),
  );
  addReports(store, condo, cast);
  addVotings(store, condo, cast, units);
  addGatePosts(store, condo, cast);
}

export function addVillaFeed(store: Store, condo: Condo, author: User, neighbours: User[]) {
  for (const notice of villaNotices) addNotice(store, condo, author, neighbours, notice);
}

/** Tells people of everything that they may see and of who asks to join; what is older than two days they have read. */
export function addNotifications(store: Store, condo: Condo, people: User[]) {
  const { occurrences, comments, users } = store.data;
  const tell = (readers: User[], author: User | undefined, createdAt: string, news: NotificationFields) => {
    for (const { _id } of readers.filter(reader => reader !== author)) {
      const read = createdAt <= ago(2);
      store.add('notifications', { ...news, user: _id, createdBy: author?._id, createdAt, read });
    }
  };
  for (const occurrence of occurrences) {
    const readers = people.filter(person => canSee(person, occurrence));
    tell(
      readers,
      store.find('users', occurrence.createdBy),
      occurrence.createdAt,
      occurrenceNotification(occurrence),
    );
    if (occurrence.type !== 'PRIVATE') continue;
    for (const comment of comments.filter(one => one.occurrence === occurrence._id)) {
      const author = store.find('users', comment.createdBy)!;
      tell(readers, author, comment.createdAt, commentNotification(occurrence, comment, author));
    }
  }
  const managers = people.filter(person => isManager(person, condo._id));
  for (const requester of users.filter(user => user.condosRequester.includes(condo._id))) {
    tell(managers, requester, ago(1), joinRequestNotification(condo, requester));
  }
}
