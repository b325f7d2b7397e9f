import { Injectable } from '@angular/core';
import { tzName } from '@date-fns/tz';

export interface Timezone {
  /** As in "Europe/Berlin". */
  readonly olsonName: string;
}

@Injectable({ providedIn: 'root' })
export class TimezoneService {
  /** The time zone of the device. */
  local(): Timezone {
    return { olsonName: Intl.DateTimeFormat().resolvedOptions().timeZone };
  }

  /** As in "PDT"; zones without one in English show their offset, as in "GMT+2". */
  abbreviationNow({ olsonName }: Timezone): string {
    return tzName(olsonName, new Date(), 'short');
  }
}
