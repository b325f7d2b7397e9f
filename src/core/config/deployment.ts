import { inject, InjectionToken } from '@angular/core';
import { ConfigService } from './config.service';
import { defaultDeployment, type Deployment } from './deployment.api';

/** The page's settings for customers, with the defaults for what it leaves out. */
export const DEPLOYMENT = new InjectionToken<Deployment>('DEPLOYMENT', {
  factory: () => ({ ...defaultDeployment, ...inject(ConfigService).deployment }),
});
