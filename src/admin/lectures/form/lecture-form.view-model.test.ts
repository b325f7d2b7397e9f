import { TestBed } from '@angular/core/testing';
import { TranslatedText } from '@core/locale/translated-text.api';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { TimedPeriod } from '@core/time/period.api';
import { refusalText } from '@core/view-model/user-action';
import { lectureApi } from '@repositories/lecture/lecture.api';
import { Course } from '@repositories/organization/course';
import { lastValueFrom } from 'rxjs';
import { newValue } from './lecture-form-model';
import { LectureFormViewModel } from './lecture-form.view-model';

it('completes the same session when its second half has failed', async () => {
  const sent: string[] = [];
  let isDown = true;
  const answer = ({ url }: { readonly url: string }, request: object) => {
    sent.push(url);
    const { name: nameSource, period } = request as { readonly name?: object; readonly period?: object };
    if (url === lectureApi.update.url && isDown) return { success: false };
    return { success: true, lecture: { eventId: 'a', orgId: 'expo', mtime: 1, eventType: 'GENERIC', period: period ?? {}, nameSource } };
  };
  TestBed.configureTestingModule({ providers: [provideStoreWith(answer as never), LectureFormViewModel] });
  const viewModel = TestBed.inject(LectureFormViewModel);
  viewModel.params.set({ orgId: 'expo' });
  const fresh = newValue({ orgId: 'expo', course: Course.ONLINE });
  const period = TimedPeriod.fromDates(new Date(0), new Date(60_000));
  const value = { ...fresh, basic: { ...fresh.basic, name: TranslatedText.fromJson({ EN_US: 'Kerbs' }), period } };

  expect(refusalText(await lastValueFrom(viewModel.create(value)))).toContain('The session exists now');
  isDown = false;
  expect(refusalText(await lastValueFrom(viewModel.create(value)))).toBeUndefined();
  expect(sent).toEqual([lectureApi.create, lectureApi.update, lectureApi.update].map(({ url }) => url));
});
