/*
 * Sends requests to the sample backend as different accounts and checks who may see, rate, change,
 * add or remove a person. Most tests get a token per account from backend.as, pass it to
 * backend.post and match the reply, where a refusal arrives as a reason and not as a thrown error;
 * the avatar test uses plain HTTP instead. The order inside a test matters, because later steps
 * rely on what earlier ones stored or removed. Between tests the data has to start afresh: one
 * test removes samPrf, and later ones read or remove it again.
 */
import { contactApi } from '../../../src/repositories/contact/contact.api';
import { signedUrlApi } from '../../../src/repositories/file/signed-url.api';
import { fullProfileApi } from '../../../src/repositories/full-profile/full-profile.api';
import { lectureApi } from '../../../src/repositories/lecture/lecture.api';
import { newSpeaker } from '../../../src/repositories/org-profile/new-speaker';
import { orgProfileApi, type OrgProfileJson, speakerFormInvitation } from '../../../src/repositories/org-profile/org-profile.api';
import { profileApi } from '../../../src/repositories/org-profile/profile.api';
import { expect, test } from '../../fixtures';

/**
 * Serves both as the orgId of requests and as the id of the event record that backend.control
 * changes.
 */
const orgId = 'expo';
type Token = { readonly authorization: string };

test('people see each other, and only organisers and the person what is edited', async ({ backend }) => {
  const nina = await backend.as('nina');
  const anna = await backend.as('anna');
  const ben = await backend.as('ben');
  const olga = await backend.as('olga');
  // Has to come before the reads: it makes person1Prf the unpublished profile that Anna is refused
  // and Olga still gets.
  await backend.control('change', { kind: 'person', id: 'expo-person1Prf', fields: { isPublished: false } });
  // Boils a reply for one profile down to a single value, so that a test can compare it directly:
  // the model if the profile was delivered, otherwise the reason given for that profile.
  const read = async (
    call: (typeof orgProfileApi)['read' | 'readSource'],
    who: Token,
    profileId: string,
  ): Promise<Partial<OrgProfileJson> | string> => {
    const reply = await backend.post(call, { orgId, profileIdList: [profileId] }, who);
    // The request as a whole can fail, and so can the single profile inside a successful reply. A
    // failed request or an id missing from profileById ends as 'no answer', so it cannot be
    // mistaken for a FORBIDDEN on the profile itself.
    const answer = reply.success && reply.profileById[profileId];
    return answer ? (answer.success ? answer.model : answer.reason) : 'no answer';
  };
  const page = (who: Token, profileId: string) => read(orgProfileApi.read, who, profileId);
  const source = (who: Token, profileId: string) => read(orgProfileApi.readSource, who, profileId);

  expect(await page(anna, 'benPrf')).toMatchObject({ firstName: 'Ben', jobTitle: expect.any(String), tickets: expect.any(Array) });
  // The line above has shown that Anna gets a model here and not a reason, so the missing email
  // says something about the model.
  expect(await page(anna, 'benPrf')).not.toHaveProperty('email');
  expect(await page(nina, 'benPrf')).toBe('FORBIDDEN');
  expect([await page(anna, 'person1Prf'), await source(anna, 'benPrf')]).toEqual(['FORBIDDEN', 'FORBIDDEN']);
  expect(await page(olga, 'person1Prf')).toMatchObject({ profileId: 'person1Prf' });
  // Even for his own profile Ben is refused the source, while Olga gets it together with the note.
  expect(await source(ben, 'benPrf')).toBe('FORBIDDEN');
  expect(await source(olga, 'benPrf')).toMatchObject({ note: '' });

  // These two calls name no event. Nina then gets NOT_FOUND, where the call with an orgId told her
  // FORBIDDEN.
  const outside = (who: Token) => backend.post(profileApi.read, { profileIdList: ['benPrf'] }, who);
  expect(await outside(anna)).toMatchObject({ profileById: { benPrf: { model: { firstName: 'Ben' } } } });
  expect(await outside(nina)).toMatchObject({ profileById: { benPrf: { reason: 'NOT_FOUND' } } });
  // The reply is keyed by what was asked for, here the account id 'ben', while the model inside
  // carries the profile id 'benPrf'.
  const ofAccount = (who: Token) => backend.post(profileApi.readByAccount, { accountIdList: ['ben'] }, who);
  expect(await ofAccount(anna)).toMatchObject({ profileById: { ben: { model: { profileId: 'benPrf' } } } });
  expect(await ofAccount(nina)).toMatchObject({ profileById: { ben: { reason: 'NOT_FOUND' } } });
  // Ben is given by his email address alone, with no account id and no name. The backend has to
  // find the account behind it for the last check to pass.
  const contacts = {
    add: [{ accountId: null, firstName: '', lastName: '', email: 'ben@sample.test', source: 'MIVORA' as const }],
    remove: [],
  };
  // Must stay between the two lookups by Nina: the same request gives NOT_FOUND before the contact
  // exists and Ben's profile after it.
  await backend.post(contactApi.manage, { contacts }, nina);
  expect(await ofAccount(nina)).toMatchObject({ profileById: { ben: { model: { profileId: 'benPrf', firstName: 'Ben' } } } });
});

test('participants rate speakers, whom only organisers change', async ({ backend }) => {
  const sam = await backend.as('sam');
  const anna = await backend.as('anna');
  const ben = await backend.as('ben');
  const olga = await backend.as('olga');
  const rate = (who: Token, profileId: string, score: number) => backend.post(orgProfileApi.rate, { orgId, profileId, score }, who);
  expect(await rate(anna, 'samPrf', 1)).toMatchObject({ profile: { rating: { own: { score: 1 }, pub: { score: 1, count: 1 } } } });
  // The public score is the mean of all ratings: (1 + 0.5) / 2 = 0.75 with a count of 2. It
  // depends on Anna's rating above having been stored first. The own score stays that of the
  // person who asks.
  expect(await rate(ben, 'samPrf', 0.5)).toMatchObject({ profile: { rating: { own: { score: 0.5 }, pub: { score: 0.75, count: 2 } } } });
  // Speakers cannot rate themselves, even though Sam can be rated by others.
  expect(await rate(sam, 'samPrf', 1)).toMatchObject({ reason: 'FORBIDDEN' });
  expect(await rate(anna, 'olgaPrf', 1)).toMatchObject({ reason: 'FORBIDDEN' });

  const change = { orgId, profileId: 'samPrf', isVip: true };
  // Sam is refused by both update calls although the profile is his own. Olga sends the very same
  // object afterwards and succeeds, so the refusal is due to who asks and not to the content.
  expect(await backend.post(orgProfileApi.adminUpdate, change, sam)).toMatchObject({ reason: 'FORBIDDEN' });
  expect(await backend.post(orgProfileApi.update, change, sam)).toMatchObject({ reason: 'FORBIDDEN' });
  expect(await backend.post(orgProfileApi.adminUpdate, change, olga)).toMatchObject({ profile: { isVip: true } });
  expect(await backend.post(orgProfileApi.adminRemove, change, anna)).toMatchObject({ reason: 'FORBIDDEN' });
});

test('a person has the same categories on their page, in lists and in the form', async ({ backend }) => {
  const olga = await backend.as('olga');
  const person = { orgId, profileId: 'samPrf' };
  expect(await backend.post(orgProfileApi.readSource, { orgId, profileIdList: ['samPrf'] }, olga)).toMatchObject({
    profileById: { samPrf: { model: { category: 'operator', categories: ['operator'] } } },
  });
  // With several categories the single category is the first of the list, so 'town' and 'supplier'
  // give 'town'.
  const several = { categories: ['town', 'supplier'] };
  expect(await backend.post(orgProfileApi.adminUpdate, { ...person, ...several }, olga)).toMatchObject({
    profile: { ...several, category: 'town' },
  });
  // Setting the single category replaces the whole list. This runs after the step with two
  // categories, so it also shows that 'supplier' does not linger.
  expect(await backend.post(orgProfileApi.update, { ...person, category: 'research' }, olga)).toMatchObject({
    profile: { category: 'research', categories: ['research'] },
  });
});

test('organisers add speakers one by one or from a table, and send them their form', async ({ backend }) => {
  const olga = await backend.as('olga');
  // The first name is Ida whatever the address. With Ben's address further down the reply still
  // says Ben, which shows that an existing profile is not overwritten by the form.
  const creation = (email: string) => newSpeaker(orgId, { firstName: 'Ida', email, bio: { DE_DE: 'Fährt Rad' } });
  const create = (email: string) => backend.post(orgProfileApi.create, creation(email), olga);
  // The cast lets a required field go without a value past the type check. A body of the wrong
  // shape is answered with BAD_REQUEST, whereas a complete one with an unusable address gets
  // INVALID_EMAIL.
  const incomplete = { ...creation('ida@sample.test'), customData: undefined as never };
  expect(await backend.post(orgProfileApi.create, incomplete, olga)).toMatchObject({ reason: 'BAD_REQUEST' });
  expect(await create('nowhere')).toMatchObject({ reason: 'INVALID_EMAIL' });
  const created = await create('ida@sample.test');
  expect(created).toMatchObject({ profile: { isPhony: true, isSpeaker: true, bioSource: { DE_DE: 'Fährt Rad' } } });
  const profileId = created.success ? created.profile.profileId : '';
  const form = { orgId, profileId, customEmailId: speakerFormInvitation };
  expect(await backend.post(orgProfileApi.sendForm, form, olga)).toMatchObject({ profile: { speakerFormStatus: 'INVITED' } });
  // The refused attempt by Anna comes first, while the profile still exists. The second removal by
  // Olga gives NOT_FOUND and so proves that the first one took effect.
  const remove = (who: Token) => backend.post(orgProfileApi.remove, { orgId, profileId }, who);
  expect(await remove(await backend.as('anna'))).toMatchObject({ reason: 'ORG_ADMIN_REQUIRED' });
  expect(await remove(olga)).toMatchObject({ success: true });
  expect(await remove(olga)).toMatchObject({ reason: 'NOT_FOUND' });
  // Who takes part already speaks with the profile that they have.
  expect(await create('ben@sample.test')).toMatchObject({
    profile: { profileId: 'benPrf', firstName: 'Ben', isPhony: false, isSpeaker: true },
  });

  // The table travels as a base64 data URL inside the JSON body, not as a file upload.
  const upload = (table: string) =>
    backend.post(orgProfileApi.addCsv, { orgId, data: `data:text/csv;base64,${Buffer.from(table).toString('base64')}` }, olga);
  // An unknown heading rejects the table, and the message names that heading. In the next table
  // the headings are fine but 'ida' is no email address, which gives INVALID_VALUE instead.
  expect(await upload('name\nIda')).toMatchObject({ reason: 'INVALID_CSV', message: expect.stringContaining(': name.') });
  expect(await upload('First name,E-mail\nIda,ida\n')).toMatchObject({ reason: 'INVALID_VALUE' });
  // The quoted job title contains a comma and a line break, and neither may split the cell or the
  // row. The last row has no first name and the table has no email column, so both can be left
  // out.
  await upload('First name,Last name,Job title\nIda,Boll,"Pilot,\nretired"\n,Jo,');
  // The limit is meant to fit all speakers on one page, because the check below takes the last two
  // of the list. It expects uploaded people at the end, in the order of the table.
  const list = (who: Token) => backend.post(orgProfileApi.listSpeakers, { orgId, limit: 100, cursor: null }, who);
  const speakers = await list(olga);
  expect(speakers.success && speakers.profiles.slice(-2)).toMatchObject([
    { firstName: 'Ida', jobTitle: 'Pilot,\nretired', rating: { pub: null } },
    { lastName: 'Jo' },
  ]);
  expect(await list(await backend.as('anna'))).toMatchObject({ reason: 'FORBIDDEN' });
});

test('a session goes on without a speaker who was deleted', async ({ backend }) => {
  const olga = await backend.as('olga');
  await backend.post(orgProfileApi.remove, { orgId, profileId: 'samPrf' }, olga);
  // Asks for the source as well, so that a leftover reference would show up there too.
  const read = await backend.post(lectureApi.read, { eventIdList: ['session0'], source: true }, olga);
  expect(read).toMatchObject({ success: true });
  // Searching the whole reply as text finds the id at any depth. The quotes restrict the match to
  // the exact id. A failed reply would not contain it either, which is why success is checked
  // first.
  expect(JSON.stringify(read)).not.toContain('"samPrf"');
});

test('a full profile is for people who share an event, with its recordings and documents', async ({ backend }) => {
  const [anna, nina] = [await backend.as('anna'), await backend.as('nina')];
  const read = (who: Token, profileId: string) => backend.post(fullProfileApi.read, { profileId }, who);
  // Gives true or the reason, so that three outcomes can be compared in one list.
  const file = async (who: Token, profileId: string) => {
    const reply = await backend.post(signedUrlApi.profileFile, { profileId, fileId: 'amarasGreeting' }, who);
    return reply.success || reply.reason;
  };
  // An empty object matches any entry, but the length of an array must agree: Amara has exactly
  // two recordings, one document and two events.
  expect(await read(anna, 'person0Prf')).toMatchObject({
    firstName: 'Amara',
    companyName: 'Kerbside Studio',
    isReachableChat: true,
    gallery: { items: [{ fileId: 'amarasGreeting', title: 'Hello from Amara' }, {}] },
    portfolio: { items: [{ preview: { name: 'Forty deliveries before lunch.pdf' } }] },
    profiles: [{ organization: { orgId, name: 'Sample Expo' }, textHtml: expect.stringContaining('<li>') }, {}],
  });
  // A profile that Nina may not see and one that does not exist give the same reason, so the reply
  // does not tell them apart.
  expect([await read(nina, 'person0Prf'), await read(anna, 'nobody')]).toMatchObject([{ reason: 'NOT_FOUND' }, { reason: 'NOT_FOUND' }]);
  // The file has to belong to the profile that is named. Anna can open Amara's greeting through
  // person0Prf, but the same file id with samPrf is not found.
  expect([await file(anna, 'person0Prf'), await file(anna, 'samPrf'), await file(nina, 'person0Prf')]).toEqual([
    true,
    'NOT_FOUND',
    'NOT_FOUND',
  ]);

  // An address book shows no more of somebody than the name and the picture.
  const contacts = {
    add: [{ accountId: null, firstName: '', lastName: '', email: 'sam@sample.test', source: 'MIVORA' as const }],
    remove: [],
  };
  await backend.post(contactApi.manage, { contacts }, nina);
  const sam = await read(nina, 'samPrf');
  expect(sam).toMatchObject({ firstName: 'Sam', profiles: [] });
  // Checks that the keys are absent altogether, since an empty value would still count as present.
  expect(['jobTitle', 'website', 'gallery'].filter((it) => it in sam)).toEqual([]);
  expect(await read(nina, 'ninaPrf')).toMatchObject({ firstName: 'Nina', profiles: [] });
});

test('newcomers without a picture do not get the face of somebody else', async ({ request }) => {
  const face = async (accountId: string) => (await request.get(`/api/v1/avatar/${accountId}`)).text();
  const [nina, newcomer, ben] = await Promise.all(['nina', '7d9f0c1e', 'ben'].map(face));
  // Two identical error pages would also be equal, so this first makes sure that a drawing came
  // back.
  expect(nina).toContain('<svg');
  expect([nina === newcomer, nina === ben]).toEqual([true, false]);
});

test('whom an organiser takes out of the event no longer organises it, but one organiser stays', async ({ backend }) => {
  const [anna, olga] = [await backend.as('anna'), await backend.as('olga')];
  // Makes Anna an organiser next to Olga, so that there is one who can be taken out.
  await backend.control('change', { kind: 'event', id: orgId, fields: { admins: ['anna', 'olga'] } });
  const remove = (profileId: string, who: Token) => backend.post(orgProfileApi.adminRemove, { orgId, profileId }, who);
  expect(await remove('annaPrf', olga)).toMatchObject({ success: true });
  // Anna's token dates from before her removal and is refused all the same, so her rights are
  // looked up at the time of the request.
  expect(await remove('samPrf', anna)).toMatchObject({ reason: 'FORBIDDEN' });
  // With Anna gone, Olga is the only organiser left and cannot be removed, not even by herself.
  // The next line shows that she keeps her rights after the refusal.
  expect(await remove('olgaPrf', olga)).toMatchObject({ reason: 'FORBIDDEN' });
  expect(await remove('samPrf', olga)).toMatchObject({ success: true });
});
