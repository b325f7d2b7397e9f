import { bootstrapApplication } from '@angular/platform-browser';
import { RootComponent } from './root.component';

export async function start(): Promise<void> {
  await bootstrapApplication(RootComponent);
}
