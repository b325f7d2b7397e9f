/*
 * Posts sheets to the import calls of the sample backend and then reads the records back, so that
 * a test judges what was stored and not only the reply. `organiser` gives each test the headers of
 * olga, a way to send a sheet and a way to list the sessions. The tests on exports fetch a sheet,
 * alter its text and send it back. Several tests loop over cases on one backend without a reset
 * between them, so a later case meets the records of the earlier ones.
 */
import writeXlsxFile from 'write-excel-file/node';
import { orgExportPaths } from '../../src/core/files/org-export.api';
import { lectureApi } from '../../src/repositories/lecture/lecture.api';
import { orgProfileApi } from '../../src/repositories/org-profile/org-profile.api';
import { vendorApi } from '../../src/repositories/vendor/vendor.api';
import { expect, type SampleBackend, test } from '../fixtures';

const orgId = 'expo';

async function organiser(backend: SampleBackend, language = 'en') {
  // The language header decides in which language faults come back. It stands after the spread, so
  // that it wins over one in the login headers.
  const olga = { ...(await backend.as('olga')), 'accept-language': language };
  // The sheet travels as a data URL. `openSheet` drops what is before the first comma and decodes
  // the rest, so no media type is needed. The cast lets one helper serve several import calls.
  const add = (call: { readonly url: string }, sheet: string | Buffer) =>
    backend.post(call as typeof vendorApi.addCsv, { orgId, data: `data:;base64,${Buffer.from(sheet).toString('base64')}` }, olga);
  const sessions = async () => {
    // A refused list becomes an empty one, so a test fails at its own expectation on the records.
    const reply = await backend.post(lectureApi.list, { orgId, limit: 500, cursor: null }, olga);
    return reply.success ? reply.lectures : [];
  };
  return { olga, add, sessions };
}

/**
 * A cell of a workbook has no time zone. The hour is written as UTC here but read as the clock of
 * the event: `day(11)` is expected as 09:00 UTC, because the event is two hours ahead in July.
 */
const day = (hour: number) => ({ value: new Date(Date.UTC(2026, 6, 14, hour)), format: 'dd.mm.yyyy hh:mm' });

// Each case holds the same session in another notation. In the workbook with notes, each row of
// "Notes" matches one column title at most, but a row of "Sessions" matches four, so the latter is
// read. 7/14 can only have the month first, and 14/07 only the day. In the last case the fraction
// of a day is the time: 0.4583333333 × 24 is 11 hours, and 0.5833333333 × 24 is 14.
for (const [form, sheet] of [
  ['a workbook', () => writeXlsxFile([['Title', 'Start', 'End', 'Published'], [], ['10 € – Übung', day(11), day(14), true]]).toBuffer()],
  [
    'a workbook with a title and notes',
    () =>
      writeXlsxFile([
        {
          sheet: 'Notes',
          data: [
            ['Title', 'A short one'],
            ['Start', 'Not before nine'],
          ],
        },
        { sheet: 'Sessions', data: [['Sessions'], [], ['Title', 'Start', 'End', 'Published'], ['10 € – Übung', day(11), day(14), true]] },
      ]).toBuffer(),
  ],
  ['German CSV', () => Buffer.from(';;;\nTitle;Start;End;Published\n10 \x80 \x96 Übung;14.07.2026 11:00;14.07.2026 14:00;WAHR', 'latin1')],
  ['American CSV', () => '\ufeffTitle,Start,End,Published\r\n10 € – Übung,7/14/2026 11:00 AM,7/14/2026 2:00 PM,TRUE\r\n'],
  ['British CSV', () => '\ufeffTitle,Start,End,Published\r\n10 € – Übung,14/07/2026 11:00,14/07/2026 14:00,TRUE\r\n'],
  ['Portuguese CSV', () => '\ufeffTitle;Start;End;Published\r\n10 € – Übung;14/07/2026 11:00;14/07/2026 14:00;VERDADEIRO\r\n'],
  ['CSV with numbers for times', () => 'sep=\t\r\nTitle\tStart\tEnd\tPublished\r\n10 € – Übung\t46217.4583333333\t46217,5833333333\tx\r\n'],
] as const)
  test(`sessions are read from ${form}, as Excel saves it`, async ({ backend }) => {
    const { add, sessions } = await organiser(backend);
    expect(await add(lectureApi.addCsv, await sheet())).toMatchObject({ success: true });
    expect((await sessions()).find(({ name }) => name === '10 € – Übung')).toMatchObject({
      period: { start: Date.UTC(2026, 6, 14, 9), end: Date.UTC(2026, 6, 14, 12) },
      orgIsPublished: true,
    });
  });

test('times are those of the event, and of an hour that comes twice the first that can be', async ({ backend }) => {
  const { add, sessions } = await organiser(backend);
  // In New York, 01:30 comes twice that night; the first is at UTC−4, so 05:30Z. In Berlin, 02:30
  // is first 00:30Z. The first 02:10 would be 00:10Z, before that start, so the end has to be the
  // second one, 01:10Z.
  for (const [timezone, start, end] of [
    ['America/New_York', '2026-11-01 01:30', '05:00'],
    ['Europe/Berlin', '2026-10-25 02:30', '02:10'],
  ] as const) {
    // This has to come before the import, which turns clock times into instants by the zone that
    // the event has then.
    await backend.control('change', { kind: 'event', id: orgId, fields: { timezone } });
    expect(await add(lectureApi.addCsv, `Title,Start,End\n${timezone},${start},${start.slice(0, 10)} ${end}`)).toMatchObject({
      success: true,
    });
  }
  // The time zone serves as the title, so the slash picks out the two imported sessions. The first
  // keeps its instants although the event has changed its zone since.
  const periods = (await sessions()).flatMap(({ name, period }) => (name?.includes('/') ? period : []));
  expect(periods).toEqual([
    { start: Date.parse('2026-11-01T05:30Z'), end: Date.parse('2026-11-01T10:00Z') },
    { start: Date.parse('2026-10-25T00:30Z'), end: Date.parse('2026-10-25T01:10Z') },
  ]);
});

test('a session in the second of two equal hours stays there, whatever a sheet changes', async ({ backend, request }) => {
  const { olga, add, sessions } = await organiser(backend);
  // Both times are in the second hour from two to three, after the clock went back to UTC+1. The
  // exported text does not show that, so an import has to take it from the session.
  const period = { start: Date.parse('2026-10-25T02:30+01:00'), end: Date.parse('2026-10-25T02:50+01:00') };
  const form = { orgId, jwt: olga.authorization.replace('Bearer ', ''), data: '{"selection":["session14"]}', spreadsheetFormat: 'CSV' };
  for (const [before, after, start, end] of [
    ['The city is', 'Every city is', '02:30', '02:50'],
    ['02:50', '02:55', '02:30', '02:55'],
    ['02:50', '03:10', '02:30', '03:10'],
    ['02:30', '02:10', '02:10', '02:50'],
    ['02:30', '01:50', '01:50', '02:50'],
  ] as const) {
    // The previous case has moved the session, so each one starts from the same period again.
    await backend.control('change', { kind: 'session', id: 'session14', fields: { period } });
    const sheet = await (await request.post(orgExportPaths.lectures, { form })).text();
    // `replace` leaves a text as it is if it finds nothing. Without this check, such a case would
    // import an unchanged sheet.
    expect(sheet).toContain(before);
    expect(await add(lectureApi.addCsv, sheet.replace(before, after)), after).toMatchObject({ success: true });
    // 01:50 comes only once that night, still at UTC+2. A start of 02:10 or 02:30 stays in the
    // second hour, at UTC+1. Comparing texts is enough, as the hours have two digits.
    const offset = start < '02' ? '+02:00' : '+01:00';
    expect((await sessions()).find(({ eventId }) => eventId === 'session14')?.period, after).toEqual({
      start: Date.parse(`2026-10-25T${start}${offset}`),
      end: Date.parse(`2026-10-25T${end}+01:00`),
    });
  }
});

test('all that is wrong in a sheet is named at once, in the language of the reader', async ({ backend }) => {
  const { add } = await organiser(backend, 'de');
  // Row numbers are those of the sheet: the titles are row 1, and the blank row 3 counts although
  // it is no fault. 4/3 may be in March or April, but 4/4 is the same day either way, so row 4
  // passes.
  const rows = [
    'A,4/3/2027 9:00 AM,31.04.2027 09:00,vielleicht',
    '',
    'B,4/4/2027 9:00 AM,2027-04-04 10:00,ja',
    'B,2027-04-04 09:00,,',
    'C,2027-04-04 09:00,,',
    'D,2027-03-28 02:30,2027-03-28 04:00,',
  ];
  // The faults have different reasons, so the refusal has the general one. Rows 5 and 6 share a
  // line because faults are gathered by their text.
  expect(await add(lectureApi.addCsv, ['Title,Start,End,Published', ...rows].join('\n'))).toMatchObject({
    reason: 'INVALID_VALUE',
    message: [
      'Zeile 2: „4/3/2027 9:00 AM“ ist keine eindeutige Zeit für „Start“. Schreiben Sie sie wie in 2027-04-30 09:00, oder speichern Sie die Tabelle als XLSX.',
      'Zeile 2: „31.04.2027 09:00“ ist keine eindeutige Zeit für „End“. Schreiben Sie sie wie in 2027-04-30 09:00, oder speichern Sie die Tabelle als XLSX.',
      'Zeile 2: „vielleicht“ passt nicht zu „Published“. Schreiben Sie WAHR oder FALSCH.',
      'Zeilen 5, 6: „End“ fehlt.',
      'Zeile 7: „2027-03-28 02:30“ für „Start“ gibt es nicht: In dieser Nacht wird die Uhr vorgestellt, und diese Stunde fällt aus.',
    ].join('\n'),
  });
  // None of these is an e-mail address, which makes 25 different faults. 20 are shown, and the
  // last line counts the other 5.
  const many = Array.from({ length: 25 }, (_, i) => `Ida ${i},ida${i}`);
  expect(await add(orgProfileApi.addCsv, ['First name,E-mail', ...many].join('\n'))).toMatchObject({
    message: expect.stringMatching(/Weitere Fehler: 5$/),
  });
  // These faults concern the whole sheet. `openSheet` throws at the first of them, before a row is
  // read, so they are not gathered as those of rows are. The two titles "First name" and "first
  // name" are the same column, since capitals do not count.
  for (const [fault, file] of [
    ['Speichern Sie sie als Excel-Arbeitsmappe', Buffer.from('d0cf11e0a1b11ae10000', 'hex')],
    ['„First name“ gibt es zweimal', 'First name,first name\nA,B'],
    ['stehen keine Zeilen', 'First name,Last name\n,\n'],
    ['keine Spalten: Bemerkung, Notiz.', 'First name,Bemerkung,Notiz\nA,B,C'],
  ] as const)
    expect(await add(orgProfileApi.addCsv, file)).toMatchObject({ reason: 'INVALID_CSV', message: expect.stringContaining(fault) });
  const data = [['First name'], ['Ida']];
  // Both sheets have the same columns and a filled row, so neither can be preferred, and the
  // refusal names both.
  const days = await writeXlsxFile([
    { sheet: 'Tag 1', data },
    { sheet: 'Tag 2', data },
  ]).toBuffer();
  expect(await add(orgProfileApi.addCsv, days)).toMatchObject({ reason: 'INVALID_CSV', message: expect.stringContaining('Tag 1, Tag 2') });
  // Day zero of a workbook's calendar leaves only the time in the cell, which is then read as
  // "09:30".
  const start = { value: new Date(Date.UTC(1899, 11, 30, 9, 30)), format: 'hh:mm' };
  const withoutDay = await writeXlsxFile([
    ['Title', 'Start', 'End'],
    ['A', start, day(11)],
  ]).toBuffer();
  expect(await add(lectureApi.addCsv, withoutDay)).toMatchObject({
    message: expect.stringContaining('„09:30“ für „Start“ hat keinen Tag'),
  });
  const inPortuguese = await organiser(backend, 'pt-PT');
  expect(await inPortuguese.add(lectureApi.addCsv, 'Title,Start,End\nA,2027-04-04 09:00,')).toMatchObject({
    message: 'Linha 2: Falta «End».',
  });
});

test('an exported sheet names its columns in the language of the organiser, and can be imported again', async ({ backend, request }) => {
  // The locale of the account decides the column titles of the export, while the language header
  // still decides that of the faults.
  await backend.control('change', { kind: 'account', id: 'olga', fields: { locale: 'PT_PT' } });
  const { olga, add } = await organiser(backend);
  const form = { orgId, jwt: olga.authorization.replace('Bearer ', ''), data: '{}', spreadsheetFormat: 'CSV' };
  const sheet = await (await request.post(orgExportPaths.lectures, { form })).text();
  expect(sheet).toContain('ID,Título EN_US,Título DE_DE,Início,Fim,Sala,Formato,Tipo,Temas,Oradores,Expositores,Publicado,Estado\r\n');
  expect(await add(lectureApi.addCsv, sheet)).toMatchObject({ success: true });
  // Titles are recognised in each language they exist in. The fault is in English but calls the
  // column "Fim", as the sheet does.
  expect(await add(lectureApi.addCsv, 'Título,Início,Fim\nA,2027-04-04 09:00,')).toMatchObject({ message: 'Row 2: “Fim” is missing.' });
});

test('a sheet without ids changes what it has added before, and saves only that', async ({ backend }) => {
  const { olga, add, sessions } = await organiser(backend);
  const speakers = async () => {
    const reply = await backend.post(orgProfileApi.listSpeakers, { orgId, limit: 500, cursor: null }, olga);
    return reply.success ? reply.profiles : [];
  };
  const exhibitors = async () => {
    const reply = await backend.post(vendorApi.adminList, { orgId, limit: 500, cursor: null }, olga);
    return reply.success ? reply.vendors : [];
  };
  // Each case ends with a text to replace and its replacement, which alter one row. The second
  // case needs the first: its teas are on other days than those already stored, so they have to be
  // added and not to change these. Trams moves to another day and is still the same session.
  for (const [call, list, sheet, wrong, right] of [
    [
      lectureApi.addCsv,
      sessions,
      'Title,Start,End\nTea,2026-07-14 09:00,2026-07-14 10:00\nTea,2026-07-14 15:00,2026-07-14 16:00\nTrams,2026-07-14 11:00,2026-07-14 12:00',
      'Trams,2026-07-14',
      'Trams,2026-07-13',
    ],
    [
      lectureApi.addCsv,
      sessions,
      'Title,Start,End\nTea,2026-07-16 09:00,2026-07-16 10:00\nTea,2026-07-17 09:00,2026-07-17 10:00',
      '2026-07-17 09:00',
      '2026-07-17 09:15',
    ],
    [
      orgProfileApi.addCsv,
      speakers,
      'First name,Last name,E-mail,Company\nIda,Boll,,Bikes\nIda,Boll,ida@sample.test,Boats',
      'Boats',
      'Buses',
    ],
    [vendorApi.addCsv, exhibitors, 'Name,Hall\nKranfeld,1\nÜberland,2', 'Überland,2', 'Überland,3'],
  ] as const) {
    const before = (await list()).length;
    expect(await add(call, sheet)).toMatchObject({ success: true });
    const added = await list();
    // Each line but the titles adds a record, even where two rows share a name.
    expect(added).toHaveLength(before + sheet.split('\n').length - 1);
    expect(await add(call, sheet)).toMatchObject({ success: true });
    expect(await list()).toEqual(added);
    expect(await add(call, sheet.replace(wrong, right))).toMatchObject({ success: true });
    const changed = await list();
    expect(changed).toHaveLength(added.length);
    // Records are compared as a whole, so one that was touched without need would count as
    // changed, too.
    const isOld = (record: object) => added.some((it) => JSON.stringify(it) === JSON.stringify(record));
    expect(changed.filter((it) => !isOld(it))).toHaveLength(1);
  }
  expect((await speakers()).at(-1)).toMatchObject({ isPublished: false });
});

test('an empty cell removes something only if its row was exported', async ({ backend }) => {
  const { olga, add, sessions } = await organiser(backend);
  const exhibitor = async () => {
    const reply = await backend.post(vendorApi.adminList, { orgId, limit: 500, cursor: null }, olga);
    return reply.success ? reply.vendors.find(({ vendorId }) => vendorId === 'exhibitor0') : undefined;
  };
  const session = async () => (await sessions()).find(({ eventId }) => eventId === 'session14');
  for (const [call, find, columns, id, name, field] of [
    [vendorApi.addCsv, exhibitor, 'Name,Exhibitor category', 'exhibitor0', 'Quayline', 'vendor'],
    [lectureApi.addCsv, session, 'Title,Speakers', 'session14', 'The city is a warehouse', 'speakers'],
  ] as const) {
    // Without an ID column the empty cell is dropped, and the record has to stay equal. That
    // import goes first, so `before` still holds for the second, where the id makes the same empty
    // cell remove something.
    const before = await find();
    expect(await add(call, `${columns}\n${name},`)).toMatchObject({ success: true });
    expect(await find()).toEqual(before);
    expect(await add(call, `ID,${columns}\n${id},${name},`)).toMatchObject({ success: true });
    // If the record had nothing in this field, the next expectation would hold without any
    // removal.
    expect(before).toHaveProperty(field);
    expect((await find()) as object).not.toHaveProperty(field, (before as Readonly<Record<string, unknown>>)[field]);
  }
});
