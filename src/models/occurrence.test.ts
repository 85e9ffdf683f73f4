/*
 * Checks the occurrences of a condominium: who may edit, delete, cancel or close each type, what
 * can be printed, what is filled in when a reply is incomplete, and how votings count. The rights
 * are tried with one user per role under a frozen clock, since access liberations depend on the
 * time.
 */
import { afterAll, beforeAll, describe, expect, it, test, vi } from 'vitest';
import {
  GateOccurrence,
  Occurrence,
  OccurrenceBuilder,
  PrivateOccurrence,
  VotingOccurrence,
} from './occurrence';
import { User } from './user';

/**
 * The keys are the names that the expected strings use, in this order. The last entry tries each
 * right without a user.
 */
const people = {
  owner: new User({ _id: 'owner', condosOwner: ['c'] }),
  admin: new User({ _id: 'admin', condosAdmin: ['c'] }),
  gatekeeper: new User({ _id: 'gatekeeper', condosGatekeeper: ['c'] }),
  poster: new User({ _id: 'poster', condos: ['c'] }),
  resident: new User({ _id: 'resident', condos: ['c'] }),
  adminWhoLivesThere: new User({ _id: 'both', condos: ['c'], condosAdmin: ['c'] }),
  nobody: undefined,
};

/**
 * Builds one occurrence and lists, for each action, the names of those who are allowed to do it.
 */
function whoMay(sent: object) {
  // The spread comes last, so a row could replace the poster.
  const occurrence = OccurrenceBuilder.build({ createdBy: { _id: 'poster' }, ...sent });
  // Inside this helper, test is the check that was passed in, not the function from vitest. An
  // undefined answer counts as a refusal.
  const who = (test: (user?: User) => boolean | undefined) =>
    Object.entries(people)
      .filter(([, user]) => test(user))
      .map(([name]) => name)
      .join(' ');
  return {
    edit: who(user => occurrence?.canEdit(user)),
    delete: who(user => occurrence?.canDelete(user)),
    cancel: who(user => occurrence?.canCancel(user)),
    close: who(user => occurrence?.canClose(user)),
  };
}

const managers = 'owner admin adminWhoLivesThere';
const managersAndPoster = 'owner admin poster adminWhoLivesThere';
const staff = 'owner admin gatekeeper adminWhoLivesThere';
/**
 * Leaves out the administrator who lives there, because residents don't close the gate's
 * occurrences, whatever other roles they have.
 */
const staffWhoLiveElsewhere = 'owner admin gatekeeper';
const nobody = { edit: '', delete: '', cancel: '', close: '' };
/**
 * The three periods are relative to the frozen clock, noon UTC on 1 May 2026: one starts the next
 * day, one is under way and one ended the day before.
 */
const before = { startDate: '2026-05-02T08:00:00Z', endDate: '2026-05-03T08:00:00Z' };
const during = { startDate: '2026-04-30T08:00:00Z', endDate: '2026-05-03T08:00:00Z' };
const after = { startDate: '2026-04-29T08:00:00Z', endDate: '2026-04-30T08:00:00Z' };

describe('who may do what', () => {
  // Set before the rows run, because the rights to an access liberation are judged against the
  // current time.
  beforeAll(() => vi.useFakeTimers({ now: new Date('2026-05-01T12:00:00Z') }));
  afterAll(() => vi.useRealTimers());

  // A closed ADVICE can still be changed, since its rules don't look at the status, whereas a
  // closed PRIVATE one can't. For a gate occurrence it matters whether it has a residence: an
  // OTHER from a unit belongs to its poster, and one without a unit to the staff. An ACCESS
  // without dates, or a gate occurrence without a sub-type, gives nobody any right.
  it.each([
    [{ type: 'PUBLIC' }, { edit: 'poster', delete: managersAndPoster, cancel: '', close: managersAndPoster }],
    [
      { type: 'PRIVATE' },
      { edit: 'poster', delete: managersAndPoster, cancel: '', close: managersAndPoster },
    ],
    [{ type: 'PRIVATE', status: 'CLOSED' }, nobody],
    [
      { type: 'ADVICE', status: 'CLOSED' },
      { ...nobody, edit: managersAndPoster, delete: managersAndPoster },
    ],
    [{ type: 'VOTING' }, { ...nobody, edit: managers, delete: managersAndPoster }],
    [
      { type: 'GATE', subType: 'DELIVERY' },
      { edit: staff, delete: '', cancel: staff, close: staffWhoLiveElsewhere },
    ],
    [
      { type: 'GATE', subType: 'DELIVERY', residence: 'r' },
      { edit: staff, delete: '', cancel: '', close: staffWhoLiveElsewhere },
    ],
    [{ type: 'GATE', subType: 'DELIVERY', status: 'CANCELED' }, nobody],
    [
      { type: 'GATE', subType: 'NOISE' },
      { ...nobody, cancel: staff, close: staffWhoLiveElsewhere },
    ],
    [
      { type: 'GATE', subType: 'OTHER' },
      { edit: staff, delete: '', cancel: staff, close: staffWhoLiveElsewhere },
    ],
    [
      { type: 'GATE', subType: 'OTHER', residence: 'r' },
      { edit: 'poster', delete: 'poster', cancel: 'poster', close: staffWhoLiveElsewhere },
    ],
    [
      { type: 'GATE', subType: 'ACCESS', residence: 'r', ...before },
      { ...nobody, edit: 'poster', delete: 'poster' },
    ],
    [
      { type: 'GATE', subType: 'ACCESS', ...before },
      { ...nobody, edit: 'poster' },
    ],
    [
      { type: 'GATE', subType: 'ACCESS', residence: 'r', ...during },
      { ...nobody, cancel: 'poster' },
    ],
    [{ type: 'GATE', subType: 'ACCESS', residence: 'r', ...after }, nobody],
    [{ type: 'GATE', subType: 'ACCESS', residence: 'r' }, nobody],
    [{ type: 'GATE' }, nobody],
  ])('%j', (sent, rights) => {
    expect(whoMay(sent)).toEqual(rights);
  });

  // Being closed or having a unit doesn't stop a delivery from being printed, but being canceled
  // does. An OTHER occurrence loses the option once it has a unit.
  it.each([
    [{ subType: 'DELIVERY', status: 'CLOSED', residence: 'r' }, true],
    [{ subType: 'DELIVERY', status: 'CANCELED' }, false],
    [{ subType: 'OTHER' }, true],
    [{ subType: 'OTHER', residence: 'r' }, false],
    [{ subType: 'NOISE' }, false],
  ])('%j can be printed: %j', (sent, isPrintable) => {
    expect(new GateOccurrence(sent).canPrint()).toBe(isPrintable);
  });
});

// The month takes two digits and the sequence number isn't padded: 2026, 1 and 7 give 2026, 01 and
// 7 joined together. Missing parts are skipped.
test.each([
  [{ protocolYear: 2026, protocolMonth: 1, protocolSeq: 7 }, '2026017'],
  [{ protocolYear: 2026, protocolSeq: 12 }, '202612'],
  [{}, ''],
])('the protocol of %j is "%s"', (sent, protocol) => {
  expect(new Occurrence(sent).protocol).toBe(protocol);
});

test('what a reply leaves out follows from the rest', () => {
  const comments = [{}, {}, {}];
  // The three comments outweigh the total of 0 that was sent, and the plain description stands in
  // for the missing HTML.
  expect(new Occurrence({ description: 'Oi', comments, commentsTotal: 0 })).toMatchObject({
    descriptionHtml: 'Oi',
    commentsTotal: 3,
    status: 'OPENED',
  });
  expect(new PrivateOccurrence({ status: 'CLOSED' }).statusLabel).toBe('Encerrada');
  // The label of a voting doesn't follow the status alone: without dates it reads "Fechada"
  // although the status is OPENED.
  expect(new VotingOccurrence({ status: 'OPENED' }).statusLabel).toBe('Fechada');
});

test('a gate occurrence names its kind and its visitors', () => {
  const occurrence = new GateOccurrence({
    subType: 'ACCESS',
    condoContacts: [{ _id: 'k', firstName: 'Rui', lastName: 'Sá' }],
    userContacts: [{ _id: 'k2', user: 'u' }],
  });
  expect(occurrence.subTypeLabel).toBe('Liberação de acesso');
  expect(occurrence.condoContacts[0].fullName).toBe('Rui Sá');
  // A user sent as a bare id becomes an object with that _id.
  expect(occurrence.userContacts[0]).toMatchObject({ user: { _id: 'u' } });
});

describe('a voting', () => {
  // Each argument is one choice, given as the units that voted for it; the ids v0, v1 and so on
  // follow the position.
  const choices = (...residences: string[][]) =>
    residences.map((each, place) => ({ _id: `v${place}`, residences: each }));

  // The winner is a position, or -1 if there are no choices or the lead is shared, as with 3, 3
  // and 1 votes. A single choice wins even without votes, and a choice without a list of units
  // counts as 0.
  it.each([
    [choices(), -1],
    [choices([]), 0],
    [choices([], []), -1],
    [choices(['a', 'b', 'c'], ['d', 'e', 'f'], ['g']), -1],
    [choices([], ['a', 'b'], ['c']), 1],
    [[{ _id: 'v0' }, { _id: 'v1', residences: ['a'] }], 1],
  ])('%j is won by choice %i', (votes, winner) => {
    expect(new VotingOccurrence({ votes }).winner()).toBe(winner);
  });

  it('counts each unit of an owner once, and only where it voted last', () => {
    // The owner votes for two units, one given as an object and one as a bare id.
    const owner = new User({ _id: 'u', residencesVoter: [{ _id: 'a' }, 'b'] });
    const voting = new VotingOccurrence({ votes: choices(['a', 'c'], ['b']) });
    const voted = voting.vote(voting.votes[0], owner);
    // Both units leave their former choices and are appended to the chosen one: a, c and b become
    // c, a, b, and the second choice is left empty. The total stays at 3.
    expect(voted.votes.map(choice => choice.residences)).toEqual([['c', 'a', 'b'], []]);
    // The last number comes from the original voting: vote returned a new one, so b still counts
    // for choice 1 there.
    expect([
      voted.findUserSelectedChoice(owner),
      voted.totalOfVotes(),
      voting.totalOfVotesFromChoice(1),
    ]).toEqual([0, 3, 1]);
  });

  it('is for owners of units, or for everybody', () => {
    // Lives in unit a without being its voter.
    const resident = new User({ _id: 'u', residencesUser: ['a'] });
    const byUnit = new VotingOccurrence({ votes: choices([], ['a']) });
    const byUser = new VotingOccurrence({
      voteType: 'USER',
      votes: [{ _id: 'v0', users: ['u'] }, { _id: 'v1' }],
    });
    // Having no vote doesn't hide the unit's choice: the resident still sees that a voted for
    // choice 1.
    expect([byUnit.canVote(resident), byUnit.findUserSelectedChoice(resident)]).toEqual([false, 1]);
    expect([byUser.canVote(resident), byUser.findUserSelectedChoice(resident)]).toEqual([true, 0]);
    // With the vote type USER the user's id moves between the choices, and no unit is involved.
    expect(byUser.vote(byUser.votes[1], resident).votes.map(choice => choice.users)).toEqual([[], ['u']]);
  });
});
