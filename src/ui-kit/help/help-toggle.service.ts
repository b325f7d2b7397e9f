import { inject, Injectable } from '@angular/core';
import { StorageService } from '@core/storage/storage.service';
import { BehaviorSubject, distinctUntilChanged, Observable } from 'rxjs';

const storageKey = 'Mivora-help';

/** Whether the console shows its help. Off by default; the user's choice is stored on the device. */
@Injectable({ providedIn: 'root' })
export class HelpToggleService {
  private readonly storage = inject(StorageService);
  private readonly shown = new BehaviorSubject(this.storage.get(storageKey) === 'on');

  readonly isShown: Observable<boolean> = this.shown.pipe(distinctUntilChanged());

  toggle(on: boolean): void {
    this.storage.set(storageKey, on ? 'on' : 'off');
    this.shown.next(on);
  }
}
