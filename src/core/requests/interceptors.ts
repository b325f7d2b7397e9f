import { HttpErrorResponse, HttpInterceptorFn } from '@angular/common/http';
import { inject, InjectionToken } from '@angular/core';
import { switchMap, tap } from 'rxjs';
import { log } from '../log/logger';
import { NativeReadyService } from '../phone-shell/native-ready.service';
import { CALL } from './http-api-call.service';

/** Tells the user in a popup what no screen can tell. */
export interface ErrorNotification {
  /** Something broke; the user can load the page again. */
  showGenericErrorPopup(): void;
  /** The backend does not serve at the moment. */
  showServiceNotAvailablePopup(): void;
}
export const ERROR_NOTIFICATION = new InjectionToken<ErrorNotification>('ERROR_NOTIFICATION');

/** Holds requests until the phone shell is ready. */
export const deviceReadyInterceptor: HttpInterceptorFn = (request, next) => {
  const shell = inject(NativeReadyService);
  return shell.isAvailable ? shell.deviceready.pipe(switchMap(() => next(request))) : next(request);
};

/** Logs every failed answer, and tells the user when the service is down. */
export const backendErrorInterceptor: HttpInterceptorFn = (request, next) => {
  const notification = inject(ERROR_NOTIFICATION);
  // Paths and queries can carry one-time tokens, so the log names the call.
  const name = request.context.get(CALL)?.log ?? new URL(request.url, location.href).host;
  return next(request).pipe(
    tap({
      error: ({ status, error }: HttpErrorResponse) => {
        log.error(`${name}: status ${status}`, error?.reason ?? '');
        if (status === 503) notification.showServiceNotAvailablePopup();
      },
    }),
  );
};
