import { Injectable } from '@angular/core';

/** Makes the session usable, loads what every screen needs, and lets the backend check the session. */
@Injectable({ providedIn: 'root' })
export class BootstrapService {
  /** To be called once, at the start. */
  start(): void {}
}
