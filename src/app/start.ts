import { bootstrapApplication } from '@angular/platform-browser';
import { importWhenConnected } from '@core/lazy-load/missing-code';
import { followDeviceTheme } from '@ui-kit/theme/dark-mode';
import { appConfig } from './app.config';
import { loadErrorNotification } from './lazy-services';
import { RootComponent } from './root.component';

export async function start(): Promise<void> {
  followDeviceTheme();
  await bootstrapApplication(RootComponent, appConfig);
  // When the server is down, it is too late to load what says so.
  setTimeout(() => void importWhenConnected(loadErrorNotification).catch(() => undefined), 3_000);
}
