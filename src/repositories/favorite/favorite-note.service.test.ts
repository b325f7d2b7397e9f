/*
 * Checks that visitors without a login can keep notes in the browser's storage, with no call to
 * the backend, and that a failed write is reported. The tests subscribe first and change notes
 * afterwards, so the collected states show what a view would receive.
 */
import { TestBed } from '@angular/core/testing';
import { OrgVendorId } from '@core/ids/org-ids';
import { LoginService } from '@core/session/login.service';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { lastValueFrom } from 'rxjs';
import { OrgFavoriteId } from './favorite-note.api';
import { FavoriteNoteService } from './favorite-note.service';

describe('The notes of visitors who are not logged in', () => {
  const [quayline, halvoro] = ['quayline', 'halvoro'].map((id) => OrgFavoriteId.of(OrgVendorId.make('expo', id)));
  const answer = vi.fn();
  // A new injector brings a new service, as after a page reload, while `localStorage` keeps its
  // content.
  const start = () => {
    TestBed.resetTestingModule().configureTestingModule({
      providers: [provideStoreWith(answer), { provide: LoginService, useValue: { isLoggedIn: () => false } }],
    });
    return TestBed.inject(FavoriteNoteService);
  };
  // The returned array goes on growing with later changes, because the subscription stays open.
  const shown = (notes: FavoriteNoteService, id = quayline!) => {
    const states: unknown[] = [];
    notes.of(id).subscribe((it) => states.push(it && [it.isVisited, it.note]));
    return states;
  };

  // Without clearing the storage, the note of one test would be the first state in the next.
  afterEach(() => {
    vi.restoreAllMocks();
    localStorage.clear();
  });

  it('stay on the device', async () => {
    const notes = start();
    const states = shown(notes);
    await lastValueFrom(notes.change(quayline!, { note: 'Too wide?' }));
    await lastValueFrom(notes.change(halvoro!, { note: 'Quiet' }));
    await lastValueFrom(notes.change(quayline!, { isVisited: true }));
    // The change to the other exhibitor's note adds no state here, and marking the visit keeps the
    // text written before.
    expect(states).toEqual([
      [false, ''],
      [false, 'Too wide?'],
      [true, 'Too wide?'],
    ]);
    const later = start();
    expect([shown(later), shown(later, halvoro)]).toEqual([[[true, 'Too wide?']], [[false, 'Quiet']]]);
    expect(answer).not.toHaveBeenCalled();
  });

  it('are refused in words where nothing can be stored', async () => {
    const notes = start();
    const states = shown(notes);
    // The method is inherited from the prototype, so it is replaced there.
    vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
      throw new Error('full');
    });
    expect(await lastValueFrom(notes.change(quayline!, { note: 'Too wide?' }))).toMatchObject({
      status: 'ERROR',
      message: expect.any(String),
    });
    // The refused note never appears, not even for a moment.
    expect(states).toEqual([[false, '']]);
  });
});
