/*
 * Builds an iCalendar text with one entry for each period of an event and hands it to the user as
 * a file. The text is made by a pure function that is given the current time, apart from the
 * service that loads and saves.
 */
import { inject, Injectable } from '@angular/core';
import { calendarTimes, utcTime } from '@core/files/calendar-times';
import { contentLine } from '@core/files/content-line';
import { SaveFileService } from '@core/files/save-file.service';
import { type OrganizationModel, OrganizationService } from '@repositories/organization/organization.service';
import { filter, firstValueFrom } from 'rxjs';

const MIME_TYPE = 'text/calendar';

/** Gives the user a calendar file with the days of an event. */
@Injectable({ providedIn: 'root' })
export class EventCalendarService {
  private readonly organizations = inject(OrganizationService);
  private readonly files = inject(SaveFileService);

  async save(orgId: string): Promise<void> {
    // Skips empty values while the event is loading, then takes the first real one and
    // unsubscribes.
    const event = await firstValueFrom(this.organizations.organizationModel(orgId, true).pipe(filter((it) => !!it)));
    await this.files.save('event.ics', new Blob([eventCalendar(event, new Date())], { type: MIME_TYPE }), MIME_TYPE);
  }
}

type Event = Pick<OrganizationModel, 'orgId' | 'name' | 'building' | 'city' | 'occurs'>;

export function eventCalendar({ orgId, name, building, city, occurs }: Event, now: Date): string {
  // The period's position makes each UID distinct within the event and the same in a later
  // download. An empty building or city is dropped, so no stray comma remains.
  const entries = occurs.periods.flatMap((period, i) => [
    contentLine('BEGIN', 'VEVENT'),
    contentLine('UID', `${orgId}-${i}@mivora`),
    contentLine('DTSTAMP', utcTime(now.getTime())),
    ...calendarTimes(period.toJson()),
    contentLine('SUMMARY', name),
    contentLine('LOCATION', [building, city].filter(Boolean).join(', ')),
    contentLine('END', 'VEVENT'),
  ]);
  const head = [contentLine('BEGIN', 'VCALENDAR'), contentLine('VERSION', '2.0'), contentLine('PRODID', '-//Mivora//Mivora//EN')];
  // Joined without a separator, so each content line has to bring its own line end.
  return [...head, ...entries, contentLine('END', 'VCALENDAR')].join('');
}
