/*
 * Tests the notes on the page of a favourite against a fake notes service whose stored values and
 * answers the test controls. The first test presses the checkbox faster than the backend answers
 * and changes the favourite in between; the second goes through the states of loading.
 */
import { TestBed } from '@angular/core/testing';
import { OrgProfileId } from '@core/ids/org-ids';
import type { Mutation } from '@core/store/mutation';
import type { OrgFavoriteId } from '@repositories/favorite/favorite-note.api';
import { FavoriteNoteService } from '@repositories/favorite/favorite-note.service';
import { BehaviorSubject, Subject } from 'rxjs';
import { ErrorNotificationService } from '../error-notification/error-notification.service';
import { provideIcons } from '../icons/icon-registry.service';
import { FavoriteNotesComponent } from './favorite-notes.component';

it('"Visited" shows the last press on this favourite, and after a failure what is stored', async () => {
  const notes = (isVisited: boolean) => ({ isVisited, note: '', isNormal: () => true });
  // These stored values stay false throughout the test, so a ticked box can come from a press
  // alone.
  const held = { 'PROFILE:ada': new BehaviorSubject(notes(false)), 'PROFILE:ben': new BehaviorSubject(notes(false)) };
  const of = ({ key }: OrgFavoriteId) => held[key as keyof typeof held];
  const answers: Subject<Mutation>[] = [];
  // Each change gets a subject of its own, which stays open until `answer` ends it. `push` returns
  // the new length, so the index less one is the subject just added.
  const change = vi.fn(() => answers[answers.push(new Subject()) - 1]!);
  TestBed.configureTestingModule({ providers: [provideIcons(), { provide: FavoriteNoteService, useValue: { of, change } }] });
  const popup = vi.spyOn(TestBed.inject(ErrorNotificationService), 'showErrorPopup').mockResolvedValue();
  const fixture = TestBed.createComponent(FavoriteNotesComponent);
  const box = () => (fixture.nativeElement as HTMLElement).querySelector<HTMLInputElement>('input[type=checkbox]')!;
  // Sets both required inputs before the first rendering, as reading a required input that has no
  // value throws.
  const show = async (profileId: string) => {
    fixture.componentRef.setInput('of', OrgProfileId.make('expo', profileId));
    fixture.componentRef.setInput('name', profileId);
    await fixture.whenStable();
    return box().checked;
  };
  const press = async () => {
    box().click();
    await fixture.whenStable();
    return box().checked;
  };
  // Ends the oldest change that is still open, so answers arrive in the order of the presses.
  const answer = (mutation: Mutation) => {
    const next = answers.shift()!;
    next.next(mutation);
    next.complete();
  };

  await show('ada');
  expect([await press(), await press(), await press()]).toEqual([true, false, true]);
  // The press on ada must not show on ben, but must still be there on the way back, as its answer
  // is pending.
  expect([await show('ben'), await show('ada')]).toEqual([false, true]);
  // These belong to the first two presses. The third has replaced them, so neither answer may
  // clear it, and the box stays ticked.
  answer({ status: 'SUCCESS', model: undefined });
  answer({ status: 'SUCCESS', model: undefined });
  await fixture.whenStable();
  expect(box().checked).toBe(true);
  // Now the last press fails: it is dropped, and the stored false shows again.
  answer({ status: 'ERROR', message: 'Not now' });
  await expect.poll(() => box().checked).toBe(false);
  expect(popup).toHaveBeenCalledWith('Not now');
});

it('says that notes could not be loaded, in place of controls', async () => {
  const unread = { isNormal: () => false, isSpecialExists: () => false, isSpecialNetwork: () => true };
  const held = new BehaviorSubject<object | undefined>(undefined);
  TestBed.configureTestingModule({ providers: [provideIcons(), { provide: FavoriteNoteService, useValue: { of: () => held } }] });
  const fixture = TestBed.createComponent(FavoriteNotesComponent);
  fixture.componentRef.setInput('of', OrgProfileId.make('expo', 'ada'));
  fixture.componentRef.setInput('name', 'Ada');
  const texts: string[] = [];
  // Not yet loaded, failed, then loaded. A missing value is not a failure, so the message belongs
  // to the second step alone, and it goes away when notes arrive after all.
  for (const notes of [undefined, unread, { isVisited: false, note: '', isNormal: () => true }]) {
    held.next(notes);
    await fixture.whenStable();
    texts.push((fixture.nativeElement as HTMLElement).textContent);
  }
  expect(texts.map((it) => it.includes('could not be loaded'))).toEqual([false, true, false]);
  expect(texts[1]).not.toContain('Add a note');
});
