/*
 * Tests the pages by sending requests as different people: who may read, what organisers can
 * change, and how links in a text come out as HTML. They build on the sample pages and their ids,
 * so edits to those texts or admins can break them. The last test sends nothing and looks into a
 * fresh world instead.
 */
import { signedUrlApi } from '../../../src/repositories/file/signed-url.api';
import { pageApi } from '../../../src/repositories/page/page.api';
import { expect, type SampleBackend, test, visitor } from '../../fixtures';
import { createWorld } from '../../world';

type Headers = Readonly<Record<string, string>>;

const orgId = 'expo';

/**
 * Gives the page itself, or the reason of the refusal as a string, so that a test can compare
 * either directly. It is false if the request as a whole fails.
 */
async function read(backend: SampleBackend, pageId: string, reader: Headers, source = false) {
  const reply = await backend.post(pageApi.read, { orgId, pageIdList: [pageId], source }, reader);
  const answer = reply.success && reply.pageById[pageId];
  return answer && (answer.success ? answer.model : answer.reason);
}

test('visitors read the published pages and their documents', async ({ backend }) => {
  const [anna, nina, olga] = [await backend.as('anna'), await backend.as('nina'), await backend.as('olga')];
  const shown = await read(backend, 'info', visitor);
  expect(shown).toMatchObject({ title: 'Getting here', html: expect.stringContaining('<b>By boat</b>') });
  // Admins go out only with `source`, which is off here.
  expect(shown).not.toHaveProperty('admins');
  // The check for entering the event comes before the one for publication, so Nina gets FORBIDDEN
  // even for a published page.
  expect(await read(backend, 'info', nina)).toBe('FORBIDDEN');
  expect(await backend.post(signedUrlApi.orgFile, { orgId, fileId: 'boatTimetable' }, visitor)).toMatchObject({ success: true });

  // Both pages have the boat timetable, so both must be hidden before the file is refused below.
  for (const pageId of ['info', 'halls']) await backend.control('change', { kind: 'page', id: pageId, fields: { isPublished: false } });
  expect(await read(backend, 'info', anna)).toBe('NOT_FOUND');
  expect(await read(backend, 'info', olga)).toMatchObject({ title: 'Getting here' });
  expect(await backend.post(signedUrlApi.orgFile, { orgId, fileId: 'boatTimetable' }, anna)).toMatchObject({ reason: 'FORBIDDEN' });
});

test('organisers write pages', async ({ backend }) => {
  const [anna, olga] = [await backend.as('anna'), await backend.as('olga')];
  const update = (editor: Headers) =>
    backend.post(pageApi.update, { orgId, pageId: 'help', source: { EN_US: 'Call *Olga*.' }, images: [] }, editor);
  expect(await update(anna)).toMatchObject({ reason: 'FORBIDDEN' });
  expect(await update(olga)).toMatchObject({ orgPage: { html: '<p>Call <b>Olga</b>.</p>', bodySource: { EN_US: 'Call *Olga*.' } } });
  // The title was not part of the update and is still there.
  expect(await read(backend, 'help', anna)).toMatchObject({ title: 'Help on site', html: '<p>Call <b>Olga</b>.</p>' });
  await backend.post(pageApi.update, { orgId, pageId: 'help', admins: ['person11'], isAdminShown: true }, olga);
  // The new admins replace the old three, and each is shown by profile id: person11 becomes
  // person11Prf.
  expect(await read(backend, 'help', anna)).toMatchObject({ staff: ['person11Prf'] });
  expect(await backend.post(pageApi.remove, { orgId, pageId: 'help' }, olga)).toMatchObject({
    org: { pageMenu: { menu: [{ label: 'Practical info', pages: ['info', 'halls', 'quiz'] }] } },
  });
});

test('a text has the links that the toolbar writes', async ({ backend }) => {
  const olga = await backend.as('olga');
  // Each call overwrites the text of the same page, so the order of the checks does not matter.
  const html = async (text: string) => {
    const reply = await backend.post(pageApi.update, { orgId, pageId: 'help', source: { EN_US: text } }, olga);
    return reply.success && reply.orgPage.html;
  };
  const link = (address: string, name: string) => `<kiv-markdown-link link="${address}">${name}</kiv-markdown-link>`;
  // The closing bracket in b_(c) belongs to the address, but the full stop after the bare address
  // does not. A bare address has an empty name, and the stars within a name are dropped.
  expect(await html('See [our *site*](https://a.test/b_(c)), or https://b.test?c&d.')).toBe(
    `<p>See ${link('https%3A%2F%2Fa.test%2Fb_(c)', 'our site')}, or ${link('https%3A%2F%2Fb.test%3Fc%26d', '')}.</p>`,
  );
  // The plus is encoded as %2B in the address but stays as written in the name.
  expect(await html('[Olga](mailto:olga@a.test) or [+49 1](tel:+491)')).toBe(
    `<p>${link('mailto%3Aolga%40a.test', 'Olga')} or ${link('tel%3A%2B491', '+49 1')}</p>`,
  );
});

test('the pages of each menu exist', () => {
  const world = createWorld('small');
  const named = [...world.event.values()].flatMap(({ orgId, pageMenu }) =>
    (pageMenu?.menu ?? []).flatMap(({ pages }) => (pages ?? []).map((pageId) => [orgId, pageId])),
  );
  // A missing page gives undefined for the event, and a page of another event gives the wrong id,
  // so either makes the pairs differ.
  expect(named.map(([, pageId]) => [world.page.get(pageId!)?.orgId, pageId])).toEqual(named);
});
