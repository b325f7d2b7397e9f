import { bootstrapApplication } from '@angular/platform-browser';
import { followDeviceTheme } from '@ui-kit/theme/dark-mode';
import { appConfig } from './app.config';
import { preloadErrorNotification } from './lazy-services';
import { RootComponent } from './root.component';

export async function start(): Promise<void> {
  followDeviceTheme();
  await bootstrapApplication(RootComponent, appConfig);
  setTimeout(preloadErrorNotification, 3_000); // after the first screen
}
