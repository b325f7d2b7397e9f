/*
 * Runs the view model of the session form against a store whose backend is a plain function, and
 * compares the requests that saving sends. Of the reads, the one of the event succeeds; creations
 * and updates are recorded and answered in turn from a list. The order of that list matters,
 * because a new session is first created and then completed by updates.
 */
import { TestBed } from '@angular/core/testing';
import { TranslatedText } from '@core/locale/translated-text.api';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { TimedPeriod } from '@core/time/period.api';
import type { FormatModel } from '@repositories/format/format.service';
import { lectureApi } from '@repositories/lecture/lecture.api';
import { Course } from '@repositories/organization/course';
import { organizationApi } from '@repositories/organization/organization.api';
import { LectureFormViewModel } from './lecture-form.view-model';

const nameSource = { EN_US: 'Kerbs' };
const period = { start: 0, end: 60_000 };
const stored = { success: true, lecture: { eventId: 'a', orgId: 'expo', mtime: 1, eventType: 'GENERIC', period, nameSource, capacity: 9 } };
/**
 * Nothing here types isMeetBlocker, so its presence shows that a creation sends more than the
 * three fields that fillIn() sets.
 */
const creation = expect.objectContaining({ name: nameSource, period, capacity: 9, isMeetBlocker: true });

/** A new session, and what is sent of it. The backend gives these answers in turn. */
async function fillIn(answers: readonly object[], event = {}) {
  const sent: object[] = [];
  const answer = ({ url }: { readonly url: string }, request: object) => {
    if (url === organizationApi.read.url)
      return { success: true, organizationById: { expo: { success: true, model: { orgId: 'expo', mtime: 1, nameSource: {}, ...event } } } };
    if (url !== lectureApi.create.url && url !== lectureApi.update.url) return { success: false };
    // push() returns the new length, so the first request gets answers[0], the second answers[1].
    return answers[sent.push(request) - 1]!;
  };
  TestBed.configureTestingModule({ providers: [provideStoreWith(answer as never), LectureFormViewModel] });
  const viewModel = TestBed.inject(LectureFormViewModel);
  viewModel.params.set({ orgId: 'expo' });
  // The form gets its source as a side effect of the view, so without a subscriber the wait below
  // would time out.
  viewModel.view.subscribe();
  await vi.waitFor(() => expect(viewModel.form.source).toBeDefined());
  const time = TimedPeriod.fromDates(new Date(period.start), new Date(period.end));
  viewModel.form.group.patchValue({ name: TranslatedText.fromJson(nameSource), period: time, capacity: 9 });
  return { sent, viewModel };
}

it('creates a session as a whole, and publishes the same one when that has failed', async () => {
  const { sent, viewModel } = await fillIn([stored, { success: false }, stored]);
  viewModel.form.group.patchValue({ isPublished: true });
  expect(await viewModel.save()).toContain('The session exists now');
  expect(await viewModel.save()).toBeUndefined();
  // The creation leaves isPublished out, so publishing is an update of its own. When it fails, the
  // second save repeats this update and creates nothing.
  const publication = { orgId: 'expo', eventId: 'a', isPublished: true };
  expect(sent).toEqual([creation, publication, publication]);
});

it('keeps what is typed after a creation whose answer was lost', async () => {
  const { sent, viewModel } = await fillIn([{ success: false, isUncertain: true }, stored, stored]);
  expect(await viewModel.save()).toBeDefined();
  viewModel.form.group.patchValue({ capacity: 12 });
  expect(await viewModel.save()).toBeUndefined();
  // The second save repeats the first request unchanged, still with capacity 9, and the 12 follows
  // in an update.
  expect(sent).toEqual([creation, sent[0], { orgId: 'expo', eventId: 'a', capacity: 12 }]);
});

it.each([
  ['HYBRID', 'ON_PREMISE'],
  ['ONLINE', 'ONLINE'],
])('lets people take part in a new session as its format says, where the event leaves the choice: %s', async (ofEvent, course) => {
  // HYBRID lets the format's ON_PREMISE through, while ONLINE overrules it.
  const { sent, viewModel } = await fillIn([stored], { course: ofEvent });
  viewModel.takeDefaults({ lectureCreateConfig: { course: Course.ON_PREMISE, tags: [] } } as unknown as FormatModel);
  await viewModel.save();
  expect(sent).toEqual([expect.objectContaining({ course })]);
});
