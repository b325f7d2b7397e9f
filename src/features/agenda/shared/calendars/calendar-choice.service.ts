import { inject, Injectable } from '@angular/core';
import { AccountStorageService } from '@core/session/account-storage.service';
import { BehaviorSubject, type Observable } from 'rxjs';

const KEY = 'Mivora-hidden-calendars';

/** Which calendars the user does not want to count: their entries make nobody busy. Kept on the device, like the calendars of a phone. */
@Injectable({ providedIn: 'root' })
export class CalendarChoiceService {
  private readonly storage = inject(AccountStorageService);
  private readonly ids = new BehaviorSubject<ReadonlySet<string>>(new Set(this.storage.get<readonly string[]>(KEY)));

  readonly hidden: Observable<ReadonlySet<string>> = this.ids;

  setHidden(calendarId: string, isHidden: boolean): void {
    const ids = new Set(this.ids.value);
    if (isHidden) ids.add(calendarId);
    else ids.delete(calendarId);
    this.storage.set(KEY, [...ids]);
    this.ids.next(ids);
  }
}
