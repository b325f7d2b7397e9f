/*
 * Walks through whole tasks with the keyboard: signing in, taking a seat, asking, answering a call
 * and a poll, booking, and adding and deleting a room. The `keyboard` fixture moves to a control
 * or presses it, and text is typed with `page.keyboard` into whatever has the focus, so a field
 * must be reached before its text. Dialogs and calls take the focus away, and several assertions
 * demand that it ends up in a useful place afterwards.
 */
import { as, withBen } from '../../sample-backend/features/meetings/meetings.testing';
import { phoneApi } from '../../src/repositories/phone/phone.api';
import { expect, test } from '../fixtures';

// Somebody without a mouse does what people come for. `keyboard` checks after each press that the focus is not lost.

test('changes to English, logs in, takes a seat and asks a question', async ({ app, keyboard, page }) => {
  const main = page.getByRole('main');
  // The address asks for German, hence the label "Sprache" on the next line; the test then has to
  // find its own way to English.
  await app.open('/#/ngx-signin/ticket/menu?locale=de_de');
  await keyboard.goTo(page.getByRole('combobox', { name: 'Sprache' }));
  // Two steps up lead from German to English, and Enter chooses it. The English button name below
  // is the proof.
  await keyboard.press('ArrowUp', 'ArrowUp', 'Enter');

  await keyboard.use(page.getByRole('button', { name: 'Log in' }));
  await keyboard.goTo(page.getByLabel('Email address'));
  await page.keyboard.type('anna@sample.test');
  await keyboard.use(page.getByRole('button', { name: 'Login with email and password' }));
  await keyboard.goTo(page.getByLabel('Password', { exact: true }));
  await page.keyboard.type('sample-password');
  await keyboard.press('Enter');
  // Appears once the login is through; what follows needs Anna's session.
  await app.userButton.waitFor();

  await keyboard.goTo(main.getByRole('searchbox'));
  await page.keyboard.type('The quiet lorry');
  await keyboard.use(main.getByRole('button', { name: 'Participate: The quiet lorry' }));
  await keyboard.hears('Switch sessions?');
  // The seat is taken only after this confirmation, as it means giving up another session.
  await keyboard.use(page.getByRole('dialog').getByRole('button', { name: 'Continue' }));
  await keyboard.hears('Added to calendar');
  // The button changes its name from "Participate" to "Participating", yet must have the focus
  // again once the dialog has closed.
  await expect(main.getByRole('button', { name: 'Participating: The quiet lorry' })).toBeFocused();

  // Setting the hash changes the screen without loading the page anew, so the app keeps running as
  // it would after a click on a link.
  await page.evaluate(() => (location.hash = '/org/expo/program/lecture/session0'));
  await keyboard.hears('Cold chains, warm cities');
  const question = main.getByRole('textbox', { name: 'Ask a question' });
  await keyboard.goTo(question);
  await page.keyboard.type('Who pays for the power?');
  await keyboard.press('Enter');
  await expect(main.getByRole('log')).toContainText('Who pays for the power?');
  // Sending must leave the focus in the field, so that the next question can be typed at once.
  await expect(question).toBeFocused();
});

test('takes a call and answers a poll', async ({ app, backend, keyboard, page }) => {
  const [main, dialog] = [page.getByRole('main'), page.getByRole('dialog')];
  const ben = await as(backend, 'ben');
  await app.signIn('anna');
  await app.open(`/#/inbox/chat/${withBen}`);
  const field = main.getByRole('textbox', { name: 'Write to Ben Adeyami' });
  // Puts the focus here before the call arrives, since it must return to this field when the call
  // is over.
  await keyboard.goTo(field);
  // Ben starts the call in the chat they share; event, organisation, profile and video stay
  // `null`, as it belongs to none of them.
  await ben.post(phoneApi.create, {
    chatId: withBen,
    eventId: null,
    phoneType: null,
    room: { orgId: null, profileId: null, videoId: null },
  });
  await keyboard.use(page.getByRole('alertdialog').getByRole('button', { name: 'Accept' }));
  await keyboard.hears('Video call');
  await keyboard.use(page.getByRole('region', { name: 'Video call' }).getByRole('button', { name: 'Leave' }));
  await expect(field).toBeFocused();

  await keyboard.use(main.getByRole('button', { name: 'Answer poll' }));
  await keyboard.hears('Answer time poll');
  // Answers the poll in one press, without a visit to each of its choices.
  await keyboard.use(dialog.getByRole('button', { name: 'Fill in from my calendar' }));
  await keyboard.use(dialog.getByRole('button', { name: 'Send' }));
  await keyboard.hears('Meeting confirmed');
});

test('books an exhibitor', async ({ app, keyboard, page }) => {
  const [main, dialog] = [page.getByRole('main'), page.getByRole('dialog')];
  await app.signIn('anna');
  await app.open('/#/org/expo/vendor/sponsor/exhibitor0');
  await keyboard.goTo(main.getByRole('radio', { name: 'Meeting', exact: true }));
  // An arrow key in a radio group moves the focus and selects at once. It leaves "Meeting" for the
  // next choice, and the dialog accordingly speaks of a video call.
  await keyboard.press('ArrowRight');
  // The slot's start and length give the time in the confirmation: 2:00 PM and 20 minutes become
  // 2:00 – 2:20 PM.
  await keyboard.use(main.getByRole('button', { name: '2:00 PM 20 min Wednesday, 17 Jun 2026' }));
  await keyboard.hears('Pick video call time with Quayline');
  await keyboard.use(dialog.getByRole('button', { name: 'Next' }));
  await keyboard.goTo(dialog.getByRole('textbox'));
  await page.keyboard.type('The one with the cup holder, please');
  await keyboard.use(dialog.getByRole('button', { name: 'Book meeting' }));
  await keyboard.hears('Meeting with Quayline: Wednesday, 17 Jun 2026, 2:00 – 2:20 PM');

  // On the way back up, the compact header covers nothing that has the focus.
  await keyboard.goTo(main.getByRole('button', { name: 'Wrenmirror' }));
  // Twenty steps backwards, with the check after each, because the header may cover one element
  // and miss the next.
  for (let count = 0; count < 20; count++) {
    await page.keyboard.press('Shift+Tab');
    // Returns an empty string if the focused element can be seen at its centre, or else a text
    // that names it and what lies there, which then shows in the failure.
    const covering = () =>
      page.evaluate(() => {
        const focused = document.activeElement!;
        const { left, top, width, height } = focused.getBoundingClientRect();
        // An element at left 100, top 200, 40 wide and 20 high is probed at (120, 210). Outside
        // the viewport the result is `null`, which counts as covered.
        const seen = document.elementFromPoint(left + width / 2, top + height / 2);
        // A hit on a child, such as an icon, or on an ancestor is fine; anything else lies on top.
        return seen && (focused.contains(seen) || seen.contains(focused)) ? '' : `${focused.textContent}: ${seen?.outerHTML}`;
      });
    // Polls, because scrolling and the header may still be in motion right after the key press.
    await expect.poll(covering).toBe('');
  }
});

test('adds a room in the console, and deletes it', async ({ app, keyboard, page }) => {
  const dialog = page.getByRole('dialog');
  await app.signIn('olga');
  await app.open('/#/org/expo/admin/room/rooms');
  await keyboard.use(page.getByRole('button', { name: 'Add room' }));
  await keyboard.goTo(dialog.getByLabel('Name (English)').first());
  await page.keyboard.type('Cellar');
  await keyboard.use(dialog.getByRole('button', { name: 'Save' }));
  await keyboard.hears('Saved');
  await keyboard.use(page.getByRole('button', { name: 'Remove Cellar' }));
  await keyboard.use(dialog.getByRole('button', { name: 'Delete' }));
  await expect(page.getByRole('button', { name: 'Remove Cellar' })).toHaveCount(0);
  // The pressed button is gone together with its row, so the focus must find a new place, here the
  // last row of the table.
  await expect(page.getByRole('row').last()).toBeFocused();
});
