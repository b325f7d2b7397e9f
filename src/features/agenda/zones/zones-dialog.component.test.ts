/*
 * Runs the zones dialog next to the component that prints a meeting's times, both with the same
 * faked event, and checks that a tick in the one changes the lines of the other. The helper `open`
 * builds both and returns functions to read, search and press. Calling it twice in a test plays a
 * later visit on the same device.
 */
import { TestBed } from '@angular/core/testing';
import { MatDialogRef } from '@angular/material/dialog';
import { MatIconTestingModule } from '@angular/material/icon/testing';
import { TimedPeriod } from '@core/time/period.api';
import { tzOffset } from '@date-fns/tz/tzOffset';
import { MenuService } from '@navigation/menu/menu.service';
import { OrganizationService } from '@repositories/organization/organization.service';
import { of } from 'rxjs';
import { ZoneTimesComponent } from './zone-times.component';
import { ZonesDialogComponent } from './zones-dialog.component';

// What was ticked outlives a reset of the test bed, so a zone from an earlier test would otherwise
// be listed in the next.
beforeEach(() => localStorage.clear());

/** Some browsers write "GMT" where others have "GMT+00:00". The library then takes the empty name for that of a zone without an offset. */
beforeAll(() => {
  // eslint-disable-next-line no-restricted-syntax -- nothing is written with it
  const format = vi.spyOn(Intl.DateTimeFormat.prototype, 'format' as never, 'get').mockReturnValue((() => '6/17/2026, GMT') as never);
  // Has to run while the formatter is mocked: the library remembers what it made of the bare
  // "GMT", and the check below still finds it after the real formatter is back.
  tzOffset('Etc/GMT', new Date());
  format.mockRestore();
  expect(tzOffset('', new Date())).toBe(0);
});

/**
 * Resets the test bed but not the browser's storage. The rows and lines are functions because they
 * change with each press and search.
 */
async function open(timezone: string) {
  const event = { isNormal: () => true, timezone };
  TestBed.resetTestingModule().configureTestingModule({
    imports: [MatIconTestingModule],
    providers: [
      { provide: MatDialogRef, useValue: { close: () => undefined } },
      { provide: MenuService, useValue: { orgId: of('org') } },
      { provide: OrganizationService, useValue: { organizationModel: () => of(event) } },
    ],
  });
  const times = TestBed.createComponent(ZoneTimesComponent);
  // In June, 10:00 UTC is 6:00 AM in New York and 7:00 PM in Tokyo, hence the times expected
  // below.
  times.componentRef.setInput('period', TimedPeriod.fromStartDate(new Date('2026-06-17T10:00Z'), 30));
  const dialog = TestBed.createComponent(ZonesDialogComponent);
  const element = dialog.nativeElement as HTMLElement;
  const settle = () => Promise.all([dialog.whenStable(), times.whenStable()]);
  await settle();
  return {
    rows: () => [...element.querySelectorAll('li')].map((it) => it.querySelector('strong')!.textContent),
    // Intl may put a narrow no-break space before "AM", which would not equal the plain space in
    // the expectations.
    lines: () => [...(times.nativeElement as HTMLElement).children].map((it) => it.textContent.replace(/\s/g, ' ')),
    async search(text: string) {
      const field = element.querySelector<HTMLInputElement>('input[role=searchbox]')!;
      field.value = text;
      field.dispatchEvent(new Event('input'));
      await settle();
    },
    async press(zone: string) {
      const row = [...element.querySelectorAll('li')].find((it) => it.textContent.includes(zone));
      row!.querySelector<HTMLInputElement>('input[type=checkbox]')!.click();
      await settle();
    },
  };
}

it("offers the event's zone first, finds others at once, and keeps what was ticked on the device", async () => {
  const { rows, lines, search, press } = await open('America/New_York');
  expect(rows()).toEqual(['America/New York', 'Europe/Berlin']);
  await press('New York');
  expect(lines()).toEqual(['New York: 6:00 – 6:30 AM']);
  await search('tokyo');
  expect(rows()).toEqual(['Asia/Tokyo']);
  await press('Tokyo');
  await search('');
  expect(rows()).toEqual(['America/New York', 'Europe/Berlin', 'Asia/Tokyo']);

  // Now the event's zone is also the device's, and the list names it once.
  const later = await open('Europe/Berlin');
  expect(later.rows()).toEqual(['Europe/Berlin', 'America/New York', 'Asia/Tokyo']);
  expect(later.lines()).toEqual(['New York: 6:00 – 6:30 AM', 'Tokyo: 7:00 – 7:30 PM']);
  await later.press('New York');
  expect(later.lines()).toEqual(['Tokyo: 7:00 – 7:30 PM']);
});
