import { describe, expect, it } from 'vitest';
import { onPage } from '../../components/lists/testing';
import { ApiConnectionError } from '../../models/api-error';
import { idOf } from '../../models/read';
import { ChatMessage } from './chat-message';
import { Conversation } from './conversation';

const chatRoom = { _id: 'room' };
const sent = (number: number) => ({
  _id: `${number}`,
  chatRoom,
  createdBy: { _id: number % 2 ? 'ana' : 'gate' },
  createdAt: new Date(number * 1000).toISOString(),
});

/** A room of messages 1, 2, 3 … whose pages hold three. A page is cut when it is asked for, and arrives later. */
async function open(size: number) {
  const service = { size, fails: false };
  const load = async (before = 'the end of time') => {
    if (service.fails) throw new ApiConnectionError();
    const all = Array.from(
      { length: service.size },
      (_, place) => new ChatMessage(sent(service.size - place)),
    );
    const older = all.filter(({ createdAt }) => createdAt < before);
    return { items: older.slice(0, 3), count: older.length };
  };
  const arrived: string[] = [];
  const { made: talk } = onPage(
    () => new Conversation({ room: () => 'room', load, arrived: all => arrived.push(...all.map(idOf)) }),
  );
  await talk.load();
  return {
    talk,
    service,
    arrived,
    say: () => talk.receive('newMessage', sent(++service.size)),
    shown: () => [...(talk.hasMore() ? ['…'] : []), ...talk.items().map(idOf)].join(' '),
    readers: () => talk.items().map(({ readBy }) => readBy.map(idOf).join('+')),
  };
}

it.each([
  [0, '', ''],
  [3, '1 2 3', '1 2 3'],
  [4, '… 2 3 4', '1 2 3 4'],
  [7, '… 5 6 7', '… 2 3 4 5 6 7'],
])('pages through %i messages', async (size, first, then) => {
  const { talk, shown } = await open(size);
  expect(shown()).toBe(first);
  await talk.loadMore();
  expect(shown()).toBe(then);
});

it('keeps the conversation when an older page fails', async () => {
  const { talk, service, shown } = await open(4);
  service.fails = true;
  await talk.loadMore();
  expect([shown(), talk.status.isError()]).toEqual(['… 2 3 4', true]);
});

describe('after the socket was away', () => {
  it.each([
    [0, '1 2 3 4 5'],
    [2, '1 2 3 4 5 6 7'],
    [3, '… 5 6 7 8'],
    [9, '… 11 12 13 14'],
  ])('leaves no hole for %i missed messages, and keeps what comes meanwhile', async (missed, expected) => {
    const { talk, service, say, shown } = await open(4);
    await talk.loadMore();
    service.size += missed;
    const loading = talk.load();
    say();
    await loading;
    expect(shown()).toBe(expected);
  });

  it('shows once what both page and socket bring', async () => {
    const { talk, service, shown, arrived } = await open(2);
    service.size += 2;
    const loading = talk.load();
    talk.receive('newMessage', sent(3));
    await loading;
    talk.receive('newMessage', sent(4));
    expect([shown(), arrived]).toEqual(['1 2 3 4', ['3', '4']]);
  });

  it('still knows of the hole when the first try has failed and the talk went on', async () => {
    const { talk, service, say, shown } = await open(2);
    Object.assign(service, { size: 3, fails: true });
    await talk.load();
    for (let times = 0; times < 4; times++) say();
    service.fails = false;
    await talk.retry();
    expect(shown()).toBe('… 5 6 7');
  });

  it('keeps the older page that came between two tries', async () => {
    const { talk, service, shown } = await open(7);
    Object.assign(service, { size: 8, fails: true });
    await talk.load();
    service.fails = false;
    await talk.loadMore();
    await talk.load();
    expect(shown()).toBe('… 2 3 4 5 6 7 8');
  });

  it('waits for an older page that somebody has asked for', async () => {
    const { talk, service, shown } = await open(7);
    const paging = talk.loadMore();
    service.size = 8;
    await Promise.all([paging, talk.load()]);
    expect(shown()).toBe('… 2 3 4 5 6 7 8');
  });

  it('keeps a reader that the page does not know yet', async () => {
    const { talk, readers } = await open(1);
    const loading = talk.load();
    talk.receive('readAllAgentMessages', { chatRoom, readBy: { _id: 'gate' } });
    await loading;
    expect(readers()).toEqual(['gate']);
  });
});

it('counts a reader once, and never on his own messages', async () => {
  const { talk, readers } = await open(3);
  talk.receive('readUserMessage', { _id: '2', chatRoom, readBy: { _id: 'ana' } });
  talk.receive('readAgentMessage', { _id: 'not listed', chatRoom, readBy: { _id: 'boss' } });
  talk.receive('readAllAgentMessages', { chatRoom, readBy: { _id: 'gate' } });
  talk.receive('readAllAgentMessages', { chatRoom, readBy: { _id: 'gate' } });
  expect(readers()).toEqual(['gate', 'ana', 'gate']);
});

it.each([
  ['newMessage', { ...sent(9), chatRoom: { _id: 'another' } }],
  ['newMessage', { ...sent(9), chatRoom: undefined }],
  ['newMessage', { chatRoom }],
  ['newMessage', null],
  ['newMessage', 'room'],
  ['readAllUserMessages', { chatRoom }],
  ['readAllUserMessages', { chatRoom: { _id: 'another' }, readBy: { _id: 'boss' } }],
  ['constructor', { ...sent(9), readBy: { _id: 'boss' } }],
])('is not changed by %s with %j', async (event, data) => {
  const { talk, arrived } = await open(2);
  const before = talk.items();
  talk.receive(event, data);
  expect([talk.items(), arrived]).toEqual([before, []]);
});
