import { provideHttpClient, withInterceptors } from '@angular/common/http';
import { ApplicationConfig, ErrorHandler, provideAppInitializer, provideBrowserGlobalErrorListeners } from '@angular/core';
import { backendErrorInterceptor, deviceReadyInterceptor } from '@core/requests/interceptors';
import { provideRouters } from '@navigation/routers/provide-routers';
import { autostart } from '@navigation/startup/autostart';
import { provideIcons } from '@ui-kit/icons/icon-registry.service';
import { AppErrorHandler } from './error-reporting/app-error-handler';
import { lazyServices } from './lazy-services';
import { states, urlRoutes } from './screens';

export const appConfig: ApplicationConfig = {
  providers: [
    provideBrowserGlobalErrorListeners(),
    { provide: ErrorHandler, useClass: AppErrorHandler },
    provideHttpClient(withInterceptors([deviceReadyInterceptor, backendErrorInterceptor])),
    provideAppInitializer(autostart), // first, so that it sees where the routers begin
    provideRouters(states, urlRoutes),
    provideIcons(),
    lazyServices,
  ],
};
