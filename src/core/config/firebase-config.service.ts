/*
 * Picks the backend's project by name from the configured ones, once, when the service is created.
 */
import { inject, Injectable } from '@angular/core';
import { ConfigService, type FirebaseConfig } from './config.service';

/** The Firebase project of the backend in use. */
@Injectable({ providedIn: 'root' })
export class FirebaseConfigService {
  private readonly projects = inject(ConfigService).firebase;
  readonly isAvailable = this.projects !== undefined;
  readonly firebaseProject = inject(ConfigService).firebaseProject;
  readonly config?: FirebaseConfig = this.projects?.[this.firebaseProject];

  constructor() {
    // Without any projects `config` just stays undefined; a name that is not among them fails at
    // injection.
    if (this.isAvailable && !this.config) throw new Error('invalid firebaseProject');
  }
}
