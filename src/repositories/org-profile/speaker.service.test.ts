/*
 * Follows one speaker list through its life: first page, second page, a changed record and a CSV
 * import. `SpeakerService` starts the list and the import, while the records live in
 * `OrgProfileService`, so a `put` there shows up in the open list.
 */
import { TestBed } from '@angular/core/testing';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { StatusArray } from '@core/store/status-array';
import { Subject } from 'rxjs';
import { OrgProfileProjection, OrgProfileService } from './org-profile.service';
import { SpeakerService } from './speaker.service';

it('lists speakers page by page, as they are after a change, and anew after an import', () => {
  const source = { tickets: [], isPublished: true, note: '' };
  const cursors: unknown[] = [];
  TestBed.configureTestingModule({
    providers: provideStoreWith((call, request) => {
      const { cursor } = request as { cursor: string | null };
      // Other calls, such as the import, get the same reply but must not count as a page.
      if (call.url === '/api/v1/org/speaker/list') cursors.push(cursor);
      const [ann, ben] = ['Ann', 'Ben'].map((firstName) => ({ profileId: firstName.toLowerCase(), mtime: 1, firstName, ...source }));
      // A new speaker has pushed Ann to the second page meanwhile.
      return { success: true, profiles: cursor ? [ann, ben] : [ann], more: !cursor, cursor: '1' };
    }),
  });
  const [speakers, more] = [TestBed.inject(SpeakerService), new Subject<void>()];
  let list: StatusArray<OrgProfileProjection> | undefined;
  speakers.speakerList('expo', more).subscribe((it) => (list = it));
  const names = () => [list?.status, ...(list?.array.map(({ fullName }) => fullName) ?? [])];
  expect(names()).toEqual(['PARTIAL', 'Ann']);
  more.next();
  // Ann came with both pages and is listed once.
  expect(names()).toEqual(['COMPLETE', 'Ann', 'Ben']);
  TestBed.inject(OrgProfileService).put('expo', [{ profileId: 'ann', mtime: 2, firstName: 'Anna', ...source }], {});
  expect(names()).toEqual(['COMPLETE', 'Anna', 'Ben']);
  speakers.addCsv('expo', 'data:,');
  // The import starts the list again at cursor null, with the first page only. That page says
  // "Ann" with `mtime` 1, but the newer "Anna" with `mtime` 2 stays.
  expect([names(), cursors]).toEqual([
    ['PARTIAL', 'Anna'],
    [null, '1', null],
  ]);
});
