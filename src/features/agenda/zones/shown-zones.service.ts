import { Injectable, type Signal, signal } from '@angular/core';

/** The time zones in which the user reads the times of meetings, beside the device's own. They stay on this device. */
@Injectable({ providedIn: 'root' })
export class ShownZonesService {
  /** As in "Europe/Berlin". */
  readonly zones: Signal<readonly string[]> = signal<readonly string[]>([]);
}
