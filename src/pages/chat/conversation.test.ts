/*
 * Checks how a `Conversation` merges pages, reloads and socket events, against a small imitation
 * of the server whose messages are numbered from 1. Tests change `service.size` and
 * `service.fails` between steps to let messages be missed or requests fail. To make things
 * overlap, they start a load, act, and only then wait for it. The results are compared as short
 * strings, in which '…' stands for older messages that can still be loaded.
 */
import { describe, expect, it } from 'vitest';
import { onPage } from '../../components/lists/testing';
import { ApiConnectionError } from '../../models/api-error';
import { idOf } from '../../models/read';
import { ChatMessage } from './chat-message';
import { Conversation } from './conversation';

const chatRoom = { _id: 'room' };
/**
 * Odd numbers are written by 'ana', even ones by 'gate'. Each message is a second younger than the
 * one before, so the order of the numbers is also that of the times.
 */
const sent = (number: number) => ({
  _id: `${number}`,
  chatRoom,
  createdBy: { _id: number % 2 ? 'ana' : 'gate' },
  createdAt: new Date(number * 1000).toISOString(),
});

/** A room with messages 1, 2, 3 …, three to a page. A page holds the messages that existed when it was requested. */
async function open(size: number) {
  const service = { size, fails: false, requests: 0 };
  // The default sorts after the time of each message made here, because ISO times compare
  // correctly as text. Without `before`, a request therefore gets the newest page.
  const load = async (before = '9999') => {
    service.requests++;
    if (service.fails) throw new ApiConnectionError();
    const all = Array.from(
      { length: service.size },
      (_, index) => new ChatMessage(sent(service.size - index)),
    );
    // The count includes the messages beyond the page. Of 7 messages the first request gets 7, 6,
    // 5 and the count 7, and the next, before message 5, gets 4, 3, 2 and the count 4. So message
    // 1 is still to come.
    const older = all.filter(({ createdAt }) => createdAt < before);
    return { items: older.slice(0, 3), count: older.length };
  };
  const arrived: string[] = [];
  const { made: conversation } = onPage(
    () => new Conversation({ room: () => 'room', load, arrived: all => arrived.push(...all.map(idOf)) }),
  );
  await conversation.load();
  return {
    conversation,
    service,
    arrived,
    // The size grows first, so the server's later pages contain the message too, as well as the
    // socket's event.
    sendMessage: () => conversation.receive('newMessage', sent(++service.size)),
    shown: () => [...(conversation.hasMore() ? ['…'] : []), ...conversation.items().map(idOf)].join(' '),
    readers: () => conversation.items().map(({ readBy }) => readBy.map(idOf).join('+')),
  };
}

// With 0 or 3 messages the first page is all there is, and `loadMore` must change nothing.
it.each([
  [0, '', ''],
  [3, '1 2 3', '1 2 3'],
  [4, '… 2 3 4', '1 2 3 4'],
  [7, '… 5 6 7', '… 2 3 4 5 6 7'],
])('pages through %i messages', async (size, first, then) => {
  const { conversation, shown } = await open(size);
  expect(shown()).toBe(first);
  await conversation.loadMore();
  expect(shown()).toBe(then);
});

it.each([
  ['an older page', 'loadMore', true],
  ['a reload that the user has asked for', 'load', true],
  ['an unasked reload, which nobody is told of,', 'refresh', false],
] as const)('keeps the conversation when %s fails', async (_, load, isTold) => {
  const { conversation, service, shown } = await open(4);
  service.fails = true;
  await conversation[load]();
  expect([shown(), conversation.status.isError()]).toEqual(['… 2 3 4', isTold]);
});

// Messages 1 to 4 are all listed before the connection is lost. With 2 missed, the new page 4 5 6
// overlaps the list at 4, so both are joined. With 3 missed, the page 5 6 7 shares no message with
// the list. Nothing then proves that none lies between, so the old messages go and can be paged in
// again. The last number in each row is the message sent during the reload.
describe('after the socket was disconnected', () => {
  it.each([
    [0, '1 2 3 4 5'],
    [2, '1 2 3 4 5 6 7'],
    [3, '… 5 6 7 8'],
    [9, '… 11 12 13 14'],
  ])(
    'leaves no gap for %i missed messages, and keeps those that arrive meanwhile',
    async (missed, expected) => {
      const { conversation, service, sendMessage, shown } = await open(4);
      await conversation.loadMore();
      service.size += missed;
      const loading = conversation.refresh();
      sendMessage();
      await loading;
      expect(shown()).toBe(expected);
    },
  );

  // Message 3 comes over the socket before the page that contains it, message 4 after it. Each
  // must be listed and announced once.
  it('lists a message once that comes both in a page and over the socket', async () => {
    const { conversation, service, shown, arrived } = await open(2);
    service.size += 2;
    const loading = conversation.refresh();
    conversation.receive('newMessage', sent(3));
    await loading;
    conversation.receive('newMessage', sent(4));
    expect([shown(), arrived]).toEqual(['1 2 3 4', ['3', '4']]);
  });

  // Message 3 is missed, while 4 to 7 come over the socket. The page 5 6 7 then overlaps the list,
  // but only with messages from after the gap. That doesn't show that 3 is there, so the older
  // ones must go.
  it('still closes the gap if the first reload fails and more messages arrive', async () => {
    const { conversation, service, sendMessage, shown } = await open(2);
    Object.assign(service, { size: 3, fails: true });
    await conversation.refresh();
    for (let times = 0; times < 4; times++) sendMessage();
    service.fails = false;
    await conversation.refresh();
    expect(shown()).toBe('… 5 6 7');
  });

  // The failed reload leaves a possible gap after 7. The older page 2 3 4 lies before it, and the
  // page 6 7 8 overlaps at 6 and 7, so everything can stay.
  it('keeps an older page that was loaded between two tries', async () => {
    const { conversation, service, shown } = await open(7);
    Object.assign(service, { size: 8, fails: true });
    await conversation.refresh();
    service.fails = false;
    await conversation.loadMore();
    await conversation.refresh();
    expect(shown()).toBe('… 2 3 4 5 6 7 8');
  });

  it('does not cancel an older page that is loading', async () => {
    const { conversation, service, shown } = await open(7);
    const paging = conversation.loadMore();
    service.size = 8;
    await Promise.all([paging, conversation.refresh()]);
    expect(shown()).toBe('… 2 3 4 5 6 7 8');
  });

  // The reload brings 18 19 20 and removes 5 6 7. The older page 2 3 4 would now stand directly
  // before 18 and hide a gap. Dropping it isn't an error.
  it('drops an older page if the messages after it are no longer listed', async () => {
    const { conversation, service, shown } = await open(7);
    const paging = conversation.loadMore();
    service.size = 20;
    await Promise.all([conversation.refresh(), paging]);
    expect([shown(), conversation.status.isSuccess()]).toEqual(['… 18 19 20', true]);
  });

  // The three calls made during the slow load share one further request, which makes 2 in all. The
  // first promise also covers that second load, since message 3 is expected as soon as it
  // resolves.
  it('does not cancel a slow load when more may have been missed, but loads once more after it', async () => {
    const { conversation, service, shown } = await open(2);
    const before = service.requests;
    const slow = conversation.refresh();
    for (let times = 0; times < 3; times++) void conversation.refresh();
    service.size = 3;
    await slow;
    expect([shown(), service.requests - before]).toEqual(['1 2 3', 2]);
  });

  // The page was requested before the message was read, so its `readBy` is empty. It must not
  // replace the reader that the socket has reported since.
  it('keeps a reader that the page lacks', async () => {
    const { conversation, readers } = await open(1);
    const loading = conversation.refresh();
    conversation.receive('readAllAgentMessages', { chatRoom, readBy: { _id: 'gate' } });
    await loading;
    expect(readers()).toEqual(['gate']);
  });
});

// Message 2 is the gate's own, so reading all messages adds 'gate' to 1 and 3 only, and the
// repeated event adds nothing. A reader of a message that isn't listed is ignored.
it('adds a reader once, and never to their own messages', async () => {
  const { conversation, readers } = await open(3);
  conversation.receive('readUserMessage', { _id: '2', chatRoom, readBy: { _id: 'ana' } });
  conversation.receive('readAgentMessage', { _id: 'not listed', chatRoom, readBy: { _id: 'boss' } });
  conversation.receive('readAllAgentMessages', { chatRoom, readBy: { _id: 'gate' } });
  conversation.receive('readAllAgentMessages', { chatRoom, readBy: { _id: 'gate' } });
  expect(readers()).toEqual(['gate', 'ana', 'gate']);
});

// Covers other rooms, missing rooms, identifiers or readers, and data that is no object.
// 'constructor' is a name that plain objects inherit, so it must not be mistaken for a known
// event.
it.each([
  ['newMessage', { ...sent(9), chatRoom: { _id: 'another' } }],
  ['newMessage', { ...sent(9), chatRoom: undefined }],
  ['newMessage', { chatRoom }],
  ['newMessage', null],
  ['newMessage', 'room'],
  ['readAllUserMessages', { chatRoom }],
  ['readAllUserMessages', { chatRoom: { _id: 'another' }, readBy: { _id: 'boss' } }],
  ['constructor', { ...sent(9), readBy: { _id: 'boss' } }],
])('ignores %s with %j', async (event, data) => {
  const { conversation, arrived } = await open(2);
  const before = conversation.items();
  conversation.receive(event, data);
  expect([conversation.items(), arrived]).toEqual([before, []]);
});
