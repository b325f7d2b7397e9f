import { TestBed } from '@angular/core/testing';
import { TranslatedText } from '@core/locale/translated-text.api';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { TimedPeriod } from '@core/time/period.api';
import { lectureApi } from '@repositories/lecture/lecture.api';
import { organizationApi } from '@repositories/organization/organization.api';
import { LectureFormViewModel } from './lecture-form.view-model';

it('completes the same session when its second half has failed', async () => {
  const sent: string[] = [];
  let isDown = true;
  const org = { orgId: 'expo', mtime: 1, nameSource: {} };
  const answer = ({ url }: { readonly url: string }, request: object) => {
    if (url === organizationApi.read.url) return { success: true, organizationById: { expo: { success: true, model: org } } };
    if (url !== lectureApi.create.url && url !== lectureApi.update.url) return { success: false };
    sent.push(url);
    const { name: nameSource = { EN_US: 'Kerbs' }, period = {} } = request as { readonly name?: object; readonly period?: object };
    if (url === lectureApi.update.url && isDown) return { success: false };
    return { success: true, lecture: { eventId: 'a', orgId: 'expo', mtime: 1, eventType: 'GENERIC', period, nameSource } };
  };
  TestBed.configureTestingModule({ providers: [provideStoreWith(answer as never), LectureFormViewModel] });
  const viewModel = TestBed.inject(LectureFormViewModel);
  viewModel.params.set({ orgId: 'expo' });
  viewModel.view.subscribe();
  await vi.waitFor(() => expect(viewModel.form.source).toBeDefined());
  const period = TimedPeriod.fromDates(new Date(0), new Date(60_000));
  viewModel.form.group.patchValue({ name: TranslatedText.fromJson({ EN_US: 'Kerbs' }), period });

  expect(await viewModel.save()).toContain('The session exists now');
  isDown = false;
  expect(await viewModel.save()).toBeUndefined();
  expect(sent).toEqual([lectureApi.create, lectureApi.update, lectureApi.update].map(({ url }) => url));
});
