/*
 * Serves occurrences, such as notices, votings, private messages and gate records, along with
 * their comments, reactions, votes and view logs. Handlers load an occurrence through
 * `occurrenceOf`, and comments through `commentsOf`, which builds on it, so whoever can't see an
 * occurrence can't reach anything below it. Changing needs a further right, checked by `mayChange`
 * or `forCommentEditors`. Handlers alter the stored records first and then notify the people
 * concerned. The handlers don't check membership themselves: the export at the end wraps each of
 * them for that.
 */
import { badRequest, forbidden, HttpError, notFound } from '../http-error.ts';
import { commentNotification, fullName, notify, occurrenceNotification } from '../notify.ts';
import { canSee, exclude, include, isManager, managersOf, membersOf, worksAtGate } from '../people.ts';
import { asList, isObject, type JsonObject } from '../query.ts';
import type { Comment, Occurrence, User } from '../records.ts';
import { isVoting } from '../reply.ts';
import { member, only } from '../rights.ts';
import type { Handler, Routes, SignedInCall } from '../router.ts';
import { bodyOf, changeOf, create, findOrThrow, listReply, recordReply, update } from './common.ts';
import { withInstants } from './visitors.ts';

const forMembers = only(member);

/** Replies 404 also when the occurrence exists but the user may not see it. */
function occurrenceOf(call: SignedInCall): Occurrence {
  const occurrence = findOrThrow(call, 'occurrences', call.params['occurrence']);
  // This is the check of visibility for all routes below an occurrence. Loading one directly from
  // the store would bypass it.
  if (!canSee(call.me, occurrence)) throw notFound('occurrence');
  return occurrence;
}

/**
 * The members who can see the occurrence, by the same `canSee` that guards reading, so nobody is
 * notified of something they can't open.
 */
const audience = ({ store }: SignedInCall, occurrence: Occurrence) =>
  membersOf(store, occurrence.condo).filter(user => canSee(user, occurrence));

/** Managers may create every type. Which ones others may create depends on the condominium's settings. */
function mayCreate({ me, store }: SignedInCall, condo: string, type: unknown): boolean {
  if (isManager(me, condo)) return true;
  // If the condominium isn't found, the empty settings match none of the values below, so PUBLIC
  // and PRIVATE are refused.
  const params = store.find('condos', condo)?.params ?? {};
  if (type === 'GATE') return true;
  if (type === 'PUBLIC') return params['publicOccurrencesCreation'] === 'ANYONE';
  // Any type not named here, a voting for example, is left to managers.
  return type === 'PRIVATE' && params['residentsOccurrencesCreation'] === 'ENABLED';
}

/** The occurrences of a condominium are numbered from 1 in each month. */
function nextProtocol({ store }: SignedInCall, condo: string) {
  const now = new Date();
  const protocolYear = now.getFullYear();
  // `getMonth` counts from 0, so January is stored as 1. Year and month follow the server's local
  // time zone.
  const protocolMonth = now.getMonth() + 1;
  const ofThisMonth = store.data.occurrences.filter(
    occurrence =>
      occurrence.condo === condo &&
      occurrence['protocolYear'] === protocolYear &&
      occurrence['protocolMonth'] === protocolMonth,
  );
  // Takes the highest number, not the count: after 1, 2 and 3, with 2 deleted, the next is 4,
  // where a count would give 3 again. The leading 0 covers a month without occurrences, for which
  // `Math.max` would return -Infinity.
  const lastNumber = Math.max(0, ...ofThisMonth.map(({ protocolSeq }) => Number(protocolSeq)));
  return { protocolYear, protocolMonth, protocolSeq: lastNumber + 1 };
}

/**
 * The fields of an occurrence from the body of a request. The choices of a voting (`votes`) are stored with the voters that
 * are sent with them: whoever sends an old copy removes the votes that were given since.
 */
function occurrenceFields(call: SignedInCall, body: JsonObject): JsonObject {
  const { viewers, votes } = body;
  const fields = withInstants(call, body);
  // An absent field stays absent, so an edit that doesn't send `viewers` keeps the stored ones.
  // The same goes for `votes` below.
  if (viewers !== undefined) {
    const { users, residences } = isObject(viewers) ? viewers : {};
    fields['viewers'] = { users: asList(users), residences: asList(residences) };
  }
  if (votes !== undefined) {
    // A function, so that each choice gets its own id and its own arrays. With one shared object,
    // a vote for one choice would show up in all of them. What the client sends for a choice
    // overrides these defaults, which keeps the ids of existing choices.
    const emptyChoice = () => ({ _id: call.store.newId(), residences: [], users: [] });
    fields['votes'] = asList(votes)
      .filter(isObject)
      .map(choice => ({ ...emptyChoice(), ...choice }));
  }
  return fields;
}

function createOccurrence(call: SignedInCall) {
  const body = bodyOf(call, 'occurrences');
  const { condo = '' } = call.params;
  const { title, type } = body;
  if (typeof title !== 'string' || typeof type !== 'string') throw badRequest('title and type are required');
  if (!mayCreate(call, condo, type)) throw forbidden();
  // The number is worked out while the arguments are evaluated, before the new occurrence is in
  // the store.
  const occurrence = create(call, 'occurrences', occurrenceFields(call, body), {
    condo,
    ...nextProtocol(call, condo),
  });
  // The audience depends on the stored viewers, so it can only be determined after the occurrence
  // was created.
  notify(call, audience(call, occurrence), occurrenceNotification(occurrence));
  return recordReply(call, 'occurrences', occurrence);
}

function edit(call: SignedInCall) {
  const occurrence = occurrenceOf(call);
  const body = bodyOf(call, 'occurrences');
  if (!mayChange(call.me, occurrence)) throw forbidden();
  // Only closing a closed delivery again is a conflict. Other edits of it, including one that sets
  // another status, go through.
  if (occurrence.subType === 'DELIVERY' && occurrence.status === 'CLOSED' && body['status'] === 'CLOSED') {
    throw new HttpError(409, 'DELIVERY_ALREADY_CLOSED');
  }
  update(call, 'occurrences', occurrence, occurrenceFields(call, body));
  return recordReply(call, 'occurrences', occurrence);
}

/**
 * Authors may change their own occurrences. For others the type decides: those who work at the
 * gate for GATE, managers for the rest.
 */
const mayChange = (me: User, { createdBy, condo, type, subType }: Occurrence) =>
  createdBy === me._id || (type === 'GATE' ? worksAtGate(me, condo, subType) : isManager(me, condo));

function remove(call: SignedInCall) {
  const occurrence = occurrenceOf(call);
  if (!mayChange(call.me, occurrence)) throw forbidden();
  // The comments must go first: `commentsOf` looks up the occurrence again and would throw once
  // that is removed. It returns a filtered copy, so removing inside the loop skips nothing.
  for (const comment of commentsOf(call)) call.store.remove('comments', comment);
  call.store.remove('occurrences', occurrence);
}

/**
 * The handler of a route that adds the user to the people who like or support an occurrence, or removes the user from them.
 * With a type of notification, the author is notified.
 */
const reactionHandler =
  (field: 'likers' | 'supporters', isAdded: boolean, notificationType?: string): Handler =>
  call => {
    const occurrence = occurrenceOf(call);
    // `??=` also stores the new list in the occurrence, so the change below isn't lost when there
    // was none.
    const people = (occurrence[field] ??= []) as string[];
    // Stops if the user is already in the wanted state, so liking twice neither changes the list
    // nor notifies the author again.
    if (people.includes(call.me._id) === isAdded) return;
    (isAdded ? include : exclude)(people, call.me._id);
    const author = call.store.find('users', occurrence.createdBy);
    if (!author || !notificationType) return;
    // The spread supplies the general fields. The ones after it replace those of the same name, so
    // the order matters.
    notify(call, [author], {
      ...occurrenceNotification(occurrence),
      type: notificationType,
      heading: fullName(call.me),
      message: `${field === 'likers' ? 'Curtiu' : 'Votou em'} "${occurrence.title}"`,
      occurrenceLiker: call.me._id,
    });
  };

/** Votes for a choice in the name of the user or of every unit that the user owns. Replaces an earlier vote. */
function vote(call: SignedInCall) {
  const occurrence = occurrenceOf(call);
  const choice = occurrence.votes?.find(({ _id }) => _id === call.params['choice']);
  if (!choice) throw notFound('choice');
  if (!isVoting(occurrence)) throw new HttpError(409, 'VOTING_CLOSED: the voting is not running');
  // The user votes for the units that name them as `voter`. Living in a unit isn't enough.
  const units = call.store.data.residences.filter(
    unit => unit.condo === occurrence.condo && unit.voter === call.me._id,
  );
  // A single defaulting unit blocks the whole vote, also for the user's other units and when
  // people vote instead of units. The setting must be exactly false; if it is missing, defaulters
  // may vote.
  if (occurrence['defaulterCanVote'] === false && units.some(unit => unit['defaulter'])) {
    throw new HttpError(403, 'Defaulter residences can not vote on this voting');
  }
  const isVoteOfPerson = occurrence['voteType'] === 'USER';
  const voters = isVoteOfPerson ? [call.me._id] : units.map(({ _id }) => _id);
  // Happens only when units vote and the user is the voter of none.
  if (!voters.length) throw forbidden();
  const list = isVoteOfPerson ? 'users' : 'residences';
  // Each voter is first taken out of all choices, the chosen one included, and then added to that
  // one. A unit that moves from choice A to B therefore counts once, and so does one that votes
  // for B again.
  for (const voter of voters) {
    for (const otherChoice of occurrence.votes ?? []) exclude(otherChoice[list], voter);
    include(choice[list], voter);
  }
  notify(call, managersOf(call.store, occurrence.condo), {
    ...occurrenceNotification(occurrence),
    type: 'OCCURRENCE-VOTE',
    heading: 'Novo voto',
    message: occurrence.title,
  });
}

/**
 * Goes through `occurrenceOf`, so listing comments, finding one and deleting them all depend on
 * the occurrence being visible to the user.
 */
const commentsOf = (call: SignedInCall) => {
  const { _id } = occurrenceOf(call);
  return call.store.data.comments.filter(comment => comment.occurrence === _id);
};

function commentOf(call: SignedInCall): Comment {
  // Searches only this occurrence's comments: the id of a comment on another occurrence isn't
  // found.
  const comment = commentsOf(call).find(({ _id }) => _id === call.params['comment']);
  if (!comment) throw notFound('comment');
  return comment;
}

/** Managers may block the comments of a single notice, voting or public occurrence, or of all in the condominium. */
function areCommentsBlocked({ store }: SignedInCall, { type, params, condo }: Occurrence): boolean {
  if (type === 'PRIVATE' || type === 'GATE') return false;
  const ofOccurrence = params['commentsModeration'];
  const ofCondo = store.find('condos', condo)?.params['commentsModeration'];
  // The occurrence's own setting wins unless it is missing or CONDO_DEFAULT. If the condominium
  // has REQUIRED and the occurrence any other value of its own, its comments stay open.
  const moderation = ofOccurrence && ofOccurrence !== 'CONDO_DEFAULT' ? ofOccurrence : ofCondo;
  return moderation === 'REQUIRED';
}

function createComment(call: SignedInCall) {
  const occurrence = occurrenceOf(call);
  const body = bodyOf(call, 'comments');
  if (typeof body['description'] !== 'string') throw badRequest('a description is required');
  // Blocking applies to members only; managers can still comment.
  if (areCommentsBlocked(call, occurrence) && !isManager(call.me, occurrence.condo)) throw forbidden();
  const comment = create(call, 'comments', body, {
    condo: occurrence.condo,
    occurrence: occurrence._id,
  });
  notify(call, audience(call, occurrence), commentNotification(occurrence, comment, call.me));
  return recordReply(call, 'comments', comment);
}

/** Wraps the handler of a route that changes or deletes a comment: only its author and managers may do that. */
const forCommentEditors =
  (handle: (call: SignedInCall, comment: Comment) => void): Handler =>
  call => {
    // `commentOf` has already checked that the user sees the occurrence, so only authorship or the
    // manager's role is left to test.
    const comment = commentOf(call);
    if (comment.createdBy !== call.me._id && !isManager(call.me, comment.condo)) throw forbidden();
    handle(call, comment);
  };

function likeComment(call: SignedInCall) {
  const liked = commentOf(call);
  include(liked.likers, call.me._id);
  const author = call.store.find('users', liked.createdBy);
  // If the author is no longer in the store, the like still counts, but there is nobody to notify.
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

/** There is one record for each reader and document, with the dates of the first view and the last. */
function logView(call: SignedInCall) {
  const { model, documentId } = bodyOf(call, 'views');
  const { condo = '' } = call.params;
  const earlierView = call.store.data.views.find(
    view => view['user'] === call.me._id && view['documentId'] === documentId && view['model'] === model,
  );
  // A repeated view only moves `updatedAt`; the rest of the record stays as the first view left
  // it. The condominium isn't part of the comparison.
  if (earlierView) earlierView.updatedAt = new Date().toISOString();
  else call.store.add('views', { condo, model, documentId, user: call.me._id });
}

const OCCURRENCES = 'condos/:condo/occurrences';
const OCCURRENCE = `${OCCURRENCES}/:occurrence`;

/**
 * These handlers are bare and must not be exported as they are: the check of membership is added
 * below.
 */
const routes: Routes = {
  [`GET ${OCCURRENCES}`]: call =>
    listReply(
      call,
      'occurrences',
      call.store.data.occurrences.filter(
        occurrence => occurrence.condo === call.params['condo'] && canSee(call.me, occurrence),
      ),
    ),
  [`POST ${OCCURRENCES}`]: createOccurrence,
  [`GET ${OCCURRENCE}`]: call => recordReply(call, 'occurrences', occurrenceOf(call)),
  [`PUT ${OCCURRENCE}`]: edit,
  [`DELETE ${OCCURRENCE}`]: remove,
  [`PUT ${OCCURRENCE}/like`]: reactionHandler('likers', true, 'OCCURRENCE-LIKE'),
  [`DELETE ${OCCURRENCE}/like`]: reactionHandler('likers', false),
  [`PUT ${OCCURRENCE}/vote`]: reactionHandler('supporters', true, 'OCCURRENCE-VOTE-FAVOR'),
  [`DELETE ${OCCURRENCE}/vote`]: reactionHandler('supporters', false, 'OCCURRENCE-VOTE-AGAINST'),
  [`PUT ${OCCURRENCE}/votes/:choice/vote`]: vote,
  [`POST ${OCCURRENCE}/report`]: call => {
    // The list is created with the first report. Reporting needs no right beyond seeing the
    // occurrence.
    include((occurrenceOf(call)['reporters'] ??= []) as string[], call.me._id);
  },
  // `occurrenceOf` runs while the arguments are evaluated, so no access is stored for an
  // occurrence that the user can't see.
  [`POST ${OCCURRENCE}/accesses`]: call =>
    create(call, 'accesses', bodyOf(call, 'accesses'), {
      condo: call.params['condo'],
      occurrence: occurrenceOf(call)._id,
    }),

  [`GET ${OCCURRENCE}/comments`]: call => listReply(call, 'comments', commentsOf(call)),
  [`POST ${OCCURRENCE}/comments`]: createComment,
  [`GET ${OCCURRENCE}/comments/:comment`]: call => recordReply(call, 'comments', commentOf(call)),
  [`PUT ${OCCURRENCE}/comments/:comment`]: forCommentEditors((call, comment) => {
    const body = changeOf(call, 'comments');
    // The app sends null where comments have no pictures.
    update(call, 'comments', comment, body['pictures'] === null ? { ...body, pictures: [] } : body);
  }),
  [`DELETE ${OCCURRENCE}/comments/:comment`]: forCommentEditors((call, comment) =>
    call.store.remove('comments', comment),
  ),
  [`PUT ${OCCURRENCE}/comments/:comment/like`]: likeComment,
  [`DELETE ${OCCURRENCE}/comments/:comment/like`]: call => exclude(commentOf(call).likers, call.me._id),

  'GET condos/:condo/log-viewed-data': call =>
    listReply(
      call,
      'views',
      call.store.data.views.filter(({ condo }) => condo === call.params['condo']),
    ),
  'POST condos/:condo/log-viewed-data': logView,

  'POST v2/panics/:condo': call => {
    // Only records who raised the alarm and where; nobody is notified.
    call.store.add('panics', { condo: call.params['condo'], createdBy: call.me._id });
  },
};

/**
 * Wraps every entry of `routes` under the same key, so a route added there gets the check of
 * membership without further work.
 */
export const occurrenceRoutes: Routes = Object.fromEntries(
  Object.entries(routes).map(([key, handle]) => [key, forMembers(handle)]),
);
