import type { Page } from '@playwright/test';
import { expect, phone, type SampleBackend, test } from '../fixtures';
import { allowOnlyInPresses, asked, type Guarded } from '../presses';

interface Action {
  readonly needs: Guarded;
  readonly at: string;
  /** The names of the buttons to press, one after the other. */
  readonly press: readonly (string | RegExp)[];
  readonly only?: 'desktop' | 'phone';
  /** Comes before the first press. */
  readonly prepare?: (page: Page, backend: SampleBackend) => Promise<unknown>;
}

const chat = '/inbox/chat/PAIR-anna-ben';
const notes = '/inbox/chat/PAIR-anna-anna';
const place = 'Hall 3, gate 7';

const call = { phone: 'EVERYONE', phoneType: 'URL', phoneProvider: { url: 'https://calls.test/kerbs' } };
const withCall = (_: Page, backend: SampleBackend) => backend.control('change', { kind: 'session', id: 'session1', fields: call });

async function writeAddress(page: Page): Promise<void> {
  await page.getByRole('textbox').last().fill('nobody@harbour.test');
  await page.keyboard.press('Enter');
  await page.getByRole('button', { name: 'Send' }).click();
}

/** On a phone, it is below the message. */
const openMessageMenu = (page: Page) =>
  page
    .getByRole('button', { name: /^Message menu/ })
    .last()
    .press('Enter');

/** Everything that browsers allow only during a press, apart from buttons that ask for it themselves. */
const actions: Readonly<Record<string, readonly Action[]>> = {
  anna: [
    { needs: 'file dialog', at: chat, press: ['Add to the chat', 'Files'] },
    { needs: 'file dialog', at: chat, press: ['Add to the chat', 'Camera'], only: 'phone' },
    { needs: 'file dialog', at: chat, press: ['Add to the chat', 'Photos and videos'], only: 'phone' },
    { needs: 'clipboard', at: chat, press: ['Copy text'], prepare: openMessageMenu },
    { needs: 'clipboard', at: notes, press: ['nobody@harbour.test'], prepare: writeAddress },
    { needs: 'new tab', at: '/inbox/chat/PAIR-anna-person13', press: ['Open email'], only: 'phone' },
    { needs: 'file dialog', at: '/agenda/event/meeting4', press: ['Add picture'] },
    { needs: 'clipboard', at: '/agenda/event/meeting0', press: [place, 'Copy'] },
    { needs: 'new tab', at: '/agenda/event/meeting0', press: [place, 'Guide me there'] },
    { needs: 'new tab', at: '/org/expo/program/lecture/session5', press: ['Room Aspen'] },
    { needs: 'new tab', at: '/org/expo/program/lecture/session1', press: ['Enter session'], prepare: withCall },
    { needs: 'clipboard', at: '/org/expo/news/post/post4', press: [/^(Post menu|More)$/, 'Copy link'] },
    { needs: 'sound', at: '/org/expo/participants/participant/person0Prf', press: ['Play'] },
    { needs: 'compass', at: '/org/expo/map/site', press: ['Show my position'] },
  ],
  olga: [
    { needs: 'file dialog', at: '/org/expo/news', press: ['Photo'], only: 'desktop' },
    { needs: 'file dialog', at: '/m/org/expo/news/list', press: ['Photo'], only: 'phone' },
    { needs: 'clipboard', at: '/org/expo/participants/participant/person0Prf', press: ['Copy speaker link'] },
  ],
};

for (const [device, options] of Object.entries({ desktop: {}, phone }))
  test.describe(`on a ${device}`, () => {
    test.use({ ...options, permissions: ['geolocation'], geolocation: { longitude: 8.75, latitude: 53.1 } });

    for (const [who, rows] of Object.entries(actions))
      test(`what ${who} may do only during a press waits for nothing`, async ({ app, backend, page }) => {
        await page.addInitScript(allowOnlyInPresses);
        await app.signIn(who);
        for (const { needs, at, press, only = device, prepare } of rows) {
          if (only !== device) continue;
          await test.step(press.join(', '), async () => {
            await app.openScreen(at);
            await prepare?.(page, backend);
            for (const name of press) {
              const control = (role: 'button' | 'menuitem' | 'link') => page.getByRole(role, { name, exact: true });
              await control('button').or(control('menuitem')).or(control('link')).filter({ visible: true }).last().click();
            }
            await expect.poll(() => asked(page)).toEqual([needs]);
          });
        }
      });
  });
