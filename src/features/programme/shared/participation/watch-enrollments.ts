import type { Injector } from '@angular/core';
import { EnrollmentConfirmationRequestWatchService } from './enrollment-confirmation-request-watch.service';
import { EnrollmentNoticeService } from './enrollment-notice.service';

/** Starts with the session: seats change on every screen, also by links and by organisers. */
export function watchEnrollments(injector: Injector): void {
  injector.get(EnrollmentConfirmationRequestWatchService).watchForChanges();
  injector.get(EnrollmentNoticeService).watchForChanges();
}
