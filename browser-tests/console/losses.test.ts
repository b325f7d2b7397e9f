import type { Page } from '@playwright/test';
import { type App, expect, type SampleBackend, test } from '../fixtures';

interface Loss {
  readonly at: string;
  /** The names of what to press, one after the other. */
  readonly press: readonly (string | RegExp)[];
  /** What the organiser reads before anything is changed: how many it concerns, and what becomes of them. */
  readonly reads: string | RegExp;
  /** Comes before the first press. */
  readonly prepare?: (page: Page, backend: SampleBackend, app: App) => Promise<unknown>;
}

/** Everything by which organisers delete, close or change what others have booked or joined, or are looking at. */
const losses: Readonly<Record<string, readonly Loss[]>> = {
  olga: [
    {
      at: '/org/expo/admin/room/rooms',
      press: ['Remove Main Stage'],
      reads: 'Sessions in this room: 8. They will have no room.',
    },
  ],
};

const roles = ['button', 'menuitem', 'row', 'link', 'switch', 'checkbox'] as const;

for (const [who, rows] of Object.entries(losses))
  test(`${who} reads how many people lose something, and what, before that happens`, async ({ app, backend, page }) => {
    await app.signIn(who);
    for (const { at, press, reads, prepare } of rows)
      await test.step(`${at}: ${press.join(', ')}`, async () => {
        await app.openScreen(at);
        await prepare?.(page, backend, app);
        for (const name of press) {
          const controls = roles.map((role) => page.getByRole(role, { name, exact: true }));
          await controls
            .reduce((all, it) => all.or(it))
            .filter({ visible: true })
            .first()
            .click();
        }
        const question = page.getByRole('dialog').last();
        await expect(question).toContainText(reads);
        await question.getByRole('button').first().click(); // nothing is lost yet
        await expect(question).toBeHidden();
      });
  });
