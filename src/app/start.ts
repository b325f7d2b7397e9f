import { bootstrapApplication } from '@angular/platform-browser';
import { followDeviceTheme } from '@ui-kit/theme/dark-mode';
import { appConfig } from './app.config';
import { loadErrorNotification } from './lazy-services';
import { RootComponent } from './root.component';

export async function start(): Promise<void> {
  followDeviceTheme();
  const app = await bootstrapApplication(RootComponent, appConfig);
  await app.whenStable();
  // When the server is down, it is too late to load what says so.
  await loadErrorNotification().catch(() => undefined);
}
