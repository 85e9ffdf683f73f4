// What a long conversation costs the message that arrives in it.
import type { Browser } from '@playwright/test';
import { startMockServer } from '../mock-server/server.ts';
import { median } from './median.ts';
import { openAs } from './phone.ts';

const RUNS = 15;

/** Milliseconds that the page's thread works on a message until it is drawn: other work on the machine doesn't count. */
export async function compareConversations(browser: Browser, length = 2000) {
  const short = await room(browser, 15);
  const long = await room(browser, length);
  const times: [number[], number[]] = [[], []];
  for (let run = 0; run < RUNS; run++) {
    // In turns, so that whatever else the machine does hits both alike.
    times[0].push(await short.receive());
    times[1].push(await long.receive());
  }
  await Promise.all([short.leave(), long.leave()]);
  const [few, lots] = times.map(median) as [number, number];
  return [
    {
      what: 'chat: ms to show a message',
      '15 messages': few,
      [`${length} messages`]: lots,
      ratio: lots / few,
    },
  ];
}

async function room(browser: Browser, length: number) {
  const server = await startMockServer({ app: 'www' });
  const page = await openAs(browser, server, 'julia', 'gate-chat-list');
  await page.locator('chat-bubble').first().waitFor();
  while (!server.chat.listeners().length) await page.waitForTimeout(50);

  let count = 0;
  function say() {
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
  while (count < length) say();
  await page.getByText(`Mensagem ${length}`, { exact: true }).waitFor({ timeout: 120_000 });
  await page.waitForLoadState('networkidle');

  const session = await page.context().newCDPSession(page);
  await session.send('Performance.enable', { timeDomain: 'threadTicks' });
  async function worked() {
    const { metrics } = await session.send('Performance.getMetrics');
    return 1000 * metrics.find(({ name }) => name === 'TaskDuration')!.value;
  }

  async function receive() {
    const watch = await page.evaluateHandle(() => ({
      drawn: new Promise(resolve => {
        const rows = new MutationObserver(changes => {
          if (!changes.some(({ addedNodes }) => addedNodes.length)) return;
          rows.disconnect();
          requestAnimationFrame(() => setTimeout(resolve));
        });
        rows.observe(document.querySelector('list-rows .all')!, { childList: true, subtree: true });
      }),
    }));
    const before = await worked();
    say();
    await watch.evaluate(({ drawn }) => drawn);
    const time = (await worked()) - before;
    await page.waitForTimeout(400);
    return time;
  }
  return { receive, leave: () => Promise.all([page.close(), server.close()]) };
}
