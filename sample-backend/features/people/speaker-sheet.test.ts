/*
 * Runs the import and export of speaker sheets against the sample backend, signed in as one
 * organiser of the event "expo". The helper hands each test the closures it needs: one uploads a
 * sheet, one lists the speakers, one builds the form of an export request. The tests compare lists
 * of speakers taken before and after an import, so they judge it by what is stored and not by its
 * reply alone. Steps within a test build on each other, because the people changed by one import
 * are still changed for the next. The last test exports profiles by a filter and uses the form
 * closure alone.
 */
import { orgExportPaths } from '../../../src/core/files/org-export.api';
import type { OrgExportOptions } from '../../../src/repositories/grid/grid-selection.api';
import { orgProfileApi } from '../../../src/repositories/org-profile/org-profile.api';
import { expect, type SampleBackend, test } from '../../fixtures';

/**
 * The event that the tests work in. The control calls below write its name into the ids of the
 * people, as in "expo-samPrf", so a change here has to be made there as well.
 */
const orgId = 'expo';

/**
 * Signs in once and returns closures that share this sign-in, so that all requests of a test come
 * from the same organiser. It has to be awaited in each test, since the backend is handed to the
 * test as a fixture.
 */
async function organiser(backend: SampleBackend) {
  const olga = await backend.as('olga');
  // Takes text or the bytes of a workbook. Buffer.from accepts both, and base64 carries both
  // unchanged inside a JSON request, so the same call imports a CSV that is written in the test
  // and an XLSX that was exported. The data URL names no type, so the backend gets no hint from it
  // which of the two formats it is.
  const add = (sheet: string | Buffer) =>
    backend.post(orgProfileApi.addCsv, { orgId, data: `data:;base64,${Buffer.from(sheet).toString('base64')}` }, olga);
  // The speakers in the order of the backend, which the tests rely on when they compare whole
  // lists or look at the last entry.
  const speakers = async () => {
    // Asks for one page from the start and doesn't follow a cursor. That is the whole list as long
    // as the event has no more than 500 speakers, which is why the test with 10,000 rows doesn't
    // read them back through this.
    const reply = await backend.post(orgProfileApi.listSpeakers, { orgId, limit: 500, cursor: null }, olga);
    // Takes mtime out, so that toEqual compares what is in the profiles and doesn't fail for a
    // time of saving alone. A refused request gives an empty list here and doesn't throw.
    return reply.success ? reply.profiles.map(({ mtime: _, ...it }) => it) : [];
  };
  // The export is requested by a form, so what would be the body of a call travels as fields: the
  // options as JSON text, and the sign-in as a field in place of a header.
  const form = (options: OrgExportOptions, spreadsheetFormat: 'CSV' | 'XLSX') => {
    // The header has the scheme before the token, and the form field wants the token alone:
    // "Bearer abc" becomes "abc".
    const jwt = olga.authorization.replace('Bearer ', '');
    return { form: { orgId, jwt, data: JSON.stringify(options), spreadsheetFormat } };
  };
  return { add, speakers, form };
}

// The exported file is read once and imported twice: first into the unchanged event, where it must
// make no difference, then after two people were changed behind its back, where it has to bring
// back what it has columns for.
test('exported speakers can be imported again: those that are there change, the others are new', async ({ backend, request }) => {
  const { add, speakers, form } = await organiser(backend);
  // Serves as the expected value three times below: for the import without a difference, for the
  // restored speaker and for the number of speakers.
  const before = await speakers();
  // Has to be fetched before the control calls, because the second import is to restore the state
  // that this file holds. Empty options export all speakers. The body is kept as bytes, since an
  // XLSX is binary and would be damaged as text.
  const file = await (await request.post(orgExportPaths.speakers, form({}, 'XLSX'))).body();
  expect(await add(file)).toMatchObject({ success: true });
  // Equal lists mean that each row found its own person, that no row made a second one, and that
  // the order stayed the same.
  expect(await speakers()).toEqual(before);

  // Changes one field that the sheet has a column for and one that it has none for. The next
  // import has to undo the company and leave isVip alone.
  await backend.control('change', { kind: 'person', id: 'expo-samPrf', fields: { companyName: { EN_US: 'Elsewhere' }, isVip: true } });
  // Takes this person out of the event, while the row with the id is still in the file. In the
  // next import that row finds nobody by its id and therefore makes a new speaker.
  await backend.control('change', { kind: 'person', id: 'expo-person0Prf', fields: null });
  expect(await add(file)).toMatchObject({ success: true });
  const after = await speakers();
  // The expected value is the speaker as exported plus isVip. The company "Elsewhere" must be
  // gone, because the sheet has a Company column, and isVip must be kept, because it has none.
  expect(after.find((it) => it.profileId === 'samPrf')).toEqual({ ...before.find((it) => it.profileId === 'samPrf'), isVip: true });
  // The new speaker stands at the end of the list and has no account, hence isPhony. The photo is
  // accepted although no person holds it any more: the part before the last slash is "person0",
  // and the address equals that person's portrait.
  expect(after.at(-1)).toMatchObject({ firstName: 'Amara', isPhony: true, photo: '/sample/pictures/person0/portrait.svg' });
  // One person was taken out and one was made anew, so the number is the same as at the start.
  expect(after).toHaveLength(before.length);

  // Nobody loses a photo or the place in the programme by an empty cell.
  expect(await add('E-mail,Photo,Published\nsam@sample.test,,')).toMatchObject({ success: true });
  // The sheet had columns for the photo and for Published, with both cells empty. Comparing with
  // the list from before this import shows that an empty cell in them doesn't clear the value.
  expect(await speakers()).toEqual(after);

  // A participant who is in the sheet by the e-mail address becomes a speaker.
  expect(await add('E-mail,Company\nAnna@sample.test,Quayline')).toMatchObject({ success: true });
  expect((await speakers()).find((it) => it.profileId === 'annaPrf')).toMatchObject({
    lastName: expect.any(String),
    companyName: 'Quayline',
  });

  // So does one whose address the sheet gives to a speaker without an account.
  expect(await add('ID,E-mail\nperson52Prf,ben@sample.test')).toMatchObject({ success: true });
  // Keeps only the two profiles that the row brings together, in the order of the list. The row
  // finds person52Prf by its id and gives it the address of another participant.
  const found = (await speakers()).map(({ profileId }) => profileId).filter((it) => ['person52Prf', 'benPrf'].includes(it));
  // One of the two is left, and it is the participant's own profile: that one has become the
  // speaker, and the entered one is gone from the list.
  expect(found).toEqual(['benPrf']);
});

// Guards the size that an import can have. It asserts success only and measures no time.
test('a large event imports all its speakers in one sheet', async ({ backend }) => {
  // Only the upload is needed: the speakers are not listed again, as the page of the helper would
  // be too short for them.
  const { add } = await organiser(backend);
  // The index makes each last name and each address different. That is needed, as a sheet that has
  // the same address twice is refused. The biography repeats 21 characters five times, so each row
  // has some 105 characters of it, and it holds no comma, which would start another cell in an
  // unquoted CSV.
  const rows = Array.from({ length: 10_000 }, (_, i) => `Ida,Kerb ${i},ida${i}@sample.test,${'Plans quiet streets. '.repeat(5)}`);
  expect(await add(['First name,Last name,E-mail,Biography', ...rows].join('\n'))).toMatchObject({ success: true });
});

// Each sheet here has exactly one fault, so that the reason and the message can be told apart. The
// list of speakers is compared once, after all of them, which covers every import of this test.
test('a sheet with a fault changes nothing, and the organiser reads what is wrong', async ({ backend }) => {
  const { add, speakers } = await organiser(backend);
  // Taken before the first faulty sheet, as the state that has to be there at the end.
  const before = await speakers();
  // A valid row for a speaker who isn't there yet. It stands before the faulty row in each sheet,
  // so if rows were saved while they are read, this person would turn up in the last comparison.
  const good = 'Ida,ida@sample.test,,true';
  // The cells are first name, e-mail, photo and Published. The header is row 1 and the good row is
  // row 2, which makes the faulty one row 3 in each message. The first case has no last name to
  // fall back on, since that column is missing, and so no name at all. The last one differs from
  // the good row's address in its capitals alone, and the message quotes it in lower case, as it
  // was compared. The photo has a reason of its own, the others share INVALID_VALUE.
  for (const [row, reason, message] of [
    [',lee@sample.test,,', 'INVALID_VALUE', 'Row 3: “First name” is missing.'],
    ['Lee,lee,,', 'INVALID_VALUE', 'Row 3: “lee” is not an e-mail address.'],
    ['Lee,,,maybe', 'INVALID_VALUE', 'Row 3: “maybe”'],
    ['Lee,,lee.jpg,', 'PHOTO_NOT_FOUND', 'Row 3: There is no photo “lee.jpg”'],
    ['Ida,IDA@sample.test,,', 'INVALID_VALUE', 'Row 3: “ida@sample.test” is there twice.'],
  ] as const)
    expect(await add(`First name,E-mail,Photo,Published\n${good}\n${row}`)).toMatchObject({
      reason,
      message: expect.stringContaining(message),
    });
  // A header that no column of the export has refuses the whole sheet, with a reason of its own,
  // and the message quotes the header, so the organiser knows which one to rename.
  expect(await add('First name,Shoe size\nIda,38')).toMatchObject({ reason: 'INVALID_CSV', message: expect.stringContaining('Shoe size') });
  // Six sheets were refused by now, five of them with a valid row in it, and the list is still the
  // one from the start.
  expect(await speakers()).toEqual(before);
});

// The selection names the rows to leave out, so the backend has to work out the rest from the
// filter. Without the filter, the export would hold everybody but the two.
test('an export of "all but some" has the rows that match the filter of the table', async ({ backend, request }) => {
  const { form } = await organiser(backend);
  // Matches the beginning of the address, so "person1" finds person1 and also person10 to
  // person19, eleven people in all.
  const filter = { logic: 'and', filters: [{ field: 'email', operator: 'startswith', value: 'person1' }] } as const;
  // Leaves out one id at the start of the matches and one in the middle. The ids are those of
  // profiles, with "Prf" at the end, while the filter looks at addresses.
  const options = form({ selection: { mode: 'ALL_BUT', ids: ['person1Prf', 'person12Prf'], filter } }, 'CSV');
  // The lines of the CSV end with a carriage return and a line feed. Trimming first removes the
  // one at the end, which would otherwise give an empty row, and slice(1) drops the header.
  const rows = (await (await request.post(orgExportPaths.profiles, options)).text()).trim().split('\r\n').slice(1);
  // Reads the first "person" with a number in each line, so the test doesn't depend on which
  // column holds it. The digits are matched as far as they go: person10 is not mistaken for
  // person1. A line without any would give undefined and fail the comparison.
  const emails = rows.map((row) => /person\d+/.exec(row)?.[0]);
  // Eleven matches without the two that were left out are nine. toEqual checks their order too,
  // and any further person whose address begins this way would break it.
  expect(emails).toEqual(['person10', 'person11', 'person13', 'person14', 'person15', 'person16', 'person17', 'person18', 'person19']);
});
