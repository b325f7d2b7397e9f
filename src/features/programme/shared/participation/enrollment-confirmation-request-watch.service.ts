import { inject, Injectable, Injector } from '@angular/core';
import { importWhenConnected, whyCodeIsMissing } from '@core/lazy-load/missing-code';
import { log } from '@core/log/logger';
import { ERROR_NOTIFICATION } from '@core/requests/interceptors';
import type { EnrollmentConfirmationRequest } from '@repositories/enrollment/enrollment.api';
import { EnrollmentService } from '@repositories/enrollment/enrollment.service';
import { concatMap, filter, map, repeat, take } from 'rxjs';

/** Shows the backend's enrollment confirmation requests on any screen, one at a time. */
@Injectable({ providedIn: 'root' })
export class EnrollmentConfirmationRequestWatchService {
  private readonly enrollments = inject(EnrollmentService);
  private readonly errors = inject(ERROR_NOTIFICATION);
  private readonly injector = inject(Injector);

  watchForChanges(): void {
    this.enrollments.confirmationRequests
      .pipe(
        map(([first]) => first),
        filter((request) => !!request),
        take(1),
        concatMap(async (request) => {
          if (await this.ask(request)) this.enrollments.confirmEnrollmentRequest(request);
          else this.enrollments.declineEnrollmentRequest(request);
        }),
        repeat(),
      )
      .subscribe();
  }

  private async ask(request: EnrollmentConfirmationRequest): Promise<boolean> {
    try {
      const { EnrollmentConfirmationDialogService } = await importWhenConnected(
        () => import('./confirmation/enrollment-confirmation-dialog.service'),
      );
      return await this.injector.get(EnrollmentConfirmationDialogService).openDialog(request);
    } catch (error) {
      log.error('cannot ask about a seat:', request.requestType, error);
      if ((await whyCodeIsMissing(error)) === 'REPLACED') this.errors.showNewVersionPopup();
      else this.errors.showGenericErrorPopup();
      return false;
    }
  }
}
