import { inject, Injector, Provider } from '@angular/core';
import { ERROR_NOTIFICATION, ErrorNotification } from '@core/requests/interceptors';

/** Services that lower code asks for by a token, and that are loaded when first used. */
export const lazyServices: Provider[] = [
  {
    provide: ERROR_NOTIFICATION,
    useFactory: (): ErrorNotification => {
      const injector = inject(Injector);
      return {
        showServiceNotAvailablePopup: async () => {
          const { ErrorNotificationService } = await import('@ui-kit/error-notification/error-notification.service');
          injector.get(ErrorNotificationService).showServiceNotAvailablePopup();
        },
      };
    },
  },
];
