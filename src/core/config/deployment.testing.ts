import { Provider } from '@angular/core';
import { DEPLOYMENT } from './deployment';
import { defaultDeployment, Deployment } from './deployment.api';

export function provideDeployment(settings: Partial<Deployment>): Provider {
  return { provide: DEPLOYMENT, useValue: { ...defaultDeployment, ...settings } };
}
