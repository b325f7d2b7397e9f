/*
 * Renders the real card from a prepared session and checks its DOM: that names stay text, that
 * search words are marked, that a click on the room stays with the room, and what the card says
 * about a cancelled or ended session.
 */
import { provideHttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { OrgRoomId } from '@core/ids/org-ids';
import { provideIcons } from '@ui-kit/icons/icon-registry.service';
import { makeUpcomingProgramItemView } from './lecture-card-view';
import { ProgramCardComponent } from './program-card.component';
import { programItemOf, type Situation } from './program-item.testing';

it('A card shows a name as text, and opens the room without the session', async () => {
  TestBed.configureTestingModule({ providers: [provideHttpClient(), provideIcons()] });
  // Parsed as HTML, this would become an image element and be missing from the heading's
  // `textContent`.
  const name = '<img src=x onerror=alert(1)>';
  const { item, org, now, profile, access } = programItemOf({ lecture: { name } });
  // Replaces the room of the prepared session with one that has an event, as only such a room
  // gives the click something to emit.
  const room = { name: 'Aspen', event: { type: 'ROOM_CLICK', orgRoomId: OrgRoomId.make('expo', 'aspen') } };
  const card = TestBed.createComponent(ProgramCardComponent);
  card.componentRef.setInput('item', {
    ...makeUpcomingProgramItemView(item, { org, referenceDate: now, ownProfile: profile, orgAccessPermissions: access }),
    room,
  });
  // Matching ignores case but keeps the original spelling: 'asp' marks 'Asp' in 'Aspen'.
  card.componentRef.setInput('highlightStrings', ['img', 'asp']);
  const action = vi.fn();
  card.componentInstance.action.subscribe(action);
  await card.whenStable();

  const element: HTMLElement = card.nativeElement;
  expect([element.querySelector('h3')?.textContent, element.querySelector('mark')?.textContent]).toEqual([name, 'img']);
  expect(element.querySelector('.room mark')?.textContent).toBe('Asp');
  element.querySelector<HTMLElement>('.room')?.click();
  // Exactly once, because a click that also reached the card would emit a `LECTURE_CLICK` as well.
  expect(action).toHaveBeenCalledExactlyOnceWith(room.event);
});

// The user is enrolled in both cases. Cancelling empties the end of the card, while a session that
// ended a minute ago still says that the user takes part.
it.each<[string, Situation, string]>([
  ['Cancelled', { lecture: { eventState: 'CANCELED' } }, ''],
  ['Ended', { minutesAfterStart: 61 }, 'Participating'],
])('The card of a session that is "%s" has the right seat', async (status, situation, seat) => {
  TestBed.configureTestingModule({ providers: [provideHttpClient(), provideIcons()] });
  const { item, org, now, profile, access } = programItemOf({ ...situation, state: 'ENROLLED' });
  const card = TestBed.createComponent(ProgramCardComponent);
  card.componentRef.setInput(
    'item',
    makeUpcomingProgramItemView(item, { org, referenceDate: now, ownProfile: profile, orgAccessPermissions: access }),
  );
  await card.whenStable();

  const element: HTMLElement = card.nativeElement;
  expect(element.textContent).toContain(status);
  expect(element.querySelector('.end')?.textContent?.trim()).toBe(seat);
});
