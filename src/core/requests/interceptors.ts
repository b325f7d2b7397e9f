import { type HttpErrorResponse, type HttpInterceptorFn, HttpResponse } from '@angular/common/http';
import { inject, InjectionToken } from '@angular/core';
import { switchMap, tap } from 'rxjs';
import { log } from '../log/logger';
import { NativeReadyService } from '../phone-shell/native-ready.service';
import { CALL } from './http-api-call.service';
import { NetworkConnectionStatusChangeService } from './online.facade';
import { isUnreached } from './outage';
import { StoppedCallsService } from './stopped-calls.service';

/** Shows errors that do not belong to a particular screen. */
export interface ErrorNotification {
  /** Something broke; the user can load the page again. */
  showGenericErrorPopup(): void;
  /** The server has a newer version of the app, and no longer all of this one. */
  showNewVersionPopup(): void;
  /** The backend is unavailable at the moment. */
  showServiceNotAvailablePopup(): void;
  /** What the user asked for needs a connection. */
  showNoNetworkToast(): void;
  /** Does what loads another page once the app's server can be reached, and says so until then. */
  waitForNetwork(goOn: () => void): void;
}
export const ERROR_NOTIFICATION = new InjectionToken<ErrorNotification>('ERROR_NOTIFICATION');

/** Holds requests until the phone shell is ready. */
export const deviceReadyInterceptor: HttpInterceptorFn = (request, next) => {
  const shell = inject(NativeReadyService);
  return shell.isAvailable ? shell.deviceready.pipe(switchMap(() => next(request))) : next(request);
};

/** The state is replaced when it changes, so that late answers to earlier requests are known as such. */
const OUTAGE = new InjectionToken('OUTAGE', { factory: () => ({ state: { isTold: false } }) });

/** Logs every failed response, and tells the user when the service is down: only once, since reads retry automatically. */
export const backendErrorInterceptor: HttpInterceptorFn = (request, next) => {
  const notification = inject(ERROR_NOTIFICATION);
  const outage = inject(OUTAGE);
  const { state } = outage;
  const network = inject(NetworkConnectionStatusChangeService);
  const stopped = inject(StoppedCallsService);
  const call = request.context.get(CALL);
  const start = performance.now();
  // Paths and queries can contain one-time tokens, so log the call's label instead of its URL.
  const name = call?.log ?? new URL(request.url, location.href).host;
  return next(request).pipe(
    tap({
      next: (event) => {
        if (!call || !(event instanceof HttpResponse)) return;
        if (state.isTold && state === outage.state) outage.state = { isTold: false };
        network.answered();
        stopped.ended(request.url, true);
      },
      error: ({ status, error }: HttpErrorResponse) => {
        log.error(`${name}: status ${status}`, error?.reason ?? '');
        if (call) {
          const isReached = !isUnreached(status);
          stopped.ended(request.url, isReached, status >= 500);
          if (isReached) network.answered();
          else if (!stopped.isStopped(request.url)) network.unanswered(start);
        }
        if (status !== 503 || call?.isBackground || state.isTold || state !== outage.state) return;
        outage.state = { isTold: true };
        notification.showServiceNotAvailablePopup();
      },
    }),
  );
};
