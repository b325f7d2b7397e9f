import { Injectable } from '@angular/core';

/** Lets others wait until the session can be used and the data that every screen needs is there. */
@Injectable({ providedIn: 'root' })
export class BootLockService {
  private release!: () => void;
  readonly lock = new Promise<void>((resolve) => (this.release = resolve));

  /** Called once, whether the bootstrap succeeded or failed. */
  finishBootstrap(): void {
    this.release();
  }
}
