import { commentNotification, fullName, occurrenceNotification, notify } from '../notify.ts';
import { canSee, exclude, include, isManager, managersOf, membersOf, worksAtGate } from '../people.ts';
import { asList, isObject, type JsonObject } from '../query.ts';
import type { Comment, Occurrence, User } from '../records.ts';
import { badRequest, forbidden, notFound, HttpError } from '../http-error.ts';
import { isVoting } from '../reply.ts';
import { member, only } from '../rights.ts';
import type { Handler, Routes, SignedInCall } from '../router.ts';
import { bodyOf, update, create, listReply, findOrThrow, recordReply } from './common.ts';
import { withInstants } from './visitors.ts';

const members = only(member);

/** Whoever may not see an occurrence is told that there is none. */
function occurrenceOf(call: SignedInCall): Occurrence {
  const occurrence = findOrThrow(call, 'occurrences', call.params['occurrence']);
  if (!canSee(call.me, occurrence)) throw notFound('occurrence');
  return occurrence;
}

const audience = ({ store }: SignedInCall, occurrence: Occurrence) =>
  membersOf(store, occurrence.condo).filter(user => canSee(user, occurrence));

/** What everybody reads, the management writes, unless the condominium lets others. */
function mayWrite({ me, store }: SignedInCall, condo: string, type: unknown): boolean {
  if (isManager(me, condo)) return true;
  const params = store.find('condos', condo)?.params ?? {};
  if (type === 'GATE') return true;
  if (type === 'PUBLIC') return params['publicOccurrencesCreation'] === 'ANYONE';
  return type === 'PRIVATE' && params['residentsOccurrencesCreation'] === 'ENABLED';
}

/** Protocols count up within each month. */
function protocolOf({ store }: SignedInCall, condo: string) {
  const now = new Date();
  const protocolYear = now.getFullYear();
  const protocolMonth = now.getMonth() + 1;
  const inMonth = store.data.occurrences.filter(
    one =>
      one.condo === condo && one['protocolYear'] === protocolYear && one['protocolMonth'] === protocolMonth,
  );
  const last = Math.max(0, ...inMonth.map(one => Number(one['protocolSeq'])));
  return { protocolYear, protocolMonth, protocolSeq: last + 1 };
}

/** Viewers are always two lists. Choices are kept as sent, voters included: an old copy undoes the votes cast since. */
function shaped(call: SignedInCall, body: JsonObject): JsonObject {
  const { viewers, votes } = body;
  const { users, residences } = isObject(viewers) ? viewers : {};
  const choice = (sent: JsonObject) => ({ _id: call.store.newId(), residences: [], users: [], ...sent });
  return {
    ...withInstants(call, body),
    ...(viewers !== undefined && { viewers: { users: asList(users), residences: asList(residences) } }),
    ...(votes !== undefined && { votes: asList(votes).filter(isObject).map(choice) }),
  };
}

function publish(call: SignedInCall) {
  const body = bodyOf(call);
  const { condo = '' } = call.params;
  const { title, type } = body;
  if (typeof title !== 'string' || typeof type !== 'string') throw badRequest('title and type are due');
  if (!mayWrite(call, condo, type)) throw forbidden();
  const occurrence = create(call, 'occurrences', shaped(call, body), { condo, ...protocolOf(call, condo) });
  notify(call, audience(call, occurrence), occurrenceNotification(occurrence));
  return recordReply(call, 'occurrences', occurrence);
}

function edit(call: SignedInCall) {
  const occurrence = occurrenceOf(call);
  const body = bodyOf(call);
  if (!mayChange(call.me, occurrence)) throw forbidden();
  if (occurrence.subType === 'DELIVERY' && occurrence.status === 'CLOSED' && body['status'] === 'CLOSED') {
    throw new HttpError(409, 'DELIVERY_ALREADY_CLOSED');
  }
  update(call, 'occurrences', occurrence, shaped(call, body));
  return recordReply(call, 'occurrences', occurrence);
}

const mayChange = (me: User, { createdBy, condo, type, subType }: Occurrence) =>
  createdBy === me._id || (type === 'GATE' ? worksAtGate(me, condo, subType) : isManager(me, condo));

function remove(call: SignedInCall) {
  const occurrence = occurrenceOf(call);
  if (!mayChange(call.me, occurrence)) throw forbidden();
  for (const comment of commentsOf(call)) call.store.remove('comments', comment);
  call.store.remove('occurrences', occurrence);
}

/** Puts the reader's mark on an occurrence, or takes it away. */
const mark =
  (field: 'likers' | 'supporters', on: boolean, type?: string): Handler =>
  call => {
    const occurrence = occurrenceOf(call);
    const people = (occurrence[field] ??= []) as string[];
    if (people.includes(call.me._id) === on) return;
    (on ? include : exclude)(people, call.me._id);
    const author = call.store.find('users', occurrence.createdBy);
    if (!author || !type) return;
    notify(call, [author], {
      ...occurrenceNotification(occurrence),
      type,
      heading: fullName(call.me),
      message: `${type === 'OCCURRENCE-LIKE' ? 'Curtiu' : 'Votou em'} "${occurrence.title}"`,
      occurrenceLiker: call.me._id,
    });
  };

/** Moves the vote of the user, or of every unit that the user votes for, to a choice. */
function vote(call: SignedInCall) {
  const occurrence = occurrenceOf(call);
  const choice = occurrence.votes?.find(({ _id }) => _id === call.params['choice']);
  if (!choice) throw notFound('choice');
  if (!isVoting(occurrence)) throw new HttpError(409, 'VOTING_CLOSED: the voting is not running');
  const units = call.store.data.residences.filter(
    unit => unit.condo === occurrence.condo && unit.voter === call.me._id,
  );
  if (occurrence['defaulterCanVote'] === false && units.some(unit => unit['defaulter'])) {
    throw new HttpError(403, 'Defaulter residences can not vote on this voting');
  }
  const byUser = occurrence['voteType'] === 'USER';
  const voters = byUser ? [call.me._id] : units.map(({ _id }) => _id);
  if (!voters.length) throw forbidden();
  const list = byUser ? 'users' : 'residences';
  for (const voter of voters) {
    for (const one of occurrence.votes ?? []) exclude(one[list], voter);
    include(choice[list], voter);
  }
  notify(call, managersOf(call.store, occurrence.condo), {
    ...occurrenceNotification(occurrence),
    type: 'OCCURRENCE-VOTE',
    heading: 'Novo voto',
    message: occurrence.title,
  });
}

const commentsOf = (call: SignedInCall) => {
  const { _id } = occurrenceOf(call);
  return call.store.data.comments.filter(comment => comment.occurrence === _id);
};

function commentOf(call: SignedInCall): Comment {
  const comment = commentsOf(call).find(({ _id }) => _id === call.params['comment']);
  if (!comment) throw notFound('comment');
  return comment;
}

/** Where everybody reads along, the management may close the comments. */
function commentsClosed({ store }: SignedInCall, { type, params, condo }: Occurrence): boolean {
  if (type === 'PRIVATE' || type === 'GATE') return false;
  const own = params['commentsModeration'];
  const rule =
    own && own !== 'CONDO_DEFAULT' ? own : store.find('condos', condo)?.params['commentsModeration'];
  return rule === 'REQUIRED';
}

function comment(call: SignedInCall) {
  const occurrence = occurrenceOf(call);
  const { description } = bodyOf(call);
  if (typeof description !== 'string') throw badRequest('a description is due');
  if (commentsClosed(call, occurrence) && !isManager(call.me, occurrence.condo)) throw forbidden();
  const made = create(call, 'comments', bodyOf(call), {
    condo: occurrence.condo,
    occurrence: occurrence._id,
  });
  notify(call, audience(call, occurrence), commentNotification(occurrence, made, call.me));
  return recordReply(call, 'comments', made);
}

const ownComment =
  (act: (call: SignedInCall, comment: Comment) => void): Handler =>
  call => {
    const found = commentOf(call);
    if (found.createdBy !== call.me._id && !isManager(call.me, found.condo)) throw forbidden();
    act(call, found);
  };

function likeComment(call: SignedInCall) {
  const liked = commentOf(call);
  include(liked.likers, call.me._id);
  const author = call.store.find('users', liked.createdBy);
  if (!author) return;
  notify(call, [author], {
    ...occurrenceNotification(occurrenceOf(call)),
    type: 'COMMENT-LIKE',
    heading: fullName(call.me),
    message: `Curtiu seu comentário "${liked.description}"`,
    comment: liked._id,
    commentLiker: call.me._id,
  });
}

/** One record for each reader and document: made at the first view, dated again by the later ones. */
function logView(call: SignedInCall) {
  const { model, documentId } = bodyOf(call);
  const { condo = '' } = call.params;
  const known = call.store.data.views.find(
    view => view['user'] === call.me._id && view['documentId'] === documentId && view['model'] === model,
  );
  if (known) known.updatedAt = new Date().toISOString();
  else call.store.add('views', { condo, model, documentId, user: call.me._id });
}

const path = 'condos/:condo/occurrences';
const one = `${path}/:occurrence`;

const routes: Routes = {
  [`GET ${path}`]: call =>
    listReply(
      call,
      'occurrences',
      call.store.data.occurrences.filter(
        occurrence => occurrence.condo === call.params['condo'] && canSee(call.me, occurrence),
      ),
    ),
  [`POST ${path}`]: publish,
  [`GET ${one}`]: call => recordReply(call, 'occurrences', occurrenceOf(call)),
  [`PUT ${one}`]: edit,
  [`DELETE ${one}`]: remove,
  [`PUT ${one}/like`]: mark('likers', true, 'OCCURRENCE-LIKE'),
  [`DELETE ${one}/like`]: mark('likers', false),
  [`PUT ${one}/vote`]: mark('supporters', true, 'OCCURRENCE-VOTE-FAVOR'),
  [`DELETE ${one}/vote`]: mark('supporters', false, 'OCCURRENCE-VOTE-AGAINST'),
  [`PUT ${one}/votes/:choice/vote`]: vote,
  [`POST ${one}/report`]: call => {
    include((occurrenceOf(call)['reporters'] ??= []) as string[], call.me._id);
  },
  [`POST ${one}/accesses`]: call =>
    create(call, 'accesses', bodyOf(call), {
      condo: call.params['condo'],
      occurrence: occurrenceOf(call)._id,
    }),

  [`GET ${one}/comments`]: call => listReply(call, 'comments', commentsOf(call)),
  [`POST ${one}/comments`]: comment,
  [`GET ${one}/comments/:comment`]: call => recordReply(call, 'comments', commentOf(call)),
  [`PUT ${one}/comments/:comment`]: ownComment((call, found) => {
    const { pictures, ...body } = bodyOf(call);
    update(call, 'comments', found, { ...body, ...(pictures !== undefined && { pictures: pictures ?? [] }) });
  }),
  [`DELETE ${one}/comments/:comment`]: ownComment((call, found) => call.store.remove('comments', found)),
  [`PUT ${one}/comments/:comment/like`]: likeComment,
  [`DELETE ${one}/comments/:comment/like`]: call => exclude(commentOf(call).likers, call.me._id),

  'GET condos/:condo/log-viewed-data': call =>
    listReply(
      call,
      'views',
      call.store.data.views.filter(({ condo }) => condo === call.params['condo']),
    ),
  'POST condos/:condo/log-viewed-data': logView,

  'POST v2/panics/:condo': call => {
    call.store.add('panics', { condo: call.params['condo'], createdBy: call.me._id });
  },
};

export const occurrenceRoutes: Routes = Object.fromEntries(
  Object.entries(routes).map(([key, handle]) => [key, members(handle)]),
);
