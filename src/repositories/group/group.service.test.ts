/*
 * Checks GroupService against a fake backend that first refuses to let the user go and then
 * agrees. The variables `isMember` and `isRefused` link the answer to `leave` with what later
 * reads say about group a.
 */
import { TestBed } from '@angular/core/testing';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { StatusArray } from '@core/store/status-array';
import { BehaviorSubject, lastValueFrom } from 'rxjs';
import { FilofaxService } from '../filofax/filofax.service';
import { groupApi } from './group.api';
import { GroupService } from './group.service';

it('lists the groups of the user, and keeps one until the backend has let the user go', async () => {
  vi.useFakeTimers();
  let isMember = true;
  let isRefused = true;
  // Given as b, a, so that the expected order proves the sorting. It still names a after the user
  // has left, so the group has to vanish by other means.
  const own = new BehaviorSubject(new StatusArray(['b', 'a'], 'COMPLETE'));
  const answer = (call: object) => {
    // A refusal leaves `isMember` true; consent makes it false, and from then on a read of a is
    // FORBIDDEN.
    if (call === groupApi.leave) {
      isMember = isRefused;
      return { success: !isRefused, reason: 'FORBIDDEN' };
    }
    const group = (groupId: string) => ({ success: true, model: { groupId, mtime: 1, name: `Crew ${groupId}`, admins: [] } });
    return { success: true, groupById: { a: isMember ? group('a') : { success: false, reason: 'FORBIDDEN' }, b: group('b') } };
  };
  const filofax = { provide: FilofaxService, useValue: { groups: () => own } };
  TestBed.configureTestingModule({ providers: [provideStoreWith(answer), filofax] });

  const groups = TestBed.inject(GroupService);
  let shown: readonly string[] = [];
  groups.allSorted().subscribe(({ array }) => (shown = array.map(({ name }) => name)));
  const leave = async () => {
    const { status } = await lastValueFrom(groups.leave('a'));
    vi.advanceTimersByTime(400);
    return [status, ...shown];
  };
  vi.advanceTimersByTime(400);
  expect(await leave()).toEqual(['ERROR', 'Crew a', 'Crew b']);
  isRefused = false;
  expect(await leave()).toEqual(['SUCCESS', 'Crew b']);
  vi.useRealTimers();
});
