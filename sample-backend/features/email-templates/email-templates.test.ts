/*
 * Tests previews, stored templates and sending by posting requests to the sample backend as
 * different people. "olga" organises the event, "agnes" administers the agency and may also
 * preview for the event, and "anna" may do neither. The tests share a small section layout and the
 * fields of a preview request, which each test completes or overrides. In the test of sending, the
 * steps build on each other: later ones compare the outbox with the mails of the first.
 */
import type { EmailSectionJson } from '../../../src/repositories/email-template/email-section';
import {
  agencyEmailTemplateApi,
  emailSectionPrefix,
  orgEmailApi,
  orgEmailTemplateApi,
} from '../../../src/repositories/email-template/email-template.api';
import { clock, expect, test } from '../../fixtures';
import type { Mail } from '../../server/backend';
import { makeEmailTemplates } from './email-templates.data';

/**
 * Single braces hold variables such as the address of a logo; double braces mark where the texts
 * of the section go.
 */
const layout = `<mj-section><mj-column>
  <mj-image src="{event_logo}" /><mj-text>{{title}}</mj-text><mj-text>{{body}}</mj-text><mj-button href="{event_url}">{{button}}</mj-button>
</mj-column></mj-section>`;

/**
 * The given texts are spread last and replace the empty ones, so a test names only those that it
 * is about.
 */
function section(sectionId: string, texts: Partial<Record<'title' | 'body' | 'button', Record<string, string>>> = {}): EmailSectionJson {
  return { sectionType: 'PlainTextEmailSection', sectionId, mjml: layout, title: {}, body: {}, button: {}, ...texts };
}

/**
 * What preview and sendSample both need. Subject and sender use known variables, so that faults
 * come only from what a test adds.
 */
const email = {
  ...({ targetGroup: 'ORG', orgId: 'expo', locale: 'EN_US', fallbackLocale: 'EN_US', seed: 1 } as const),
  ...{ subjectLine: { EN_US: 'Hello {first_name}' }, fromDisplayName: { EN_US: 'The team of {event_name}' } },
};

test('a preview fills in variables, escapes texts, and names each fault under its field', async ({ backend }) => {
  const olga = await backend.as('olga');
  // Each section has a different kind of fault: an unknown variable in a language that is not
  // being shown, tags that stay open, a brace that stays open, and elements that give an MJML
  // error.
  const sections: EmailSectionJson[] = [
    section('a', { title: { EN_US: '<b>Tom & {name}</b>', DE_DE: 'Für {wrong}' }, body: { EN_US: '*Come* to {event_name}, {{title}}' } }),
    { sectionType: 'MjmlEmailSection', sectionId: 'b', mjml: '<mj-section><mj-column><mj-text>{nobody} is <i>open' },
    section('c', { title: { EN_US: 'The {last' } }),
    { sectionType: 'MjmlEmailSection', sectionId: 'd', mjml: '<mj-foo /><mj-include path="/etc/hostname" /><mj-head />' },
  ];
  const reply = await backend.post(orgEmailApi.preview, { ...email, sections }, olga);
  if (!reply.success) throw new Error(reply.reason);
  expect(reply.subjectLine).toEqual({ value: 'Hello Olga', errors: [] });
  // The tags of the author come out as text, while the variable between them is still filled.
  expect(reply.html).toContain('&lt;b&gt;Tom &amp; Olga Sternfeld&lt;/b&gt;');
  // Asterisks do become bold type. The double braces stay as written, because a text is not put
  // into another text.
  expect(reply.html).toContain('<b>Come</b> to Sample Expo, {{title}}');
  // A section whose tags stay open takes nothing of the next one.
  for (const id of 'abcd') expect(reply.html).toContain(`<section id="${emailSectionPrefix}${id}"`);
  // An open brace is reported, yet the text around it is still shown.
  expect(reply.html).toContain('The {last');

  const faults = Object.fromEntries(reply.errors.map((it) => [it.sectionId, it]));
  const unknown = (variable: string) => ({ errorType: 'UNKNOWN_VARIABLE', variable });
  // The preview is in English, but the fault is in the German title: texts are examined in all
  // their languages, and the fault says in which one it was found.
  expect(faults['a']).toMatchObject({ title: [{ ...unknown('wrong'), locale: 'DE_DE' }], interpolation: [], mjml: [] });
  expect(faults['b']).toMatchObject({ interpolation: [unknown('nobody')] });
  expect(faults['c']).toMatchObject({ title: [{ errorType: 'UNBALANCED_BRACE', locale: 'EN_US' }] });
  // Three elements, one entry: the test pins the number of errors, not their words.
  expect(faults['d']?.mjml).toHaveLength(1);
});

test('templates are for organisers and for the administrators of their agency, and the sample ones have no faults', async ({ backend }) => {
  // Signed in once and used for all that follows, since the test compares the rights of the three.
  const [olga, agnes, anna] = [await backend.as('olga'), await backend.as('agnes'), await backend.as('anna')];
  const forbidden = { reason: 'FORBIDDEN' };
  const [ofEvent, ofAgency] = [{ orgId: 'expo' }, { agencyId: 'townway' }];
  const page = { cursor: null, limit: 100 };
  expect(await backend.post(orgEmailTemplateApi.list, { ...ofEvent, ...page }, anna)).toMatchObject(forbidden);
  expect(await backend.post(agencyEmailTemplateApi.list, { ...ofAgency, ...page }, olga)).toMatchObject(forbidden);
  expect(await backend.post(orgEmailApi.preview, { ...email, sections: [] }, anna)).toMatchObject(forbidden);
  // Without an event the preview is for an agency, so the organiser of the event is refused here.
  expect(await backend.post(orgEmailApi.preview, { ...email, orgId: null, sections: [] }, olga)).toMatchObject(forbidden);
  expect(await backend.post(orgEmailApi.sendSample, { ...email, sections: [] }, anna)).toMatchObject(forbidden);
  expect(await backend.post(orgEmailApi.send, { ...ofEvent, customEmailId: 'arrival' }, anna)).toMatchObject(forbidden);

  // People only matter for who has already got a template, which a preview does not use, so an
  // empty list will do.
  for (const template of makeEmailTemplates([], clock.now())) {
    const { id, ownerId, targetGroup, subjectLineSource: subjectLine, fromDisplayNameSource: fromDisplayName, sections } = template;
    // Templates of the agency are previewed without an event. A new row in the sample data is
    // covered by this loop without further work.
    const orgId = ownerId === 'expo' ? ownerId : null;
    const reply = await backend.post(orgEmailApi.preview, { ...email, orgId, targetGroup, subjectLine, fromDisplayName, sections }, agnes);
    expect(reply, id).toMatchObject({ success: true, errors: [], subjectLine: { errors: [] }, fromDisplayName: { errors: [] } });
  }

  const { subjectLine, fromDisplayName } = email;
  const content = { name: 'Parking', targetGroup: 'ORG', emailSendPolicy: 'ONE_TIME', subjectLine, fromDisplayName } as const;
  const created = await backend.post(agencyEmailTemplateApi.create, { ...ofAgency, ...content, sections: [section('a')] }, agnes);
  if (!created.success) throw new Error(created.reason);
  const { emailId } = created.customEmail;
  // The subject comes back as one string in the caller's language, with its variable unfilled:
  // showing a template does not render it.
  expect(created.customEmail).toMatchObject({ name: 'Parking', subjectLine: 'Hello {first_name}', isError: false, sentAt: null });
  // Only the subject is sent. The name and the sections must survive, and the template must be
  // stored although it now has an error.
  const wrong = { subjectLine: { EN_US: 'Hello {wrong}' } };
  expect(await backend.post(agencyEmailTemplateApi.update, { ...ofAgency, emailId, ...wrong }, agnes)).toMatchObject({
    customEmail: { name: 'Parking', subjectLineSource: wrong.subjectLine, sections: [section('a')], isError: true },
  });
  const read = () => backend.post(agencyEmailTemplateApi.read, { ...ofAgency, emailIdList: [emailId, 'arrival'], source: false }, agnes);
  // That of an event is not one of the agency.
  expect(await read()).toMatchObject({ customEmailById: { [emailId]: { success: true }, arrival: { reason: 'NOT_FOUND' } } });
  await backend.post(agencyEmailTemplateApi.remove, { ...ofAgency, emailId }, agnes);
  // The same read as before, so the difference can only come from the removal.
  expect(await read()).toMatchObject({ customEmailById: { [emailId]: { reason: 'NOT_FOUND' } } });
});

test('an e-mail reaches each person of its group once, in their language', async ({ backend, request }) => {
  const olga = await backend.as('olga');
  const outbox = async (): Promise<readonly Mail[]> => (await request.get('/sample/outbox')).json();
  const send = (customEmailId: string) => backend.post(orgEmailApi.send, { orgId: 'expo', customEmailId }, olga);

  // She has chosen it herself; the organisers' record of her still says English.
  await backend.control('change', { kind: 'account', id: 'anna', fields: { locale: 'DE_DE' } });
  expect(await send('arrival')).toMatchObject({ success: true });
  const mails = await outbox();
  // A set drops repeated addresses, so equal sizes mean that nobody got two mails.
  expect(new Set(mails.map(({ to }) => to)).size).toBe(mails.length);
  // Positions are kept rather than mails, because the address of a mail's page in the outbox
  // contains its position.
  const [toAnna, toBen] = ['anna', 'ben'].map((name) => mails.findIndex(({ to }) => to === `${name}@sample.test`));
  expect(mails[toAnna!]).toMatchObject({ from: 'Das Team der Sample Expo', subject: 'Anna, so kommen Sie zur Sample Expo' });
  expect(mails[toBen!]).toMatchObject({ subject: 'Ben, so kommen Sie zur Sample Expo' });
  const page = await request.get(`/sample/outbox/${toBen}`);
  // The picture of the recipient has to come before the first heading. The s flag lets the dot run
  // across line breaks.
  expect(await page.text()).toMatch(/ben\/portrait.svg.*Um neun geht es los/s);
  // With this policy the page of a mail may load nothing that it does not expressly list.
  expect(page.headers()['content-security-policy']).toContain("default-src 'none'");
  // Everyone in the group is in sentTo by now, so a second sending adds no mail.
  await send('arrival');
  expect(await outbox()).toHaveLength(mails.length);

  // All speakers have got theirs, until there is a new one.
  await send('stage');
  expect(await outbox()).toHaveLength(mails.length);
  // Makes one more speaker, whose address is not yet in sentTo.
  await backend.control('change', { kind: 'person', id: 'expo-annaPrf', fields: { isSpeaker: true } });
  await send('stage');
  // Looks only at mails added since the first sending. The arrays must have the same length, so
  // this also proves that no earlier speaker was written to again.
  expect((await outbox()).slice(mails.length)).toMatchObject([{ to: 'anna@sample.test' }]);

  // Saving renders the template again and sets isError, on which the next sending is refused.
  await backend.post(orgEmailTemplateApi.update, { orgId: 'expo', emailId: 'stage', subjectLine: { EN_US: 'Hello {wrong}' } }, olga);
  expect(await send('stage')).toMatchObject({ reason: 'BAD_REQUEST', message: expect.stringContaining('errors') });
});

test('programs that show no HTML get only the texts that the layout has', async ({ backend }) => {
  // The section has texts for a second column and a second button, while its layout says that it
  // has neither.
  const texts = { title: { EN_US: 'Parking' }, secondaryBody: { EN_US: 'Second column' }, secondaryButton: { EN_US: 'Second button' } };
  const extra = { template: 'DEFAULT', secondaryButtonVar: 'event_url', hasSecondaryBody: false, hasSecondaryButton: false } as const;
  await backend.post(orgEmailApi.sendSample, { ...email, sections: [{ ...section('a'), ...texts, extra }] }, await backend.as('olga'));
  // The string has to match exactly: neither the unused texts nor blank lines for the empty body
  // and button may appear.
  expect(await backend.newestMail()).toMatchObject({ text: 'Parking' });
});
