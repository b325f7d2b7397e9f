import { inject, Injector, Provider } from '@angular/core';
import { ATTENDANCE, Attendance } from '@core/analytics/attendance';
import { log } from '@core/log/logger';
import { ERROR_NOTIFICATION, ErrorNotification } from '@core/requests/interceptors';

/** Services that lower code asks for by a token, and that are loaded when first used. */
export const lazyServices: Provider[] = [
  { provide: ERROR_NOTIFICATION, useFactory: lazyErrorNotification },
  { provide: ATTENDANCE, useFactory: lazyAttendance },
];

export const loadErrorNotification = () => import('@ui-kit/error-notification/error-notification.service');

function lazyErrorNotification(): ErrorNotification {
  const injector = inject(Injector);
  const show = (popup: keyof ErrorNotification) => () =>
    void loadErrorNotification().then(
      (m) => injector.get(m.ErrorNotificationService)[popup](),
      (error) => log.error('cannot load the error popups:', error),
    );
  return { showGenericErrorPopup: show('showGenericErrorPopup'), showServiceNotAvailablePopup: show('showServiceNotAvailablePopup') };
}

function lazyAttendance(): Attendance {
  const injector = inject(Injector);
  return {
    isLocal: (orgId) => import('@navigation/startup/session-services').then((m) => injector.get(m.AttendanceService).isLocal(orgId)),
  };
}
