/*
 * Checks that the picker shows its alert only after loading has failed, not while the answer is
 * still open.
 */
import { TestBed } from '@angular/core/testing';
import { MatIconTestingModule } from '@angular/material/icon/testing';
import Database from 'emoji-picker-element/database.js';
import { EmojiPickerComponent } from './emoji-picker.component';

it('says that there are no emoji once that is certain', async () => {
  // Opening never calls back, so the mocked group query alone decides the outcome.
  vi.stubGlobal('indexedDB', { open: () => ({}) });
  let fail = (): void => undefined;
  // The promise runs its function at once, so `fail` already rejects it when the test calls it.
  vi.spyOn(Database.prototype, 'getEmojiByGroup').mockReturnValue(new Promise((_, reject) => (fail = () => reject(new Error('offline')))));
  TestBed.configureTestingModule({ imports: [MatIconTestingModule] });
  const fixture = TestBed.createComponent(EmojiPickerComponent);
  const alert = () => (fixture.nativeElement as HTMLElement).querySelector('[role=alert]');
  await fixture.whenStable();
  expect(alert()).toBeNull();
  fail();
  await vi.waitFor(() => expect(alert()).not.toBeNull());
});
