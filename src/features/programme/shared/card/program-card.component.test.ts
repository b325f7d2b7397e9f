import { provideHttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { OrgRoomId } from '@core/ids/org-ids';
import { provideIcons } from '@ui-kit/icons/icon-registry.service';
import { makeUpcomingProgramItemViewModel } from './lecture-card-view';
import { ProgramCardComponent } from './program-card.component';
import { programItemOf } from './program-item.testing';

it('A card shows a name as text, and opens the room without the session', async () => {
  TestBed.configureTestingModule({ providers: [provideHttpClient(), provideIcons()] });
  const name = '<img src=x onerror=alert(1)>';
  const { item, org, now, profile, access } = programItemOf({ lecture: { name } });
  const room = { name: 'Aspen', event: { type: 'ROOM_CLICK', orgRoomId: OrgRoomId.make('expo', 'aspen') } };
  const card = TestBed.createComponent(ProgramCardComponent);
  card.componentRef.setInput('item', {
    ...makeUpcomingProgramItemViewModel(item, { org, referenceDate: now, ownProfile: profile, orgAccessPermissions: access }),
    room,
  });
  card.componentRef.setInput('highlightStrings', ['img']);
  const action = vi.fn();
  card.componentInstance.action.subscribe(action);
  await card.whenStable();

  const element: HTMLElement = card.nativeElement;
  expect([element.querySelector('h3')?.textContent, element.querySelector('mark')?.textContent]).toEqual([name, 'img']);
  element.querySelector<HTMLElement>('.room')?.click();
  expect(action).toHaveBeenCalledExactlyOnceWith(room.event);
});
