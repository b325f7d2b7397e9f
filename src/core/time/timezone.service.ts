import { Injectable } from '@angular/core';
import { tzName } from '@date-fns/tz/tzName';
import { tzOffset } from '@date-fns/tz/tzOffset';
import { deviceZone, home } from './home-zone';
import { DAY } from './time-units';

export interface Timezone {
  /** As in "Europe/Berlin". */
  readonly olsonName: string;
}

@Injectable({ providedIn: 'root' })
export class TimezoneService {
  private readonly atStart: Timezone = { olsonName: home.zone };

  /** The time zone of the device, as it was when the page was loaded. */
  local(): Timezone {
    return this.atStart;
  }

  /** The time zone in which the device is now, if the page's times are wrong there, today or in half a year. */
  moved(): Timezone | undefined {
    const now = { olsonName: deviceZone() };
    const isSame = [0, 182].every((days) => {
      const day = new Date(Date.now() + days * DAY);
      return tzOffset(now.olsonName, day) === tzOffset(this.atStart.olsonName, day);
    });
    return isSame ? undefined : now;
  }

  /** As in "PDT"; zones without one in English show their offset, as in "GMT+2". */
  abbreviationNow({ olsonName }: Timezone): string {
    return tzName(olsonName, new Date(), 'short');
  }
}
