import { Injectable } from '@angular/core';

/** Starts what runs for as long as the page lives. */
@Injectable({ providedIn: 'root' })
export class AutostartService {
  /** To be called once, at the start. */
  initialize(): void {}
}
