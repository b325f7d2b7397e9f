import type { Injector } from '@angular/core';
import { EnrollmentConfirmationRequestWatchService } from './enrollment-confirmation-request-watch.service';
import { EnrollmentNoticeService } from './enrollment-notice.service';

/** Starts after the login, because seats can change on any screen, also through links and organisers. */
export function watchEnrollments(injector: Injector): void {
  injector.get(EnrollmentConfirmationRequestWatchService).watchForChanges();
  injector.get(EnrollmentNoticeService).watchForChanges();
}
