/*
 * Overrides the page's deployment settings in a test; a given field replaces its default entirely,
 * without merging.
 */
import type { Provider } from '@angular/core';
import { DEPLOYMENT } from './deployment';
import { defaultDeployment, type Deployment } from './deployment.api';

export function provideDeployment(settings: Partial<Deployment>): Provider {
  return { provide: DEPLOYMENT, useValue: { ...defaultDeployment, ...settings } };
}
