/*
 * Checks which sentences the access times card shows before a save that would lock people out.
 * Each case replaces the stored opening times with new ones while the clock stands at 6 May,
 * between the two dates used, 4 and 8 May. The services are stubs, so the outcome depends on the
 * times, on the number of participants counted and on whether the event was open before.
 */
import { TestBed } from '@angular/core/testing';
import { StatusArray } from '@core/store/status-array';
import { ClockService } from '@core/time/clock.service';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { Day } from '@core/time/day.api';
import { PeriodCollection } from '@core/time/period.api';
import { AnonConfigService } from '@repositories/anon-config/anon-config.service';
import { OrgProfileGridService } from '@repositories/org-profile/org-profile-grid.service';
import { of } from 'rxjs';
import type { CardChange } from '../card/settings-card';
import type { AccessTimes } from './access-times';
import { accessTimesCard } from './access.cards';

const [past, later] = [new Date('2026-05-04'), new Date('2026-05-08')];
const early = [{ day: new Day(2026, 4, 5), ticket: '', category: 'press' }];

it.each([
  ['both, though some keep their early access', { general: past, early: [] }, { general: later, early }, 3, [true, true]],
  ['visitors, though no participant is concerned', { general: past, early: [] }, { general: later, early: [] }, 0, [false, true]],
  ['participants alone, if it was closed to visitors', { general: later, early }, { general: later, early: [] }, 3, [true, false]],
  ['nobody, if it was closed', { general: later, early }, { general: later, early: [] }, 0, [false, false]],
])('says that new access times lock out %s', async (_, before, after, count, [participants, visitors]) => {
  // One visitor link is always listed and anonymous access is enabled below, so the visitors'
  // sentence depends only on the access times.
  TestBed.configureTestingModule({
    providers: [
      { provide: OrgProfileGridService, useValue: { count: () => of(count) } },
      { provide: AnonConfigService, useValue: { list: () => of(new StatusArray([{}], 'COMPLETE')) } },
      { provide: ClockService, useValue: { of: () => ({ dateTimeAndZone: () => '8 May' }) } },
      { provide: CurrentTimeFacade, useValue: { now: new Date('2026-05-06') } },
    ],
  });
  // The factory calls inject(), so it needs an injection context. The function it returns does
  // not.
  const describe = TestBed.runInInjectionContext(() => accessTimesCard.losses!());
  const from = { orgId: 'expo', timezone: 'UTC', openingDate: before, isAnonymousAccessEnabled: true, occurs: new PeriodCollection([]) };
  const openingDate: AccessTimes = { ...after, zone: 'UTC' };
  const [text] = await Promise.all(describe({ from, values: { openingDate } } as unknown as CardChange));
  // A missing text would give undefined here, which does not equal false. The last case therefore
  // passes only if the card returns a text without these phrases, not an empty list.
  expect([text?.includes('Participants who are locked out'), text?.includes('Visitors'), text?.includes('8 May')]).toEqual([
    participants,
    visitors,
    participants || visitors,
  ]);
});
