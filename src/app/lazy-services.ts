import { inject, Injector, Provider } from '@angular/core';
import { log } from '@core/log/logger';
import { ERROR_NOTIFICATION, ErrorNotification } from '@core/requests/interceptors';

/** Services that lower code asks for by a token, and that are loaded when first used. */
export const lazyServices: Provider[] = [
  {
    provide: ERROR_NOTIFICATION,
    useFactory: (): ErrorNotification => {
      const injector = inject(Injector);
      return {
        showServiceNotAvailablePopup: () => {
          import('@ui-kit/error-notification/error-notification.service')
            .then((m) => injector.get(m.ErrorNotificationService).showServiceNotAvailablePopup())
            .catch((error) => log.error('cannot load the error popup', error));
        },
      };
    },
  },
];
