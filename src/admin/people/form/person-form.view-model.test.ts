/*
 * Runs the view model against a small backend in memory and checks which changes a save sends, and
 * in what order. `setUp` answers requests by their url, keeps the records in one map and notes the
 * changes in `sent`. A test starts the form, subscribes to the view so that something is loaded,
 * waits until the form has its values, patches it and saves. Through `refused` it can let one step
 * fail and succeed on the next attempt.
 */
import { TestBed } from '@angular/core/testing';
import { OrgEventId, OrgProfileId, OrgVendorId } from '@core/ids/org-ids';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { orgContactApi } from '@repositories/contact/contact.api';
import { lectureApi } from '@repositories/lecture/lecture.api';
import { orgProfileApi } from '@repositories/org-profile/org-profile.api';
import { organizationApi } from '@repositories/organization/organization.api';
import { searchApi } from '@repositories/search/search.api';
import { vendorApi } from '@repositories/vendor/vendor.api';
import { personForm, speakerForm } from './person-form-kind';
import { PersonFormViewModel } from './person-form.view-model';

type Fields = Readonly<Record<string, unknown>>;

/** A backend with three sessions and two exhibitors, which refuses the updates of those in `refused`. */
function setUp(ida: Fields = {}) {
  // Looked up at each change, so a test can add or clear ids between two saves.
  const refused = new Set<string>();
  const sent: unknown[] = [];
  // Profiles, sessions and exhibitors share this map, so their ids must differ. Mo speaks and
  // moderates in the three sessions and works for both exhibitors, which shows whether others are
  // kept when somebody is added.
  const records = new Map<string, Fields>([
    ['ida', { profileId: 'ida', tickets: [], isPublished: false, note: '', ...ida }],
    ['mo', { profileId: 'mo', accountId: 'a1', tickets: [], isPublished: false, note: '' }],
    ...['opening', 'panel', 'closing'].map((id): [string, Fields] => [
      id,
      {
        eventId: id,
        orgId: 'expo',
        eventType: 'EventType.LECTURE',
        name: id,
        period: { start: 0, end: 1 },
        speakers: ['mo'],
        moderators: ['mo'],
      },
    ]),
    ...['quay', 'yard'].map((id): [string, Fields] => [id, { vendorId: id, name: id, nameSource: {}, quota: {}, staff: ['mo'] }]),
  ]);
  let mtime = 0;
  // Even a mere read raises `mtime`, so no two answers carry the same version of a record.
  const update = (id: string, fields: Fields = {}) => {
    const record = { ...records.get(id), ...fields, mtime: ++mtime };
    records.set(id, record);
    return record;
  };
  const readEach = (ids: unknown) => Object.fromEntries((ids as string[]).map((id) => [id, { success: true, model: update(id) }]));
  const answer = ({ url }: { readonly url: string }, request: object): object => {
    const { eventId, vendorId, profileId, ...rest } = request as Fields;
    // Without the ids, the organization and the author, what is left are the fields that the
    // request is about, and these go into `sent`.
    const fields = Object.fromEntries(Object.entries(rest).filter(([name]) => name !== 'orgId' && name !== 'editAuthor'));
    // A request that names no id, as for a creation, is taken to be about "ida". A new person
    // therefore gets that id.
    const id = `${eventId ?? vendorId ?? profileId ?? 'ida'}`;
    const isChange = /create|update|send/.test(url);
    // Noted before the refusal below, so `sent` also holds the attempts that failed. A refused
    // change leaves the record as it was.
    if (isChange) sent.push([url.split('/').at(-1), id, fields]);
    if (isChange && refused.has(id)) return { success: false, reason: 'FORBIDDEN' };
    switch (url) {
      case lectureApi.list.url:
        return { success: true, lectures: ['opening', 'panel', 'closing'].map((it) => update(it)), enrollments: [], more: false };
      case lectureApi.read.url:
        return { success: true, eventById: readEach(fields['eventIdList']) };
      case lectureApi.update.url:
        return { success: true, lecture: update(id, fields) };
      case vendorApi.readSource.url:
      case vendorApi.read.url:
        return { success: true, vendorById: readEach(fields['vendorIdList']) };
      case vendorApi.update.url:
        return { success: true, vendor: update(id, fields) };
      case searchApi.vendorQuery.url:
        return { success: true, vendors: [], more: false };
      case organizationApi.read.url:
        return { success: true, organizationById: { expo: { success: true, model: { orgId: 'expo', mtime: 1, nameSource: {} } } } };
      case orgContactApi.read.url:
        return { success: true, contactById: { a1: { success: true, model: { accountId: 'a1', email: 'mo@home.test' } } } };
      case orgProfileApi.readSource.url:
        return { success: true, profileById: readEach(fields['profileIdList']) };
      case orgProfileApi.create.url:
      case orgProfileApi.update.url:
      case orgProfileApi.sendForm.url:
        // The fields sent are not stored here: a profile stays as `setUp` made it. What the
        // backend is to say of a new person is passed as `ida`.
        return { success: true, profile: update(id) };
      default:
        return { success: false };
    }
  };
  TestBed.configureTestingModule({ providers: [provideStoreWith(answer as never), PersonFormViewModel] });
  const viewModel = TestBed.inject(PersonFormViewModel);
  return { viewModel, refused, sent };
}

const lecturesOf = (...ids: readonly string[]) => new Set(ids.map((id) => OrgEventId.make('expo', id)));

it('creates a person once, names what could not be assigned, and sends the e-mail once all is saved', async () => {
  const { viewModel, refused, sent } = setUp();
  const form = viewModel.start({ orgId: 'expo', kind: speakerForm });
  // The view does the loading and hands the records to the form. Without a subscriber the form
  // would never get a source.
  viewModel.view.subscribe();
  await vi.waitFor(() => expect(form.source).toBeDefined());
  const vendors = new Set([OrgVendorId.make('expo', 'quay')]);
  form.group.patchValue({ firstName: 'Ida', lastName: 'Boll', lectures: lecturesOf('opening', 'panel'), vendors });
  refused.add('opening');
  expect(await viewModel.save('INVITATION')).toContain('“opening”');
  const withIda = { speakers: ['mo', 'ida'], moderators: ['mo'] };
  // The first entry, the creation, is skipped. `splice(0)` also empties `sent`, so that the second
  // save is looked at alone. The flag goes out as an update because the answer to the creation did
  // not say that Ida is a speaker. The refused session does not stop the panel or the exhibitor,
  // but no e-mail follows.
  expect(sent.splice(0).slice(1)).toEqual([
    ['update', 'ida', { isSpeaker: true }],
    ['update', 'opening', withIda],
    ['update', 'panel', withIda],
    ['update', 'quay', { staff: ['mo', 'ida'] }],
  ]);
  // Something is saved, yet the form still has a change, the refused session.
  expect([viewModel.hasSaved, form.group.dirty]).toEqual([true, true]);

  refused.clear();
  expect(await viewModel.save('INVITATION')).toBeUndefined();
  // No second creation, and nothing that was already saved is repeated: only the missing session,
  // then the e-mail.
  expect(sent).toEqual([
    ['update', 'opening', withIda],
    ['send-form', 'ida', { customEmailId: 'INVITATION' }],
  ]);
});

// The backend enters Ida as a speaker, while the form for people says she is none. Without a
// session this is a difference and false is sent. With a session the flag is left alone, and only
// the session changes.
it.each([
  ['who has no session is no speaker', [], [['update', 'ida', { isSpeaker: false }]]],
  ['with a session stays a speaker', ['opening'], [['update', 'opening', { speakers: ['mo', 'ida'], moderators: ['mo'] }]]],
])('a new person %s, unless the organiser says so', async (_, lectures, changes) => {
  const { viewModel, sent } = setUp({ isPhony: true, isSpeaker: true });
  const form = viewModel.start({ orgId: 'expo', kind: personForm });
  viewModel.view.subscribe();
  await vi.waitFor(() => expect(form.source).toBeDefined());
  form.group.patchValue({ email: 'ida@home.test', firstName: 'Ida', lectures: lecturesOf(...lectures) });
  expect(await viewModel.save()).toBeUndefined();
  expect(sent.slice(1)).toEqual(changes);
});

it('changes only the session that was taken away', async () => {
  const { viewModel, sent } = setUp();
  const form = viewModel.start({ orgId: 'expo', orgProfileId: OrgProfileId.make('expo', 'mo'), kind: speakerForm });
  viewModel.view.subscribe();
  // The sessions must have arrived first, or the patch below would not take away one of three.
  await vi.waitFor(() => expect(form.values.lectures).toEqual(lecturesOf('opening', 'panel', 'closing')));
  form.group.patchValue({ lectures: lecturesOf('opening', 'closing') });
  expect(await viewModel.save()).toBeUndefined();
  // Mo leaves both lists of the panel, as speaker and as moderator. The profile and the two other
  // sessions get no request.
  expect(sent).toEqual([['update', 'panel', { speakers: [], moderators: [] }]]);
});

// Mo's profile has an account but no address, so the address can only come from the contact.
it('shows the address of the account to which the person belongs', async () => {
  const { viewModel } = setUp();
  const form = viewModel.start({ orgId: 'expo', orgProfileId: OrgProfileId.make('expo', 'mo'), kind: speakerForm });
  viewModel.view.subscribe();
  await vi.waitFor(() => expect(form.values.email).toBe('mo@home.test'));
});
