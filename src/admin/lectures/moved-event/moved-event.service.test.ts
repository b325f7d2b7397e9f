import { TestBed } from '@angular/core/testing';
import { OrgEventId } from '@core/ids/org-ids';
import type { Mutation } from '@core/store/mutation';
import { StatusArray } from '@core/store/status-array';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { Period, TimedPeriod } from '@core/time/period.api';
import { EventLectureService } from '@repositories/lecture/lecture.service';
import { ConfirmationDialogService } from '@ui-kit/dialogs/confirmation-dialog.service';
import { of, Subject } from 'rxjs';
import { DatedPartsService } from './dated-parts.service';
import { MovedEventService } from './moved-event.service';

const hour = (day: number) => TimedPeriod.fromDates(new Date(Date.UTC(2026, 4, day, 9)), new Date(Date.UTC(2026, 4, day, 10)));

it('takes the sessions to the right days also if these are corrected while they still move, and names the rest and what is over', async () => {
  const ids = ['a', 'b'].map((id) => OrgEventId.make('expo', id));
  const periods = new Map<OrgEventId, Period>(ids.map((id) => [id, hour(18)]));
  const first = new Subject<Mutation>();
  const update = vi.fn((id: OrgEventId, { period }: { period: ReturnType<TimedPeriod['toJson']> }) => {
    periods.set(id, Period.fromJson(period));
    return update.mock.calls.length === 1 ? first : of<Mutation>({ status: 'SUCCESS', model: undefined });
  });
  const list = () =>
    of(
      new StatusArray(
        [...periods].map(([orgEventId, period]) => ({ orgEventId, period })),
        'COMPLETE',
      ),
    );
  const ticketSales = { page: 'TICKETING_CONFIGURATION', label: 'Ticket sales (6)' };
  const open = vi.fn(() => Promise.resolve());
  const start = () => {
    TestBed.resetTestingModule().configureTestingModule({
      providers: [
        { provide: ConfirmationDialogService, useValue: { open } },
        { provide: CurrentTimeFacade, useValue: { now: hour(18).end } },
        { provide: EventLectureService, useValue: { list, update } },
        { provide: DatedPartsService, useValue: { notOn: () => Promise.resolve([ticketSales]) } },
      ],
    });
    return TestBed.inject(MovedEventService);
  };
  const service = start();
  const event = { orgId: 'expo', timezone: 'Europe/Berlin', isOrganiser: true };
  service.follow(event, [hour(18)], [hour(25)]);
  await vi.waitFor(() => expect(update).toHaveBeenCalledOnce());
  service.follow(event, [hour(25)], [hour(26)]);
  first.next({ status: 'SUCCESS', model: undefined });
  first.complete();
  await vi.waitFor(() => expect([...periods.values()]).toEqual([hour(26), hour(26)]));
  expect(open).toHaveBeenLastCalledWith(
    expect.objectContaining({
      text: expect.stringMatching(/move: 2\..*\n\nAlready over: 1\..*\n\nNot taken along: Ticket sales \(6\)\.$/),
    }),
  );
  const report = { text: 'Moved to the new days: 2 of 2. Not taken along:', links: [ticketSales] };
  await vi.waitFor(() => expect(service.report('expo')).toMatchObject(report));
  const reloaded = start();
  expect(reloaded.report('expo')).toMatchObject(report);
  reloaded.closeReport();
  expect(start().report('expo')).toBeUndefined();
});
