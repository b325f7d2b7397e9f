import { NewRecord } from '@core/forms/new-record';
import type { Mutation } from '@core/store/mutation';
import type { LectureModel } from '@repositories/lecture/lecture.service';
import { type Observable, of } from 'rxjs';

/** For a form in which a participant creates a session. */
export function newOwnSession<C extends object>(create: (creation: C, progressId: string) => Observable<Mutation<LectureModel>>) {
  const message = $localize`:@@lecture.exists_already:It exists already, as you had entered it first. Only the organisers can change it.`;
  return new NewRecord({ create, change: () => of({ status: 'ERROR' as const, message }) });
}
