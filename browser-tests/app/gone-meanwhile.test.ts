/*
 * Checks what an open page tells its user when the thing on it is switched off, deleted, closed or
 * cancelled by somebody else. A test signs in, opens a page and makes sure that its content is
 * there; only then does it alter the data behind the page, by `backend.control` or as another user
 * through the API. The page itself gets no reload before the first assertions after that, so they
 * pass only if the change reaches it while it is open. Where the user had begun to write, the text
 * must stay readable.
 */
import { as, inHours } from '../../sample-backend/features/meetings/meetings.testing';
import { MINUTE } from '../../src/core/time/time-units';
import { eventApi } from '../../src/repositories/event/event.api';
import { groupApi } from '../../src/repositories/group/group.api';
import { expect, phone, test } from '../fixtures';

// Each row becomes a test of its own. `off` and `on` set the same field to opposite values, so the
// second change undoes the first. The sentence may be a fragment, as in "is switched off", because
// `getByText` also finds part of a text.
for (const { address, shown, on, off, sentence } of [
  {
    address: 'proposals',
    shown: 'Thirty shops, one key',
    on: { isProposalEnabled: true },
    off: { isProposalEnabled: false },
    sentence: 'This event takes no proposals',
  },
  {
    address: 'proposal/proposal5',
    shown: 'Your rating',
    on: { isProposalEnabled: true },
    off: { isProposalEnabled: false },
    sentence: 'This event takes no proposals',
  },
  {
    address: 'map/ground',
    shown: 'Ground floor',
    on: { mapConfig: { availability: 'ENABLED' } },
    off: { mapConfig: { availability: 'DISABLED' } },
    sentence: 'is switched off',
  },
])
  test(`What organisers switch off goes from the open page at ${address}, and comes back`, async ({ app, backend, page }) => {
    // Text outside the main region, such as a menu entry with the same words, can neither satisfy
    // nor spoil the assertions.
    const main = page.getByRole('main');
    await app.signIn('anna');
    await app.open(`/#/org/expo/${address}`);
    // `first()` is needed because the text may occur several times, and `toBeVisible` fails on a
    // locator with more than one match. The later `toHaveCount(0)` goes without it, so that no
    // occurrence may be left.
    await expect(main.getByText(shown).first()).toBeVisible();
    // Comes after the content was seen. Earlier, the page might load with the feature already off,
    // and the test would say nothing about an open page.
    await backend.control('change', { kind: 'event', id: 'expo', fields: off });
    await expect(main.getByText(sentence)).toBeVisible();
    await expect(main.getByText(shown)).toHaveCount(0);
    // There is no navigation between the two changes: the notice must give way to the content by
    // itself.
    await backend.control('change', { kind: 'event', id: 'expo', fields: on });
    await expect(main.getByText(shown).first()).toBeVisible();
    await expect(main.getByText(sentence)).toHaveCount(0);
  });

/**
 * Builds the event fields for either state, so that off and on cannot name different fields: for
 * the vendor tab, `false` gives `{ isVendorEnabled: false }` and `true` gives `{ isVendorEnabled:
 * true }`.
 */
type Switch = (isEnabled: boolean) => object;

/** Each with something that is there to read. */
const tabs: readonly (readonly [address: string, shown: string, fields: Switch])[] = [
  ['products/innovations', 'Back door atlas', (isEnabled) => ({ products: { isEnabled } })],
  ['products/innovations/product0', 'Cargo bike with a cold box', (isEnabled) => ({ products: { isEnabled } })],
  ['vendor/exibitors', 'Halvoro', (isVendorEnabled) => ({ isVendorEnabled })],
  ['program/list', 'Cold chains, warm cities', (isLecturesEnabled) => ({ isLecturesEnabled })],
  ['program/table', 'Cold chains, warm cities', (isLecturesEnabled) => ({ isLecturesEnabled })],
  ['unconference/now', 'What did you not dare to say on stage?', (isEnabled) => ({ lectures: { phoneUnconference: { isEnabled } } })],
  [
    'participants/list/participants',
    'Felix Abernethy',
    (isOn) => ({ isParticipantsEnabled: isOn, isMatchesEnabled: isOn, menuConfig: { isSpeakersEnabled: isOn } }),
  ],
];

for (const device of ['desktop', 'phone'] as const)
  test.describe(`On a ${device}`, () => {
    // Has to stand in the `describe` body, not in a test, and holds for this group only; the
    // desktop round keeps the default settings.
    if (device === 'phone') test.use(phone);

    test('a tab that organisers switch off says so where it is open, and comes back', async ({ app, backend, page }) => {
      const main = page.getByRole('main');
      await app.signIn('anna');
      // The tabs share one page and one backend within the test, so a step relies on the one
      // before it having switched its fields on again. The first two rows even use the same field:
      // left off, it would hide the content that the second row waits for.
      for (const [address, shown, fields] of tabs)
        await test.step(address, async () => {
          await app.openScreen(`/org/expo/${address}`);
          await expect(main.getByText(shown).first()).toBeVisible();
          await backend.control('change', { kind: 'event', id: 'expo', fields: fields(false) });
          await expect(main.getByText('is switched off')).toBeVisible();
          await expect(main.getByText(shown)).toHaveCount(0);
          // Restores the event for the next step as well as for the assertion below.
          await backend.control('change', { kind: 'event', id: 'expo', fields: fields(true) });
          await expect(main.getByText(shown).first()).toBeVisible();
        });
    });
  });

test('An exhibitor is deleted while somebody writes to it, and the text stays', async ({ app, backend, page }) => {
  await app.signIn('anna');
  await app.open('/#/org/expo/vendor/exhibitor/exhibitor1');
  // A locator is looked up anew at each use, so this one still finds the region after the deletion
  // has changed what is in it.
  const window = page.getByRole('region', { name: /Halvoro/ });
  await window.getByRole('button', { name: /Halvoro/ }).click();
  await window.getByRole('textbox').fill('Does the door fit\nan old van?');
  // `null` in place of fields deletes the record; an object sets the fields that it names.
  await backend.control('change', { kind: 'exhibitor', id: 'exhibitor1', fields: null });
  await expect(page.getByText('This exhibitor does not exist')).toBeVisible();
  await expect(window.getByText('This chat is not available')).toBeVisible();
  await expect(window.getByRole('textbox')).toHaveCount(0);
  // `getByText` does not look at what was typed into a text box, so the draft must now be on the
  // page as ordinary text.
  await expect(window.getByText('Does the door fit\nan old van?')).toBeVisible();
  await expect(window.getByRole('button', { name: 'Copy text' })).toBeVisible();
});

// The first and third row take away what the page is about, and the sentence is the notice that
// replaces it. In the second and fourth only the place to write goes, so the sentence is content
// that must outlive the change. `as const` keeps values such as `'post'` as literal types instead
// of widening them to `string`.
for (const { title, address, field, change, sentence } of [
  {
    title: 'A post is deleted',
    address: 'news/post/post11',
    field: 'Write a comment',
    change: { kind: 'post', id: 'post11', fields: null },
    sentence: 'This post does not exist',
  },
  {
    title: 'The comments of a post are switched off',
    address: 'news/post/post11',
    field: 'Write a comment',
    change: { kind: 'post', id: 'post11', fields: { isChatEnabled: false } },
    sentence: 'Ride before you buy',
  },
  {
    title: 'A session is taken out of the programme',
    address: 'program/lecture/session0',
    field: 'Ask a question',
    change: { kind: 'session', id: 'session0', fields: { orgIsPublished: false } },
    sentence: 'the organisers may have taken it out of the programme',
  },
  {
    title: 'A session gets an external tool',
    address: 'program/lecture/session0',
    field: 'Ask a question',
    change: { kind: 'session', id: 'session0', fields: { commentChat: false, orgSurveyUrl: 'https://quiz.test' } },
    sentence: 'Cold chains, warm cities',
  },
] as const)
  test(`${title} while somebody writes there, and the text stays`, async ({ app, backend, page }) => {
    const main = page.getByRole('main');
    await app.signIn('anna');
    await app.open(`/#/org/expo/${address}`);
    await main.getByRole('textbox', { name: field }).fill('Does the door fit\nan old van?');
    // The draft is in the field by now but was never sent, so the page holds the only copy of it.
    await backend.control('change', change);
    await expect(main.getByText('This was not sent')).toBeVisible();
    await expect(main.getByText('Does the door fit\nan old van?')).toBeVisible();
    await expect(main.getByRole('button', { name: 'Copy text' })).toBeVisible();
    await expect(main.getByText(sentence).first()).toBeVisible();
    // The draft must have moved out of the field: with the field still there, the user could go on
    // writing what can no longer be sent.
    await expect(main.getByRole('textbox', { name: field })).toHaveCount(0);
  });

test('Who has booked a meeting reads that the exhibitor was deleted', async ({ app, backend, page }) => {
  await app.signIn('sam');
  await app.open('/#/agenda/event/meeting3');
  await expect(page.getByText('Waiting for confirmation by partner company')).toBeVisible();
  await backend.control('change', { kind: 'exhibitor', id: 'exhibitor0', fields: null });
  await expect(page.getByText('This exhibitor no longer exists')).toBeVisible();
  // Shorter than the text awaited above, so that a variant which names somebody else would be
  // found, too.
  await expect(page.getByText('Waiting for confirmation')).toHaveCount(0);
  await app.open('/#/agenda/all');
  // The list must say the same as the meeting's own page. The article's name picks this meeting,
  // as the notice could stand at others.
  await expect(page.getByRole('article', { name: 'A ride in the small van' }).getByText('This exhibitor no longer exists')).toBeVisible();
});

test('The members of a group read that it was deleted', async ({ app, backend, page }) => {
  // Makes Sam a member before he signs in, so that the chat is there for him to open.
  await backend.control('change', { kind: 'group', id: 'elmsund', fields: { members: ['anna', 'sam'] } });
  await app.signIn('sam');
  await app.open('/#/inbox/chat/GROUP-elmsund');
  await page.getByRole('main').getByRole('textbox').last().fill('Wait for me');
  // Anna deletes the group by the API call that the app has for it, rather than by a direct change
  // of the data.
  await backend.post(groupApi.remove, { groupId: 'elmsund' }, await backend.as('anna'));
  await expect(page.getByText('The group “Elmsund delegation” no longer exists')).toBeVisible();
  await expect(page.getByText('Wait for me')).toBeVisible();
});

test('A person whom a colleague deletes is no longer ticked, nor counted', async ({ app, backend, page }) => {
  await app.signIn('olga');
  await app.open('/#/org/expo/admin/people/list');
  // The name given is only part of the row's accessible name, so a surname is enough to find it.
  const tick = (name: string) => page.getByRole('row', { name }).getByRole('checkbox').click();
  await tick('Lindqvist');
  await tick('Wintermoor');
  await expect(page.getByText('2 selected')).toBeVisible();
  // Leaves out the total, so the same locator fits before and after the deletion.
  const total = page.getByText(/^1–50 of/);
  // The total is the last word: "1–50 of 312" gives 312, and after the deletion the page must read
  // "1–50 of 311".
  const before = Number((await total.innerText()).split(' ').at(-1));
  // Deletes one of the two ticked people, so the selection must drop from 2 to 1 along with the
  // total.
  await backend.control('change', { kind: 'person', id: 'expo-person0Prf', fields: null });
  await expect(page.getByText('1 selected')).toBeVisible();
  await expect(total).toHaveText(`1–50 of ${before - 1}`);
});

test('An invitation that a colleague has removed does not stay ticked', async ({ app, backend, page }) => {
  await app.signIn('olga');
  // Installed before the page opens, so that timers started while it loads obey the test as well.
  await page.clock.install();
  await app.open('/#/org/expo/admin/invite/list');
  const row = page.getByRole('row', { name: 'Achterberg' });
  await row.getByRole('checkbox').click();
  await expect(page.getByText('1 selected')).toBeVisible();
  await backend.control('change', { kind: 'invite', id: 'invite0', fields: null });
  // Makes timers due that the page has set for the coming minute, without a real wait.
  await page.clock.fastForward(MINUTE);
  await expect(row).toHaveCount(0);
  await expect(page.getByText('Nothing selected')).toBeVisible();
});

test('A poll that is closed while somebody changes votes shows those that count', async ({ app, backend, page }) => {
  const [anna, ben] = [await as(backend, 'anna'), await as(backend, 'ben')];
  const times = [inHours(20), inHours(25)];
  // Ben's poll offers two times, 20 and 25 hours ahead. It has to exist before Anna opens its
  // address.
  const eventId = (await ben.arrange({ periodCollection: { periods: times } }))!;
  await app.signIn('anna');
  await app.open(`/#/agenda/event/${eventId}`);
  await page.getByRole('button', { name: 'Vote', exact: true }).click();
  const dialog = page.getByRole('dialog');
  // Only marks an answer in the dialog; nothing is sent.
  await dialog.getByRole('radiogroup').first().getByRole('radio', { name: 'Yes' }).click();
  // Ben settles on the second time, which closes the poll while Anna's dialog is open.
  await ben.post(eventApi.movePeriod, { eventId, period: times[1]! });
  await expect(dialog.getByText('This poll is closed.')).toBeVisible();
  await expect(dialog.getByRole('radio', { checked: true })).toHaveCount(0);
  // Asks the backend as well, since the dialog shows only the page's view. Without a ballot the
  // expression is `undefined`, not `false`, so the test fails instead of passing on nothing.
  expect((await anna.ballot(eventId))?.votes.some((it) => it['anna'] === 'YES')).toBe(false);
});

test.describe('On a phone', () => {
  test.use(phone);

  test('who proposes another time reads that the meeting was cancelled', async ({ app, backend, page }) => {
    await app.signIn('anna');
    await app.open('/#/agenda/edit/meeting0/COUNTER');
    await expect(page.getByText('Which dates do you suggest?')).toBeVisible();
    // Ben cancels only after Anna's form has shown, so the news must reach a form in use.
    await (await as(backend, 'ben')).post(eventApi.cancel, { eventId: 'meeting0' });
    await expect(page.getByText('Meeting cancelled')).toBeVisible();
    // The cancellation is the reason to give; the general refusal must not appear beside it.
    await expect(page.getByText('You cannot propose other times for this meeting.')).toHaveCount(0);
  });
});
