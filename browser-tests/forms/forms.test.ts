/*
 * Puts every form of the table through one course, once per device: leaving it untouched asks
 * nothing, a changed form outlives a resize, and each way out brings up the question first.
 * Closing the question must keep the form, so the next way starts from the same state; Discard
 * comes last because it ends the form. `openForm` supplies the field and the change, `waysOut` the
 * ways to leave.
 */
import type { Locator, Page } from '@playwright/test';
import { expect, phone, test, untilEvent } from '../fixtures';
import { forms, openForm, TYPED } from './forms';

/** What the browser’s zoom makes of a high window of a desktop, at 400 %, and a turn of a phone’s. */
const otherSize = { desktop: { width: 360, height: 450 }, phone: { width: 1180, height: 820 } };
/** By then the layout would have followed the window. */
const RESIZE_MS = 900;

for (const [device, options] of Object.entries({ desktop: {}, phone }))
  test.describe(`on a ${device}`, () => {
    test.use(options);

    for (const [who, rows] of Object.entries(forms)) {
      // A row without `only` gets the device at hand as its default, so it passes on both.
      const here = Object.entries(rows).filter(([, { only = device }]) => only === device);
      // On the phone this leaves out 'olga in the console', whose rows are all for the desktop.
      if (!here.length) continue;
      test(`every form of ${who} asks before it loses something, and only then`, async ({ app, page }) => {
        const question = page.getByRole('dialog', { name: 'You have changed content of this form' });
        await page.clock.install();
        // The key 'olga in the console' signs in as 'olga'.
        await app.signIn(who.split(' ')[0]!);

        for (const [name, row] of here)
          await test.step(name, async () => {
            let form = await openForm(app, row);
            await page.goBack();
            await expect(form.field, `${name}: Back leaves it when nothing was changed`).toBeHidden();
            await expect(question, `${name}: nothing was changed`).toBeHidden();

            form = await openForm(app, row);
            await form.change();
            await expect(page.locator('.ng-dirty, .mv-unsaved').first()).toBeAttached();
            const size = page.viewportSize()!;
            await untilEvent(page, 'resize', () => page.setViewportSize(otherSize[device as keyof typeof otherSize]));
            await page.clock.runFor(RESIZE_MS);
            await expect(form.field, `${name}: stays in a window of another size`).toBeVisible();
            if (!row.change) await form.field.click({ trial: true }); // it can be reached
            await page.setViewportSize(size);
            // Counted before the question opens, as that may have a Save button of its own.
            const saves = await page.getByRole('button', { name: /^(Save|Update)$/ }).count();
            for (const [way, leave] of waysOut(page, form.dialog, device === 'phone')) {
              await leave();
              await expect(question, `${name}: ${way}`).toBeVisible();
              if (!saves) await expect(question.getByRole('button', { name: 'Save' }), `${name}: does more than save`).toBeHidden();
              await question.getByRole('button', { name: 'Close' }).click();
              await expect(question).toBeHidden();
              await expect(form.field, `${name}: stays after ${way}`).toBeVisible();
              // Rows with a change of their own never typed TYPED.
              if (!row.change) await expect(form.field).toHaveValue(TYPED);
            }
            await page.goBack();
            await question.getByRole('button', { name: 'Discard' }).click();
            await expect(form.field, `${name}: Back leaves it after the question`).toBeHidden();
          });
      });
    }
  });

/** Those that every form of its kind has. */
function waysOut(page: Page, dialog: Locator | undefined, isPhone: boolean): readonly (readonly [string, () => Promise<unknown>])[] {
  const corner = dialog
    ? dialog.getByRole('button', { name: /^(Cancel|Close)$/ }).last()
    : page.getByRole('banner').getByRole('button').first();
  // A page on a desktop has two ways out; a dialog or a phone adds the corner.
  return [
    ['Back', () => page.goBack()],
    ['a link', () => page.evaluate("void (location.hash = '/agenda/all')")],
    ...(dialog || isPhone ? [['the button in its corner', () => corner.click()] as const] : []),
  ];
}
