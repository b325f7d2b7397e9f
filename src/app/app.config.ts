import { provideHttpClient, withInterceptors } from '@angular/common/http';
import { ApplicationConfig, ErrorHandler, inject, provideAppInitializer, provideBrowserGlobalErrorListeners } from '@angular/core';
import { MAT_RIPPLE_GLOBAL_OPTIONS } from '@angular/material/core';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { listenToPush } from '@core/messages/incoming-message.service';
import { backendErrorInterceptor, deviceReadyInterceptor } from '@core/requests/interceptors';
import { NetworkConnectionStatusChangeService } from '@core/requests/online.facade';
import { provideEntityStore } from '@core/store/entity-state';
import { provideRouters } from '@navigation/routers/provide-routers';
import { provideIcons } from '@ui-kit/icons/icon-registry.service';
import { AppErrorHandler } from './error-reporting/app-error-handler';
import { lazyServices } from './lazy-services';
import { states, urlRoutes } from './screens';

export const appConfig: ApplicationConfig = {
  providers: [
    provideBrowserGlobalErrorListeners(),
    { provide: ErrorHandler, useClass: AppErrorHandler },
    provideHttpClient(withInterceptors([deviceReadyInterceptor, backendErrorInterceptor])),
    provideEntityStore(),
    provideRouters(states, urlRoutes),
    provideIcons(),
    { provide: MAT_RIPPLE_GLOBAL_OPTIONS, useValue: { disabled: true } },
    lazyServices,
    provideAppInitializer(listenToPush),
    provideAppInitializer(() => {
      inject(DeviceDetectService); // keeps the page's class `is-phone`
      inject(NetworkConnectionStatusChangeService).subscribe();
    }),
  ],
};
