/*
 * Renders the component at a fixed current time and compares its visible text. Each row gives the
 * fields of the item, its age in milliseconds and the expected text.
 */
import { TestBed } from '@angular/core/testing';
import { ChatId } from '@core/ids/chat-id';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { ReferenceDate } from '@core/time/reference-date';
import { MINUTE, SECOND } from '@core/time/time-units';
import { VideoCallAccess } from '@features/agenda/shared/video-call-access';
import { of } from 'rxjs';
import type { SystemItem } from '../chat-view';
import { SimpleSysBlurbComponent } from './simple-sys-blurb.component';

/**
 * Months count from 0, so this is 17 June, 11:10 local time; five minutes earlier is the 11:05 of
 * the table.
 */
const now = new Date(2026, 5, 17, 11, 10);
const chatId = ChatId.fromGroupId('crew');
/**
 * The missing eventId is what makes this an instant call.
 */
const instant = { chatId, phoneId: 'a' };

it.each<[string, Pick<SystemItem, 'html' | 'call'>, number, RegExp]>([
  ['the time of a report', { html: 'Missed' }, 5 * MINUTE, /^Missed 11:05\sAM$/],
  ['how long ago a call was started', { html: 'A call', call: instant }, 4.6 * MINUTE, /^A call 5 minutes ago$/],
  ['that a call was started just now, by a clock that is ahead', { html: 'A call', call: instant }, -40 * SECOND, /^A call Just now$/],
  ['the time of an old call', { html: 'A call', call: instant }, 60 * MINUTE, /^A call 10:10\sAM$/],
  ['the time of the call of a meeting', { html: 'Started', call: { chatId, eventId: 'lunch' } }, 5 * MINUTE, /^Started 11:05\sAM$/],
  ['nothing before the names are known', { html: '' }, 5 * MINUTE, /^$/],
])('says %s', async (_, item, age, expected) => {
  // The facade has to emit on subscription, as of() does, or creating the component throws.
  TestBed.configureTestingModule({
    providers: [
      { provide: CurrentTimeFacade, useValue: { referenceDate: of(new ReferenceDate(now)) } },
      { provide: VideoCallAccess, useValue: { canEnter: () => of(false), isStarting: of(false) } },
    ],
  });
  const fixture = TestBed.createComponent(SimpleSysBlurbComponent);
  // The age is subtracted, so a negative one puts the date after now.
  fixture.componentRef.setInput('item', { modelType: 'SIMPLE_SYS', trackBy: '', date: new Date(now.getTime() - age), ...item });
  await fixture.whenStable();
  // Only ordinary spaces are collapsed. A narrow no-break space before AM stays, and the \s in the
  // patterns accepts it.
  expect((fixture.nativeElement as HTMLElement).textContent.trim().replace(/ +/g, ' ')).toMatch(expected);
});
