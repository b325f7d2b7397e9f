/*
 * Tests what an agency can do with its events: list, create, change and delete them, take over
 * what organisers have submitted, and mail them the link for it. Each test posts calls as named
 * sample accounts and compares the replies, in part through other APIs, to see what other people
 * get of the same event. The steps within a test build on one another, so their order matters. The
 * expectations also lean on the sample data, such as the submission that waits at the summit.
 */
import { agencyEventApi, type AgencyEventCreation } from '../../../src/repositories/agency-event/agency-event.api';
import { contactApi } from '../../../src/repositories/contact/contact.api';
import { filofaxApi } from '../../../src/repositories/filofax/filofax.api';
import { organizationApi } from '../../../src/repositories/organization/organization.api';
import { expect, type SampleBackend, test } from '../../fixtures';

const agencyId = 'townway';
const summit = { agencyId, orgId: 'summit' };
/**
 * What the tests look for later are the name, the note and the times 5 and 9. Olga is the admin
 * through whom they see the event as an organiser does.
 */
const fresh: AgencyEventCreation = {
  ...{ name: { EN_US: 'Night Market' }, description: {}, text: {}, textIsMarkdown: true, occurs: [{ start: 5, end: 9 }], openingHours: {} },
  ...{ location: {}, building: {}, url: {}, ticket: {}, video: {}, gallery: [], admins: ['olga'], agencyTags: ['fair'], isPublic: false },
  ...{ note: 'Ask for a permit', priority: 0, banner: null, teaser: null },
};

/**
 * Goes through the organisation API instead of the agency's, so it shows what `who` is given
 * there.
 */
const readEvent = async (backend: SampleBackend, who: string, orgId: string, source = false) =>
  backend.post(organizationApi.read, { orgIdList: [orgId], source, locale: 'EN_US' }, await backend.as(who));

test('only administrators of the agency see its events in this way', async ({ backend }) => {
  const [agnes, olga] = [await backend.as('agnes'), await backend.as('olga')];
  // With a limit of 2, `more: true` means that the agency has at least a third event. The summit
  // needs approval because its sample details hold a submission.
  expect(await backend.post(agencyEventApi.list, { agencyId, cursor: null, limit: 2 }, agnes)).toMatchObject({
    orgForms: [
      { orgId: 'expo', needsApproval: false },
      { orgId: 'summit', needsApproval: true, name: 'Harbour Summit' },
    ],
    more: true,
  });
  // The four requests are under way as soon as the array is built, and the loop only awaits their
  // replies. Their order does not matter, as each one has to be refused.
  for (const call of [
    backend.post(agencyEventApi.list, { agencyId, cursor: null, limit: 2 }, olga),
    backend.post(agencyEventApi.create, { agencyId, ...fresh }, olga),
    backend.post(agencyEventApi.update, { ...summit, isPublic: false }, olga),
    backend.post(agencyEventApi.remove, summit, olga),
  ])
    expect(await call).toMatchObject({ success: false, reason: 'FORBIDDEN' });
  // The forum belongs to another agency.
  expect(await backend.post(agencyEventApi.remove, { agencyId, orgId: 'forum' }, agnes)).toMatchObject({ reason: 'NOT_FOUND' });
});

test('a new event is for its organisers, then for everybody, and gone once it is deleted', async ({ backend }) => {
  const agnes = await backend.as('agnes');
  const created = await backend.post(agencyEventApi.create, { agencyId, ...fresh }, agnes);
  // Narrows the type to a successful reply, and lets a refusal fail the test with its reason.
  if (!created.success) throw new Error(created.reason);
  const { orgId } = created.orgForm;
  // The one entry of `occurs`, from 5 to 9, comes back as `occursBegin` and `occursEnd`. Nobody
  // has submitted anything yet, so `formMtime` is null.
  expect(created.orgForm).toMatchObject({ name: 'Night Market', note: 'Ask for a permit', occursBegin: 5, occursEnd: 9, formMtime: null });

  // Gives false if the whole call fails. Otherwise it gives the entry of this event, which can
  // itself be a refusal with a reason.
  const modelOf = async (who: string, source?: boolean) => {
    const reply = await readEvent(backend, who, orgId, source);
    return reply.success && reply.organizationById[orgId];
  };
  expect(await modelOf('anna')).toMatchObject({ reason: 'FORBIDDEN' });
  // Searching the reply as text finds the agency's note under whatever key it might appear. Not
  // even an admin who asks for the source may get it.
  expect(JSON.stringify(await modelOf('olga', true))).not.toContain('permit');
  expect(await backend.post(filofaxApi.read, {}, await backend.as('olga'))).toMatchObject({
    organizations: expect.arrayContaining([orgId]),
  });

  await backend.post(agencyEventApi.update, { agencyId, orgId, isPublic: true }, agnes);
  // Anna was refused before this update, so it is `isPublic` that lets her in. The request never
  // named `menuConfig`: its value is the one in `newEvent`.
  expect(await modelOf('anna')).toMatchObject({
    model: { name: 'Night Market', locales: ['EN_US', 'DE_DE'], menuConfig: { editAccount: true } },
  });
  expect(await backend.post(agencyEventApi.remove, { agencyId, orgId }, agnes)).toMatchObject({ success: true });
  // Olga could read the event before, so NOT_FOUND shows that it is gone and not just closed to
  // her.
  expect(await modelOf('olga')).toMatchObject({ reason: 'NOT_FOUND' });
});

test('what was submitted becomes official only as far as the agency takes it over', async ({ backend }) => {
  const agnes = await backend.as('agnes');
  const update = async (changes: object) => {
    const reply = await backend.post(agencyEventApi.update, { ...summit, ...changes }, agnes);
    if (!reply.success) throw new Error(reply.reason);
    return reply.orgForm;
  };
  // A change that has nothing to do with the submission leaves it pending: the gallery still has
  // its one picture, and the submitted banner is not yet the official one.
  const saved = await update({ location: { EN_US: 'Quay 3' } });
  expect(saved).toMatchObject({ needsApproval: true, editor: 'olga', gallery: { items: [{ analyticsId: 'harbour' }] } });
  expect(saved.banner).toBeFalsy();

  // Submitted pictures are taken over by sending them back as kept images, with their url and no
  // file id. They have to come from `saved`, the state before the form is discarded.
  const gallery = saved.formGallery!.items.map(({ url }) => ({ action: 'KEEP_IMAGE', url, fileId: null }));
  const approved = await update({ url: saved.formUrl, gallery, moveBanner: true, discardForm: true });
  expect(approved).toMatchObject({
    ...{ needsApproval: false, formMtime: null, banner: saved.formBanner, urlSource: saved.formUrl },
    gallery: { items: [{ analyticsId: 'harbour' }, { analyticsId: 'depot' }, { analyticsId: 'market' }] },
    descriptionSource: saved.descriptionSource,
  });
  // The submitted text was not among the changes, so it is dropped with the form, just as the
  // official description stays what it was.
  expect(approved).not.toHaveProperty('formText');
});

test('only organisers of the event get the link by which they can submit changes', async ({ backend }) => {
  const [agnes, event] = [await backend.as('agnes'), { agencyId, orgId: 'expo' }];
  // Anna is no organiser of the expo, and one such recipient makes the whole call fail, although
  // olga is on the list too.
  expect(await backend.post(agencyEventApi.sendForm, { ...event, recipients: ['olga', 'anna'] }, agnes)).toMatchObject({ success: false });
  expect(await backend.post(agencyEventApi.sendForm, { ...event, recipients: ['olga'] }, agnes)).toMatchObject({ success: true });
  expect(await backend.newestMail()).toMatchObject({ to: 'olga@sample.test', subject: 'Is everything right about Sample Expo?' });
  // The expo has no such flag in its sample details, so it must come from the mail just sent.
  expect(await backend.post(agencyEventApi.read, { agencyId, orgIdList: ['expo'] }, agnes)).toMatchObject({
    orgFormById: { expo: { model: { isFormInvitationSent: true } } },
  });

  const newcomer = { accountId: null, email: 'lina@sample.test', firstName: '', lastName: '', source: 'MIVORA' } as const;
  const added = await backend.post(contactApi.manage, { contacts: { add: [newcomer], remove: [] } }, agnes);
  const recipients = added.success ? added.add : [];
  // Has to happen before the link is sent: lina becomes an organiser only by this update, and the
  // link is refused to others.
  await backend.post(agencyEventApi.update, { ...event, admins: ['agnes', 'olga', ...recipients] }, agnes);
  await backend.post(agencyEventApi.sendForm, { ...event, recipients }, agnes);
  expect(await backend.newestMail()).toMatchObject({ to: 'lina@sample.test' });
});
