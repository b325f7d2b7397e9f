/*
 * These tests check which screen the app shows first, and where it sends somebody who loses the
 * event or may not enter a screen. `change` rewrites sample records in the backend, and
 * `startInExpo` brings the user sam into the event, so a test can set up data before the start or
 * alter it while the app runs. The outcome is read from the address and the level 1 heading.
 */
import { type App, expect, phone, type SampleBackend, test } from '../fixtures';

const heading = (app: App, name: string) => app.page.getByRole('heading', { level: 1, name });

/**
 * Passing null for `fields` removes the record, while an object changes only what it names.
 */
const change = (backend: SampleBackend, kind: 'event' | 'person', id: string, fields: object | null) =>
  backend.control('change', { kind, id, fields });

async function startInExpo(app: App): Promise<void> {
  await app.signIn('sam');
  await app.open();
  await app.page.waitForURL(/org\/expo\//);
}

for (const [device, options] of Object.entries({ desktop: {}, phone }))
  test.describe(`on a ${device}`, () => {
    test.use(options);

    test('lands on the first tab of the event, and stays on the one that was open', async ({ app, backend }) => {
      const { page } = app;
      await change(backend, 'event', 'expo', { menuConfig: { initial: { orgMenu: 'PARTICIPANTS' } } });
      await startInExpo(app);
      await expect(heading(app, 'Participants')).toBeVisible();

      // Replacing everything from "participants" on keeps what stands before it, so the same line
      // works whatever prefix the device puts into the address.
      const programme = page.url().replace(/participants.*/, 'program/list');
      await app.open(programme);
      await page.reload();
      await expect(heading(app, 'Programme')).toBeVisible();
      expect(page.url()).toBe(programme);
    });
  });

const losses: Readonly<Record<string, (backend: SampleBackend) => Promise<void>>> = {
  deleted: (backend) => change(backend, 'event', 'expo', null),
  refused: async (backend) => {
    // Here the event still exists, but it is no longer public and the user's person record in it
    // is gone.
    await change(backend, 'event', 'expo', { isPublic: false });
    await change(backend, 'person', 'expo-samPrf', null);
  },
};
for (const [what, lose] of Object.entries(losses))
  test(`starts in the inbox when the only event is ${what}`, async ({ app, backend }) => {
    await startInExpo(app);
    // A plain file takes the app off the page, so the loss happens while it is not running and the
    // next `open` has to discover it at the start.
    await app.open('/favicon.svg');
    await lose(backend);
    await app.open();
    await app.page.waitForURL(/inbox/);
    await expect(heading(app, 'Inbox')).toBeVisible();
  });

test('leads home from a screen that the user may not enter', async ({ app }) => {
  await app.open('/#/inbox/list');
  await app.page.waitForURL(/ngx-signin\/ticket\/menu/);
  await expect(app.page.getByRole('heading', { level: 1 })).toBeVisible();
});

test('leads out of an event that closes, and says why', async ({ app, backend }) => {
  await startInExpo(app);
  await expect(heading(app, 'Programme')).toBeVisible();
  // Disabling has to come before deleting, because the second change removes the record that the
  // first one alters.
  await change(backend, 'event', 'expo', { isDisabled: true });
  await expect(heading(app, 'This network has been disabled')).toBeVisible();
  await change(backend, 'event', 'expo', null);
  await expect(heading(app, 'This event no longer exists.')).toBeVisible();
  await expect(app.page.getByRole('heading', { name: 'Sample Expo' })).toBeVisible();
  await expect(app.page.getByRole('button', { name: 'Sample Expo' })).toBeVisible();
});
