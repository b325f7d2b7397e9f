import { inject, Injectable } from '@angular/core';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { concatMap, type Observable, of, repeat, takeWhile } from 'rxjs';
import { announcementApi, type AnnouncementProgress } from './announcement.api';

/** The pause between two questions about the progress, in milliseconds. */
const PAUSE = 2_000;

/** Messages to all participants of an event. */
@Injectable({ providedIn: 'root' })
export class OrgAnnouncementService {
  private readonly http = inject(HttpApiCallService);

  /** Emits once: the id of the announcement, which is then on its way. */
  add(orgId: string, text: string) {
    return this.http.post(announcementApi.add, { orgId, blurbType: 'TEXT', preview: text, fulltext: null });
  }

  /** How far an announcement has come, until everybody has it. When the backend cannot say, it is asked again. */
  progress(orgId: string, blurbId: string): Observable<AnnouncementProgress> {
    return this.http.post(announcementApi.progress, { orgId, blurbId }).pipe(
      repeat({ delay: PAUSE }),
      concatMap((reply) => (reply.success ? of(reply.progress) : [])),
      takeWhile(({ isComplete }) => !isComplete, true),
    );
  }
}
