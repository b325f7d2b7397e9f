import { inject, Injectable, type Signal, signal } from '@angular/core';
import { AccountStorageService } from '@core/session/account-storage.service';

const KEY = 'Mivora-shown-zones';

/** The time zones in which the user reads the times of meetings, beside the device's own. They stay on this device. */
@Injectable({ providedIn: 'root' })
export class ShownZonesService {
  private readonly storage = inject(AccountStorageService);
  private readonly chosen = signal(this.storage.get<readonly string[]>(KEY) ?? []);

  /** As in "Europe/Berlin". */
  readonly zones: Signal<readonly string[]> = this.chosen;

  setShown(zone: string, isShown: boolean): void {
    const others = this.chosen().filter((it) => it !== zone);
    this.chosen.set(isShown ? [...others, zone] : others);
    this.storage.set(KEY, this.chosen());
  }
}
