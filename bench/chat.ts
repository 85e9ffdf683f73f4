// Measures how much longer a new message takes to appear in a long conversation than in a short one.
import type { Browser } from '@playwright/test';
import { startMockServer } from '../mock-server/server.ts';
import { median } from './median.ts';
import { openAs } from './phone.ts';

const RUNS = 15;

/** The milliseconds that the page's main thread works on a new message: other work on the machine isn't counted. */
export async function compareConversations(browser: Browser, length = 2000) {
  const short = await openConversation(browser, 15);
  const long = await openConversation(browser, length);
  const shortTimes: number[] = [];
  const longTimes: number[] = [];
  for (let run = 0; run < RUNS; run++) {
    // In turns, so that other work on the machine slows both alike.
    shortTimes.push(await short.receive());
    longTimes.push(await long.receive());
  }
  await Promise.all([short.close(), long.close()]);
  return [
    {
      what: 'chat: ms to show a message',
      '15 messages': median(shortTimes),
      [`${length} messages`]: median(longTimes),
      ratio: median(longTimes) / median(shortTimes),
    },
  ];
}

async function openConversation(browser: Browser, length: number) {
  const server = await startMockServer({ app: 'www' });
  const page = await openAs(browser, server, 'julia', 'gate-chat-list');
  await page.locator('chat-bubble').first().waitFor();
  while (!server.chat.listeners().length) await page.waitForTimeout(50);

  let count = 0;
  function sendMessage() {
    const { _id, condo } = server.data.chatRooms[0]!;
    const createdBy = server.data.users.find(({ firstName }) => firstName === 'Severino')!;
    const fields = {
      condo,
      chatRoom: _id,
      messageBody: `Mensagem ${++count}`,
      readBy: [],
      createdBy: createdBy._id,
    };
    const data = { ...server.add('chatMessages', fields), chatRoom: { _id }, createdBy };
    server.chat.send({ event: 'newMessage', data });
  }
  while (count < length) sendMessage();
  await page.getByText(`Mensagem ${length}`, { exact: true }).waitFor({ timeout: 120_000 });
  await page.waitForLoadState('networkidle');

  const session = await page.context().newCDPSession(page);
  await session.send('Performance.enable', { timeDomain: 'threadTicks' });
  async function workTime() {
    const { metrics } = await session.send('Performance.getMetrics');
    return 1000 * metrics.find(({ name }) => name === 'TaskDuration')!.value;
  }

  /** The work until a new message is on the screen. */
  async function receive() {
    // In an object: a promise alone would be awaited at once.
    const watch = await page.evaluateHandle(() => ({
      drawn: new Promise(resolve => {
        const observer = new MutationObserver(changes => {
          if (!changes.some(({ addedNodes }) => addedNodes.length)) return;
          observer.disconnect();
          requestAnimationFrame(() => setTimeout(resolve));
        });
        observer.observe(document.querySelector('list-rows .all')!, { childList: true, subtree: true });
      }),
    }));
    const before = await workTime();
    sendMessage();
    await watch.evaluate(({ drawn }) => drawn);
    const time = (await workTime()) - before;
    await page.waitForTimeout(400);
    return time;
  }
  return { receive, close: () => Promise.all([page.close(), server.close()]) };
}
