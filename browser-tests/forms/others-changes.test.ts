/*
 * Checks what a form sends when the backend no longer holds what the form was opened with. First,
 * a colleague changes the same text meanwhile: saving has to ask, and `Save mine` may replace only
 * what was typed. Then a save reaches the backend but its answer gets lost, and the next save must
 * not send the picture again. Both read the request bodies from `backend.calls` and compare the
 * names of their parts.
 */
import type { Request } from '@playwright/test';
import type { Call } from '../../src/core/requests/call';
import { agencyEventApi } from '../../src/repositories/agency-event/agency-event.api';
import { agencyApi } from '../../src/repositories/agency/agency.api';
import { formatApi } from '../../src/repositories/format/format.api';
import { groupApi } from '../../src/repositories/group/group.api';
import { lectureApi } from '../../src/repositories/lecture/lecture.api';
import { organizationApi } from '../../src/repositories/organization/organization.api';
import { pageApi } from '../../src/repositories/page/page.api';
import { postApi } from '../../src/repositories/post/post.api';
import { productApi } from '../../src/repositories/product/product.api';
import { roomApi } from '../../src/repositories/room/room.api';
import { spotApi } from '../../src/repositories/spot/spot.api';
import { ticketCategoryApi } from '../../src/repositories/ticket-category/ticket-category.api';
import { vendorApi } from '../../src/repositories/vendor/vendor.api';
import type { World } from '../../sample-backend/world';
import { answersShown, expect, pendingRequests, test } from '../fixtures';
import { type FormRow, formOf, openForm, TYPED } from './forms';

/** A form of a record that is there already, and the text that both people change in it. */
interface SharedForm extends FormRow {
  /**
   * Tells `backend.control` which record the colleague changes.
   */
  readonly record: readonly [kind: keyof World, id: string];
  /**
   * The part of the request body with the text, `name` if left out. The colleague's change writes
   * it with `Source` appended, as in `adminNameSource`, except for groups.
   */
  readonly text?: string;
  readonly call: Pick<Call<object, object>, 'url'>;
}

/**
 * Each outer key signs in for a test of its own, and the inner keys name its steps. What follows
 * `formOf` wins, so `press: []` and `row` replace its values where a form is reached through the
 * row of its record.
 */
const shared: Readonly<Record<string, Readonly<Record<string, SharedForm>>>> = {
  olga: {
    'a post': { ...formOf('a post'), record: ['post', 'post4'], call: postApi.update },
    'a product': { ...formOf('a product'), record: ['product', 'product90'], call: productApi.update },
    'a settings card': { ...formOf('a settings card'), record: ['event', 'expo'], call: organizationApi.update },
    'a session': { ...formOf('a session on the planning table'), record: ['session', 'session1'], call: lectureApi.update },
    'a room': { ...formOf('a room'), press: [], row: /Main Stage/, record: ['room', 'room0'], call: roomApi.update },
    'a format': { ...formOf('a format'), press: [], row: /Workshop/, record: ['format', 'workshop'], call: formatApi.update },
    'a page': { ...formOf('a page'), press: [], row: /Getting here/, record: ['page', 'info'], text: 'title', call: pageApi.update },
    'a meeting spot': { ...formOf('a meeting spot'), press: [], row: /table 1/, record: ['spot', 'spot0'], call: spotApi.update },
    'a ticket category': {
      ...formOf('a ticket category'),
      ...{ press: [], row: /Three days/, record: ['ticketCategory', 'threeDays'], call: ticketCategoryApi.update },
    },
    'an exhibitor': {
      ...formOf('an exhibitor'),
      press: [],
      row: /Quayline/,
      record: ['exhibitor', 'exhibitor0'],
      text: 'adminName',
      call: vendorApi.update,
    },
  },
  vera: {
    "an exhibitor's name": { ...formOf("an exhibitor's name"), record: ['exhibitor', 'exhibitor0'], call: vendorApi.update },
    "an exhibitor's description": {
      ...formOf("an exhibitor's description"),
      ...{ record: ['exhibitor', 'exhibitor0'], text: 'description', call: vendorApi.update },
    },
  },
  anna: {
    'a group': { ...formOf("a group's name"), record: ['group', 'elmsund'], call: groupApi.update },
  },
  agnes: {
    'the company': { ...formOf('the company'), record: ['agency', 'townway'], call: agencyApi.update },
    'an event': { ...formOf('an event'), press: [], row: /Depot Days/, record: ['event', 'closed'], call: agencyEventApi.update },
  },
};

for (const [who, rows] of Object.entries(shared))
  test(`${who} and a colleague change the same record: nothing gets lost unread`, async ({ app, backend, page }) => {
    const pending = pendingRequests(page);
    await app.signIn(who);

    for (const [name, { record, text = 'name', call, ...row }] of Object.entries(rows))
      await test.step(name, async () => {
        const form = await openForm(app, row);
        const [kind, id] = record;
        // The name of a group is one plain string, while the other texts have a value per
        // language.
        const isPlain = kind === 'group';
        await form.change();
        // Has to come after the form was opened: a form opened later would start from the
        // colleague's words, and there would be no newer version to ask about.
        await backend.control('change', {
          ...{ kind, id },
          fields: isPlain ? { [text]: 'Their words' } : { [`${text}Source`]: { EN_US: 'Their words', DE_DE: 'Ihre Worte' } },
        });
        // The page behind a form can have such buttons too, hence the last one that is visible and
        // enabled.
        await page
          .getByRole('button', { name: /^(Save|Update)$/, disabled: false })
          .filter({ visible: true })
          .last()
          .click();

        const question = page.getByRole('dialog', { name: 'Replace the newer version?' });
        await expect(question, name).toContainText('Their words');
        await question.getByRole('button', { name: 'Save mine' }).click();
        // Undefined until a call has arrived. In the second step of `vera`, the last call is at
        // first still the one with `name`; it lacks `description`, so the poll goes on until the
        // new one is there.
        const sent = async () => (await backend.calls(call)).at(-1)?.body as object | undefined;
        // The typed English wins, but the German has to be the colleague's, as the user did not
        // touch it. A form that sent back all languages as it had loaded them would undo that
        // half.
        await expect.poll(sent, name).toMatchObject({ [text]: isPlain ? TYPED : { EN_US: TYPED, DE_DE: 'Ihre Worte' } });
        // `toMatchObject` ignores additional parts, so they are checked here. Ids and `editAuthor`
        // may go along.
        const parts = Object.keys((await sent())!).filter((part) => !/Id$|^editAuthor$/.test(part));
        expect(parts, `${name}: only what was changed`).toEqual([text]);
        await expect(question).toBeHidden();
        await answersShown(page, pending); // until then, nothing is saved, and the form keeps the user
      });
  });

test('a new picture is there once after its answer was lost, and the form can be saved again', async ({ app, backend, page }) => {
  const png = Buffer.from('iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==', 'base64');
  const rows = {
    "an exhibitor's name": { picture: 'Logo', call: vendorApi.update },
    'a post': { picture: 'Add picture', call: postApi.update },
  };
  await app.signIn('olga');
  for (const [name, { picture, call }] of Object.entries(rows))
    await test.step(name, async () => {
      const form = await openForm(app, formOf(name));
      await page.getByLabel(picture).setInputFiles({ name: 'new.png', mimeType: 'image/png', buffer: png });
      const save = page.getByRole('button', { name: /^(Save|Update)$/ }).last();
      await expect(save).toBeEnabled();
      let request: Request | undefined;
      // Keeps the request and fails it in the browser, so the backend has not seen it yet.
      await page.route(`**${call.url}`, (route) => {
        request = route.request();
        return route.abort();
      });
      await save.click();
      await expect(page.getByText('Network connection failed')).toBeVisible();
      // Otherwise the second save would be aborted as well.
      await page.unrouteAll();

      await form.change();
      // Delivers the aborted request from outside the page. The backend now has the picture while
      // the form takes its save for failed, just as after a lost answer. This has to happen before
      // the next click.
      await page.request.post(request!.url(), { headers: await request!.allHeaders(), data: request!.postDataBuffer()! });
      await save.click();
      await expect(save).toBeHidden(); // the page behind the form may have fields of its own
      const sent = (await backend.calls(call)).map(({ body }) =>
        Object.keys(body as object).filter((part) => !/Id$|^editAuthor$/.test(part)),
      );
      // The delivered request has one part, the picture, whatever its name; the second save has
      // the name alone. A picture sent twice would show up in the second list.
      expect(sent, name).toEqual([[expect.any(String)], ['name']]);
    });
});
