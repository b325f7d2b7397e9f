/*
 * Tests the way of a file from upload to download against the sample backend. An upload is
 * created, filled with bytes, finished and then used in a record, and each step is tried in the
 * wrong order or by the wrong person too. The other tests ask for signed addresses as participant,
 * exhibitor, organiser and visitor, and change records through `backend.control` to see how the
 * rights follow. People and records such as `anna`, `session7` and `exhibitor0` come from the
 * sample world, so the tests depend on its data.
 */
import type { APIRequestContext } from '@playwright/test';
import { MINUTE } from '../../../src/core/time/time-units';
import { accountApi } from '../../../src/repositories/account/account.api';
import { type SignedFileJson, signedUrlApi } from '../../../src/repositories/file/signed-url.api';
import { tempFileApi } from '../../../src/repositories/file/temp-file.api';
import { fullProfileApi } from '../../../src/repositories/full-profile/full-profile.api';
import { lectureApi } from '../../../src/repositories/lecture/lecture.api';
import { vendorApi } from '../../../src/repositories/vendor/vendor.api';
import { clock, expect, type SampleBackend, test, visitor } from '../../fixtures';

type Headers = Readonly<Record<string, string>>;

const orgId = 'expo';
/**
 * Just 16 bytes, enough to be taken for a PNG. The test of the size limit counts on this length.
 */
const png = Buffer.from('89504e470d0a1a0a0000000d49484452', 'hex');

/**
 * Takes the first step only, for tests that look at the steps one by one. It throws on a refusal,
 * so callers can use the id and filename without a check.
 */
async function create(backend: SampleBackend, owner: Headers, tempFileType: 'GENERIC' | 'ACCOUNT_PHOTO' = 'GENERIC') {
  const created = await backend.post(tempFileApi.create, { tempFileType }, owner);
  if (!created.success) throw new Error(created.reason);
  return created;
}

/**
 * Sends the bytes in the second step and returns the raw response, since this address answers with
 * a status and not with a reason.
 */
function put(request: APIRequestContext, filename: string, owner: Headers, data: Buffer, type: string) {
  return request.put(`/storage/${filename}`, { data, headers: { ...owner, 'content-type': type } });
}

/**
 * Goes through all the steps at once and gives the id with which a record can use the file.
 */
const upload = (backend: SampleBackend, owner: Headers, data = png, type = 'image/png') => backend.upload(data, type, owner);

/**
 * The exhibitor's updates have to name their author; here Vera writes as an editor and not as an
 * organiser.
 */
const asVera = { accountId: 'vera', isOrganiser: false };

test('an upload is checked by its bytes', async ({ backend, request }) => {
  const anna = await backend.as('anna');
  // The limit is in bytes and low, so that a tiny buffer can exceed it.
  await backend.control('storage', { limit: 64 });
  const finish = async (tempFileType: 'GENERIC' | 'ACCOUNT_PHOTO', data: Buffer, type: string) => {
    const { tempFileId, filename } = await create(backend, anna, tempFileType);
    // Even an empty, oversized or wrongly labelled file is taken in here. The verdict comes only
    // when the upload is finished.
    expect((await put(request, filename, anna, data, type)).ok()).toBe(true);
    return backend.post(tempFileApi.finish, { tempFileType, tempFileId }, anna);
  };
  // The JSON breaks off in the middle, on purpose.
  const [text, json] = [Buffer.from('Just a text'), Buffer.from('{"a":')];
  expect(await finish('ACCOUNT_PHOTO', png, 'image/png')).toMatchObject({ mimeType: 'PNG', fileType: 'IMAGE' });
  expect(await finish('GENERIC', text, 'text/plain')).toMatchObject({ mimeType: 'TXT', fileType: 'BINARY' });
  // Broken JSON is not refused, but it counts as plain binary data.
  expect(await finish('GENERIC', json, 'application/json')).toMatchObject({ mimeType: 'BINARY' });
  // The type that the browser claims is not enough: a text labelled as a picture is refused.
  expect(await finish('GENERIC', text, 'image/png')).toMatchObject({ reason: 'INVALID_FILE_TYPE' });
  // The same text has passed as GENERIC above, so it is the purpose that rules it out here.
  expect(await finish('ACCOUNT_PHOTO', text, 'text/plain')).toMatchObject({ reason: 'INVALID_FILE_TYPE' });
  expect(await finish('GENERIC', Buffer.alloc(0), 'image/png')).toMatchObject({ reason: 'EMPTY_FILE' });
  // 16 + 49 = 65 bytes, one more than the limit.
  expect(await finish('GENERIC', Buffer.concat([png, Buffer.alloc(49)]), 'image/png')).toMatchObject({ reason: 'FILE_TOO_LARGE' });
});

test('an upload belongs to its account, and to one record', async ({ backend, request }) => {
  const [anna, ben] = [await backend.as('anna'), await backend.as('ben')];
  const { tempFileId, filename } = await create(backend, anna);
  const finish = (owner: Headers) => backend.post(tempFileApi.finish, { tempFileType: 'GENERIC', tempFileId }, owner);
  // Somebody else's upload looks as if it did not exist (404), while a request without a login is
  // turned away (403).
  expect((await put(request, filename, ben, png, 'image/png')).status()).toBe(404);
  expect((await put(request, filename, {}, png, 'image/png')).status()).toBe(403);
  // Nothing has arrived yet, so there is nothing to finish. The failed attempt does no harm: the
  // same upload goes on below.
  expect(await finish(anna)).toMatchObject({ reason: 'NOT_FOUND' });
  expect((await put(request, filename, anna, png, 'image/png')).ok()).toBe(true);
  // The bytes can be sent only once, so a file cannot be exchanged after its arrival.
  expect((await put(request, filename, anna, png, 'image/png')).status()).toBe(403);
  expect(await finish(ben)).toMatchObject({ reason: 'NOT_FOUND' });
  await finish(anna);

  const use = (owner: Headers) => backend.post(accountApi.update, { photo: tempFileId }, owner);
  // Ben's attempt must come before Anna's, to show that a refusal leaves the upload for its owner.
  expect(await use(ben)).toMatchObject({ reason: 'NOT_FOUND' });
  const account = await use(anna);
  const photo = await request.get((account.success && account.photo) || '');
  expect([photo.headers()['content-type'], await photo.body()]).toEqual(['image/png', png]);
  // The first use has turned the upload into the photo, so the id is no longer there for a second
  // one.
  expect(await use(anna)).toMatchObject({ reason: 'NOT_FOUND' });
});

test('a signed address works for a while, for the file that it names', async ({ backend, request }) => {
  const signed = await backend.post(signedUrlApi.orgFile, { orgId, fileId: 'cargoBikeSlides' }, await backend.as('anna'));
  // The reply could also be a refusal for the compiler; the cast takes success for granted, and
  // the lines below fail if there was none.
  const { file, expires } = signed as unknown as Required<SignedFileJson>;
  // Both ends of a range count, so 0-4 means five bytes, the length of "%PDF-".
  const download = await request.get(file.url, { headers: { range: 'bytes=0-4' } });
  expect([download.status(), await download.text(), download.headers()['content-disposition']]).toEqual([
    206,
    '%PDF-',
    "attachment; filename*=UTF-8''Cargo%20bikes%20after%20the%20pilot%20phase.pdf",
  ]);
  // Another file under the same signature, a later expiry, and an address without its query. The
  // signature covers the id and the expiry, so none of them may work.
  for (const forged of [file.url.replace('cargoBike', 'coldChain'), file.url.replace(/expires=\d/, 'expires=9'), file.url.split('?')[0]!])
    expect((await request.get(forged)).status()).toBe(403);
  expect(expires).toBeLessThanOrEqual(clock.now() + 10 * MINUTE);
  // Exactly at this instant the address has already expired.
  clock.set(expires!);
  expect((await request.get(file.url)).status()).toBe(403);
});

test('a file is for those who may see what it belongs to', async ({ backend }) => {
  // Gives true or the reason of the refusal, so that several answers can be compared in one list.
  const ask = async (fileId: string, headers: Headers, event = orgId) => {
    const reply = await backend.post(signedUrlApi.orgFile, { orgId: event, fileId }, headers);
    return reply.success || reply.reason;
  };
  const [anna, nina, olga] = [await backend.as('anna'), await backend.as('nina'), await backend.as('olga')];
  // The slides of a session that runs
  expect([await ask('coldChainSlides', anna), await ask('coldChainSlides', nina), await ask('coldChainSlides', visitor)]).toEqual([
    true,
    'FORBIDDEN',
    'FORBIDDEN',
  ]);
  // The file exists, but no record of the other event holds it, hence FORBIDDEN. Only an unknown
  // id is NOT_FOUND.
  expect([await ask('coldChainSlides', anna, 'summit'), await ask('unknown', anna)]).toEqual(['FORBIDDEN', 'NOT_FOUND']);
  // A document of an exhibitor
  expect(await ask('loadingBayChecklist', visitor)).toBe(true);

  const deck = { fileId: 'norrvikTimetable', name: 'Slides.pdf' };
  const change = (fields: object) => backend.control('change', { kind: 'session', id: 'session7', fields });
  // The exhibitor has to lose the document first. One open record is enough to open a file, so its
  // page would let everybody in and hide the rule for sessions.
  await backend.control('change', { kind: 'exhibitor', id: 'exhibitor3', fields: { portfolio: null } });
  await change({ partCollection: { deck } });
  // The session has not begun, so its slides are still closed to Anna, but not to an organiser.
  expect([await ask('norrvikTimetable', anna), await ask('norrvikTimetable', olga)]).toEqual(['FORBIDDEN', true]);
  await backend.control('change', { kind: 'event', id: orgId, fields: { lectures: { handoutVisibility: 'ALWAYS' } } });
  expect(await ask('norrvikTimetable', anna)).toBe(true);
  // The setting ALWAYS still applies here. It opens the `deck` early, but an `adminDeck` stays
  // with the organisers.
  await change({ partCollection: { deck: null, adminDeck: deck } });
  expect([await ask('norrvikTimetable', anna), await ask('norrvikTimetable', olga)]).toEqual(['FORBIDDEN', true]);
});

test('nobody gets to read a file by naming it in a record of their own', async ({ backend }) => {
  const [anna, vera] = [await backend.as('anna'), await backend.as('vera')];
  const fileId = 'coldChainSlides';
  // Looks like the public address of the file. Both records get it in a field that their owners
  // may fill freely.
  const website = `https://x.test/storage/public/${fileId}.pdf`;
  const [account, exhibitor] = [
    await backend.post(accountApi.update, { website, chatConfig: { fileId } as object }, anna),
    await backend.post(vendorApi.update, { orgId, vendorId: 'exhibitor0', editAuthor: asVera, website }, vera),
  ];
  // Both updates have to succeed, or the refusals below would prove nothing.
  expect([account, exhibitor]).toMatchObject([{ website }, { vendor: { website } }]);
  expect(await backend.post(signedUrlApi.profileFile, { profileId: 'annaPrf', fileId }, anna)).toMatchObject({ reason: 'NOT_FOUND' });
  // The slides do belong to a session, but a visitor has no account, and the exhibitor's website
  // must not count as holding them.
  expect(await backend.post(signedUrlApi.orgFile, { orgId, fileId }, visitor)).toMatchObject({ reason: 'FORBIDDEN' });
});

test('an exhibitor adds to its gallery and documents, up to the limits of its package', async ({ backend }) => {
  const vera = await backend.as('vera');
  await backend.control('storage', { conversion: 50 });
  const update = (changes: object) =>
    backend.post(vendorApi.update, { orgId, vendorId: 'exhibitor0', editAuthor: asVera, ...changes }, vera);
  // The contents are as short as the check of the bytes allows: an MP4 has "ftyp" after its first
  // four bytes, a PDF starts with "%PDF-". The last picture is never put into a record.
  const [image, video, document, unused] = [
    await upload(backend, vera),
    await upload(backend, vera, Buffer.from('....ftypisom'), 'video/mp4'),
    await upload(backend, vera, Buffer.from('%PDF-1.7'), 'application/pdf'),
    await upload(backend, vera),
  ];
  const added = { action: 'ADD_IMAGE', tempFileId: image, name: 'Yard.png' };
  // The first entry is fine, but the PDF offered as an image makes the whole update fail.
  expect(await update({ gallery: [added, { action: 'ADD_IMAGE', tempFileId: document }] })).toMatchObject({ reason: 'BAD_REQUEST' });
  expect(await update({ gallery: Array(7).fill(added) })).toMatchObject({ reason: 'BAD_REQUEST' });

  // A refused update uses nothing up, and one whose answer was lost can come again.
  const title = { EN_US: 'Prices', DE_DE: 'Preise' };
  const additions = {
    gallery: [{ action: 'ADD_VIDEO', tempFileId: video, name: 'Yard.mp4' }, added],
    portfolio: [{ action: 'ADD_DOCUMENT', tempFileId: document, name: 'Prices.pdf', title }],
  };
  await update(additions);
  // The second, identical update answers with one video and one picture, not two of each. The size
  // is 8 because "%PDF-1.7" has eight characters.
  expect(await update(additions)).toMatchObject({
    vendor: {
      gallery: { items: [{ galleryItemType: 'VIDEO' }, { url: expect.stringMatching(/\.png$/) }] },
      portfolio: { items: [{ title: 'Prices', preview: { name: 'Prices.pdf', mimeType: 'PDF', size: 8 } }] },
    },
  });
  // Gives no address as long as the exhibitor cannot be read or its video has none.
  const teaser = async () => {
    const reply = await backend.post(vendorApi.read, { orgId, vendorIdList: ['exhibitor0'] }, vera);
    const exhibitor = reply.success && reply.vendorById['exhibitor0'];
    return exhibitor && exhibitor.success && exhibitor.model.gallery?.items[0]?.vimeo?.url;
  };
  // The address of the video appears only after the conversion, hence the repeated reading.
  await expect.poll(teaser).toMatch(/\.mp4$/);
  // The id of the upload has become the id of the file, and the name comes from the update.
  expect(await backend.post(signedUrlApi.orgFile, { orgId, fileId: document }, vera)).toMatchObject({ file: { filename: 'Prices.pdf' } });
  // The upload exists, so it is not NOT_FOUND, but without a record that holds it even its owner
  // gets no address.
  expect(await backend.post(signedUrlApi.orgFile, { orgId, fileId: unused }, vera)).toMatchObject({ reason: 'FORBIDDEN' });
});

test('what somebody adds to their own profile, the others in their events can open', async ({ backend }) => {
  const [anna, ben] = [await backend.as('anna'), await backend.as('ben')];
  const fileId = await upload(backend, anna, Buffer.from('%PDF-1.7'), 'application/pdf');
  const portfolio = [{ action: 'ADD_DOCUMENT', tempFileId: fileId, name: 'Kerbs.pdf', title: { EN_US: 'Kerbs' } }] as const;
  // The title is sent by language and comes back as a single text.
  const titled = { portfolio: { items: [{ title: 'Kerbs' }] } };
  expect(await backend.post(accountApi.update, { portfolio }, anna)).toMatchObject(titled);
  // Ben reads the profile before he asks for the file, which shows that he sees the entry as well
  // as its content.
  expect(await backend.post(fullProfileApi.read, { profileId: 'annaPrf' }, ben)).toMatchObject(titled);
  expect(await backend.post(signedUrlApi.profileFile, { profileId: 'annaPrf', fileId }, ben)).toMatchObject({
    file: { filename: 'Kerbs.pdf' },
  });
});

test('organisers give a session the slides that they have uploaded', async ({ backend }) => {
  const olga = await backend.as('olga');
  const tempFileId = await upload(backend, olga, Buffer.from('%PDF-1.7'), 'application/pdf');
  const backgroundImage = await upload(backend, olga);
  // The umlaut shows that a name outside ASCII comes back unchanged.
  const partCollection = { deck: { tempFileId, name: 'Übersicht.pdf' } } as object;
  // `eventId` is the id of the session here, and `orgId` that of the event. The slides come back
  // with a name and type only, the picture with an address.
  expect(await backend.post(lectureApi.update, { orgId, eventId: 'session7', partCollection, backgroundImage }, olga)).toMatchObject({
    lecture: {
      partCollection: { deck: { name: 'Übersicht.pdf', mimeType: 'PDF' } },
      backgroundImage: expect.stringMatching(/^\/storage.*png$/),
    },
  });
});

test('the token for another service opens no session here', async ({ backend }) => {
  // The service has to be one that the event offers, and Anna a member of that event; otherwise no
  // token is made.
  const token = await backend.post(signedUrlApi.createExternalJwt, { orgId, clientId: 'quiz' }, await backend.as('anna'));
  const jwt = token.success && token.jwt;
  expect(jwt).toMatch(/^\S+\.\S+\.\S+$/);
  // It is a proper token of three parts, but made for the other service, so it must not pass as a
  // login.
  expect(await backend.post(accountApi.read, {}, { authorization: `Bearer ${jwt}` })).toMatchObject({ reason: 'AUTH_INVALID_JWT' });
});
