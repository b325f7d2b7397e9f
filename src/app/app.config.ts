import { LIVE_ANNOUNCER_DEFAULT_OPTIONS, type LiveAnnouncerDefaultOptions } from '@angular/cdk/a11y';
import { provideHttpClient, withInterceptors } from '@angular/common/http';
import { type ApplicationConfig, ErrorHandler, provideAppInitializer, provideBrowserGlobalErrorListeners } from '@angular/core';
import { backendErrorInterceptor, deviceReadyInterceptor } from '@core/requests/interceptors';
import { SECOND } from '@core/time/time-units';
import { provideRouter } from '@navigation/router/provide-router';
import { autostart } from '@navigation/startup/autostart';
import { iconInterceptor, provideIcons } from '@ui-kit/icons/icon-registry.service';
import { AppErrorHandler } from './error-reporting/app-error-handler';
import { lazyServices } from './lazy-services';
import { states } from './screens';

export const appConfig: ApplicationConfig = {
  providers: [
    provideBrowserGlobalErrorListeners(),
    { provide: ErrorHandler, useClass: AppErrorHandler },
    provideHttpClient(withInterceptors([deviceReadyInterceptor, iconInterceptor, backendErrorInterceptor])),
    provideAppInitializer(autostart), // first, so that it sees where the router begins
    provideRouter(states),
    provideIcons(),
    lazyServices,
    // Read out once. Else a screen reader would find it at the end of the page for hours, also a message that was deleted meanwhile.
    { provide: LIVE_ANNOUNCER_DEFAULT_OPTIONS, useValue: { duration: 10 * SECOND } satisfies LiveAnnouncerDefaultOptions },
  ],
};
