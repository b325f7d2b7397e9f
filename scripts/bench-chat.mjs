// The part of `npm run bench` that reads and writes chats as a participant would. As in bench-programme.mjs, no element is queried by
// Playwright during a measurement.
import { countRecords, longestBlock, scroll } from './bench-programme.mjs';

/** How often a text is sent for one figure. */
const TEXTS = 5;

/** Returns the longest block in milliseconds while a page scrolls through the list of chats that it is opening. */
export async function measureInbox(page) {
  const list = page.getByRole('region', { name: 'Chats' });
  await list.getByRole('button').first().waitFor();
  await page.waitForTimeout(1000);
  const { x, width, y } = await list.boundingBox();
  await page.mouse.move(x + width / 2, y + 200);
  const block = await longestBlock(page, () => scroll(page, [...Array(80).fill(150), ...Array(15).fill(10_000)]));
  if ((await list.boundingBox()).y > y - 10_000) throw new Error('The chats did not scroll.');
  return block;
}

/**
 * Returns the worst times in milliseconds for a page that is opening a long chat: until a sent text shows, with the first messages
 * loaded and with 1,000, and the longest block while these load and scroll by.
 */
export async function measureChat(page) {
  const loaded = countRecords(page, '/api/v1/chat/blurbs', ({ chat }) => chat.blurbs);
  const list = page.getByRole('log');
  await list.waitFor();
  await page.waitForTimeout(1000);
  const few = { count: loaded.count, time: await sendTexts(page) };

  const { x, y, width, height } = await list.boundingBox();
  await page.mouse.move(x + width / 2, y + height / 2);
  const block = await longestBlock(page, async () => {
    await scroll(page, Array(80).fill(-150));
    for (let i = 0; i < 300 && loaded.count < 1000; i++) await scroll(page, [-3000]);
  });
  if (loaded.count < 1000) throw new Error(`Only ${loaded.count} messages were loaded.`);
  await page.getByRole('button', { name: 'To the newest message' }).click();
  await page.waitForTimeout(1000);
  return { block, few, many: { count: loaded.count, time: await sendTexts(page) } };
}

/**
 * Returns the longest block in milliseconds while an announcement comes back, as a message in the chat with each participant, and its sender opens
 * the inbox.
 */
export async function measureAnnouncement(page) {
  await page.goto('/#/org/expo/admin/announce');
  await page.getByLabel('Message', { exact: true }).fill('Welcome');
  await page.waitForTimeout(3000);
  const inbox = await page.getByRole('button', { name: 'Open chats popup' }).boundingBox();
  await page.getByRole('button', { name: 'Send', exact: true }).click();
  const send = await page.getByRole('button', { name: 'Send now' }).boundingBox();
  const isComplete = async (answer) => answer.url().endsWith('/announcement/progress') && (await answer.json()).progress.isComplete;
  return longestBlock(page, async () => {
    await page.mouse.click(send.x + 10, send.y + 10);
    const completion = page.waitForResponse(isComplete);
    await page.waitForTimeout(1500); // the first messages are there
    await page.mouse.click(inbox.x + 10, inbox.y + 10);
    await completion;
    await page.waitForTimeout(2000);
  });
}

async function sendTexts(page) {
  const field = page.getByRole('textbox', { name: /^Write/ });
  const times = [];
  for (let i = 0; i < TEXTS; i++) {
    const text = `Text ${performance.now()}`;
    await field.fill(text);
    await page.waitForTimeout(500);
    times.push(await send(page, text));
  }
  return Math.max(...times);
}

/** From Enter, or the tap on the button of a phone, to the end of the first frame with the text among the messages. */
async function send(page, text) {
  const button = page.getByRole('button', { name: 'Send', exact: true });
  const isPhone = await page.evaluate(() => document.body.classList.contains('is-phone'));
  const watch = await page.evaluateHandle(
    ({ text, event }) => {
      const time = async () => {
        const { timeStamp } = await new Promise((resolve) => addEventListener(event, resolve, { once: true, capture: true }));
        do {
          if (performance.now() - timeStamp > 10_000) throw new Error('The text did not show.');
          await new Promise(requestAnimationFrame);
        } while (!document.querySelector('[role=log]').textContent.includes(text));
        await new Promise((resolve) => setTimeout(resolve));
        return performance.now() - timeStamp;
      };
      return { time: time() };
    },
    { text, event: isPhone ? 'click' : 'keydown' },
  );
  await (isPhone ? button.tap() : page.keyboard.press('Enter'));
  return watch.evaluate(({ time }) => time);
}
