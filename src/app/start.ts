/*
 * Starts the app in a fixed order: the theme, saved debug settings, Angular itself, and then what
 * can wait. The debug tools are imported on demand, for a tab with debug settings or for a
 * developer.
 */
import { inject, provideAppInitializer } from '@angular/core';
import { bootstrapApplication } from '@angular/platform-browser';
import { DEBUG_SETTINGS_KEY } from '@core/config/debug-switches';
import { LoginService } from '@core/session/login.service';
import { StorageService } from '@core/storage/storage.service';
import { followDeviceTheme } from '@ui-kit/theme/dark-mode';
import { appConfig } from './app.config';
import { preloadErrorNotification } from './lazy-services';
import { RootComponent } from './root.component';

const loadTools = () => import('@debug/start-debug');

export async function start(): Promise<void> {
  followDeviceTheme();
  // What is set in the debug menu holds from the first call on.
  const hasSettings = !!new StorageService().get(DEBUG_SETTINGS_KEY, 'TAB');
  const debug = hasSettings ? await loadTools() : undefined;
  // `inject` works only in the synchronous part of an initializer, so the tools are awaited before
  // it. Settings found in the tab are restored for developers alone.
  const settings = provideAppInitializer(() => void (debug && inject(LoginService).isDeveloper() && debug.restoreSettings()));
  const { injector } = await bootstrapApplication(RootComponent, { providers: [settings, ...appConfig.providers] });
  if (injector.get(LoginService).isDeveloper()) void loadTools().then((m) => m.startDebug(injector));
  setTimeout(preloadErrorNotification, 3_000); // after the first screen
}
