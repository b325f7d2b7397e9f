/*
 * Tests the calls for marks and properties end to end: who may read or replace them, in which
 * languages they arrive, and which files are refused. Each test signs its users in, uploads small
 * CSV files where needed, and compares the replies. The steps within a test build on each other,
 * since an accepted upload changes what later reads return. Most comparisons use toMatchObject,
 * which ignores further fields, so absent fields are checked separately.
 */
import { catalogApi } from '../../../src/repositories/catalog/catalog.api';
import { craftConfigApi } from '../../../src/repositories/craft-config/craft-config.api';
import { markConfigApi, replaceMarks } from '../../../src/repositories/mark-config/mark-config.api';
import { subMarkConfigApi } from '../../../src/repositories/sub-mark-config/sub-mark-config.api';
import { expect, test, visitor } from '../../fixtures';

const orgId = 'expo';
const inServices = { orgId, catalogId: 'services' };
/**
 * Joins the lines with line feeds and adds none at the end, so the last row also has to be read
 * without one.
 */
const csv = (...lines: readonly string[]) => Buffer.from(lines.join('\n'));

test('readers get the marks and properties in their language, and only organisers get all languages', async ({ backend }) => {
  const [ben, nina, olga] = [await backend.as('ben'), await backend.as('nina'), await backend.as('olga')];
  // Mixes a known and an unknown id, and asks for the source as a user who may not have it.
  const read = { orgId, catalogIdList: ['innovations', 'unknown'], source: true };
  expect(await backend.post(catalogApi.read, read, ben)).toMatchObject({
    catalogById: { innovations: { model: { name: 'Produkte' } }, unknown: { reason: 'NOT_FOUND' } },
  });
  // The call as a whole succeeds here and the refusal stands under the id, whereas the mark config
  // below, which has no list of ids, is refused outright.
  expect(await backend.post(catalogApi.read, read, nina)).toMatchObject({ catalogById: { innovations: { reason: 'FORBIDDEN' } } });
  expect(await backend.post(markConfigApi.read, { orgId }, ben)).toMatchObject({ markConfig: { labels: { bikes: 'Räder und Anhänger' } } });
  expect(await backend.post(markConfigApi.read, { orgId }, nina)).toMatchObject({ reason: 'FORBIDDEN' });

  // Returns the property itself or the reason for its refusal, so that one helper serves both
  // kinds of expectation.
  const drive = async (user: Record<string, string>, catalogId: string) => {
    const request = { orgId, catalogId, subMarkConfigIdList: ['drive'], source: true };
    const reply = await backend.post(subMarkConfigApi.read, request, user);
    const answer = reply.success ? reply.subMarkConfigById['drive'] : undefined;
    return answer?.success ? answer.model : answer?.reason;
  };
  const select = [{ type: 'MULTI', title: 'Antrieb', tags: ['electric', 'manual', 'hydrogen'] }];
  expect(await drive(ben, 'innovations')).toMatchObject({ select, labels: { manual: 'Mit Muskelkraft' } });
  // A partial match would not notice a surplus labelsSource, hence the explicit check that it is
  // absent.
  expect(await drive(visitor, 'innovations')).not.toHaveProperty('labelsSource');
  expect(await drive(olga, 'innovations')).toMatchObject({ labelsSource: { electric: { DE_DE: 'Elektrisch', EN_US: 'Electric' } } });
  expect(await drive(olga, 'services')).toBe('NOT_FOUND');
});

test('organisers replace the marks of a catalogue by those in a file', async ({ backend }) => {
  const [anna, olga] = [await backend.as('anna'), await backend.as('olga')];
  // Uploads as the same user who then replaces the marks, so a refusal cannot come from using
  // someone else's file.
  const replace = async (user: Record<string, string>, ...lines: readonly string[]) => {
    const tempFileId = await backend.upload(csv(...lines), 'text/csv', user);
    return backend.post(replaceMarks, { ...inServices, tempFileId, tempFileName: 'services.csv' }, user);
  };
  // One file covers several traits of real sheets: a byte order mark before the first heading,
  // semicolons between the cells, a semicolon inside a quoted text, and an empty cell in a
  // language other than the main one.
  const lines = ['\ufeffcode;tag;EN_US;DE_DE', 'A;care;"Care; repair";Pflege', 'A.1;oil;Oil;', 'B;hire;Hire;Verleih'];
  // The very same lines are accepted from the organiser below, so this refusal is about the user
  // and not the file.
  expect(await replace(anna, ...lines)).toMatchObject({ reason: 'FORBIDDEN' });
  // Code `A.1` is cut at its last dot to `A`, so `oil` lands under `care`. `B` has no dot and
  // starts a tree of its own.
  const nodes = [
    { tag: 'care', code: 'A', nodes: [{ tag: 'oil', code: 'A.1' }] },
    { tag: 'hire', code: 'B' },
  ];
  const catalog = { catalogId: 'services', markSelectFilename: 'services.csv', markSelect: [{ nodes }] };
  expect(await replace(olga, ...lines)).toMatchObject({ catalog });
  // Arrays are matched by length and position, so this also shows that the replaced catalogue
  // keeps its place after the other one.
  expect(await backend.post(catalogApi.list, { orgId }, anna)).toMatchObject({ catalogs: [{ catalogId: 'innovations' }, catalog] });
  const config = await backend.post(markConfigApi.read, { orgId }, anna);
  const labels = config.success ? config.markConfig.labels : {};
  // Labels of both catalogues are merged: `bikes` belongs to the one that was not replaced and has
  // to survive.
  expect(labels).toMatchObject({ care: 'Care; repair', oil: 'Oil', bikes: 'Bikes and trailers' });
  expect(labels).not.toHaveProperty('couriers');

  // Each entry is the expected message followed by the rows that cause it. The heading counts as
  // row 1, so the first row of data is row 2. In the case of `A.1` the row for `A` does exist, but
  // it comes too late, as a parent has to stand above its children.
  for (const [fault, ...rows] of [
    ['There are no rows'],
    ['Row 2: “EN_US” is missing.', 'A,oil,'],
    ['Row 2: “tag” is missing.', 'A,,Oil'],
    ['Row 3: “oil” is there twice.', 'A,oil,Oil', 'B,oil,Oil'],
    ['Row 3: “A” is there twice.', 'A,oil,Oil', 'A,hire,Hire'],
    ['Row 2: No row above has the code “A”, to which “A.1” belongs.', 'A.1,oil,Oil', 'A,care,Care'],
    ['Row 2: “bikes” is a tag of another catalogue.', 'A,bikes,Bikes'],
  ] as const) {
    const message = expect.stringContaining(fault);
    // These files separate their cells by commas, unlike the one above, and have a column for one
    // language only.
    expect(await replace(olga, 'code,tag,EN_US', ...rows)).toMatchObject({ reason: 'INVALID_CSV', message });
  }
  // After all the refused files, the catalogue still has the marks of the accepted one.
  expect(await backend.post(catalogApi.list, { orgId }, anna)).toMatchObject({ catalogs: [{}, catalog] });
});

test('organisers replace a property of products, and one of exhibitors', async ({ backend }) => {
  const [vera, olga] = [await backend.as('vera'), await backend.as('olga')];
  const file = (user: Record<string, string>) =>
    backend.upload(csv('tag,EN_US,DE_DE', 'rail,Rail,Schiene', 'road,Road,Straße'), 'text/csv', user);
  // Shared by both updates. Neither list had `rail` or `road` before, and the exact array of tags
  // shows that the former ones are gone.
  const config = { select: [{ tags: ['rail', 'road'] }], labelsSource: { road: { DE_DE: 'Straße' } } };

  const subMark = { ...inServices, subMarkConfigId: 'area' };
  expect(await backend.post(subMarkConfigApi.update, { ...subMark, tempFileId: await file(vera) }, vera)).toMatchObject({
    reason: 'FORBIDDEN',
  });
  expect(await backend.post(subMarkConfigApi.update, { ...subMark, tempFileId: await file(olga) }, olga)).toMatchObject({
    subMarkConfig: { catalogId: 'services', subMarkId: 'area', ...config },
  });

  const craft = { orgId, vendorRoleId: 'VendorRole.EXHIBITOR', craftConfigId: 'business' };
  expect(await backend.post(craftConfigApi.update, { ...craft, tempFileId: await file(vera) }, vera)).toMatchObject({
    reason: 'FORBIDDEN',
  });
  expect(await backend.post(craftConfigApi.update, { ...craft, tempFileId: await file(olga) }, olga)).toMatchObject({
    craftConfig: { vendorRoleId: 'VendorRole.EXHIBITOR', craftId: 'business', ...config },
  });
  // Under another main language, the file that the console makes of them changes nothing.
  await backend.control('change', { kind: 'event', id: orgId, fields: { locales: ['FR_FR', 'DE_DE'] } });
  // The main language is now French and its cells are empty. That is accepted because both tags
  // are already held without a French text; a new tag would need one.
  const again = await backend.upload(csv('tag,FR_FR,DE_DE', 'rail,,Schiene', 'road,,Straße'), 'text/csv', olga);
  // English is no longer a language of the event and has no column, yet its texts stay, because
  // the held texts are kept where no column replaces them.
  const labelsSource = { rail: { EN_US: 'Rail', DE_DE: 'Schiene' }, road: { EN_US: 'Road', DE_DE: 'Straße' } };
  expect(await backend.post(craftConfigApi.update, { ...craft, tempFileId: again }, olga)).toMatchObject({ craftConfig: { labelsSource } });
  // An upload that is no sheet has to end in the same refusal as a faulty sheet.
  const image = await backend.upload(Buffer.from('89504e470d0a1a0a', 'hex'), 'image/png', olga);
  expect(await backend.post(craftConfigApi.update, { ...craft, tempFileId: image }, olga)).toMatchObject({ reason: 'INVALID_CSV' });
});
