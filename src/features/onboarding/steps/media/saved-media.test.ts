/*
 * Follows SavedMedia through two quick changes, a failure and a retry. The mocked update records
 * each request with a Subject, so the test decides when and how each one is answered.
 */
import { TestBed } from '@angular/core/testing';
import { AccountService } from '@repositories/account/account.service';
import { type Portfolio, portfolio } from '@repositories/media/media-gallery';
import { BehaviorSubject, Subject } from 'rxjs';
import { SavedMedia } from './saved-media';

it('saves one change after the other, and keeps the last one if it fails', async () => {
  const documents = (name: string): Portfolio =>
    portfolio({ config: {}, items: [{ portfolioItemType: 'DOCUMENT', preview: { fileId: name, name } }] }, '');
  const account = new BehaviorSubject({ portfolio: documents('old') });
  const sent: { readonly changes: object; readonly answer: Subject<object> }[] = [];
  // The push returns the new length, so one less is the index of the new entry: the first call
  // returns the answer of sent[0].
  const update = (changes: object) => sent[sent.push({ changes, answer: new Subject() }) - 1]!.answer;
  TestBed.configureTestingModule({ providers: [{ provide: AccountService, useValue: { account, update } }] });
  const media = TestBed.runInInjectionContext(() => new SavedMedia('portfolio'));
  const state = () => [media.list()?.items[0]?.fileId, media.isSaving(), !!media.error(), sent.length];
  const end = (index: number, status: string) => {
    sent[index]!.answer.next({ status });
    sent[index]!.answer.complete();
    // After the first answer the second change is being sent, so saving goes on; after the later
    // ones it is over.
    return vi.waitFor(() => expect(media.isSaving()).toBe(index === 0));
  };

  media.save(documents('a'));
  media.save(documents('b'));
  // The list shows 'b' at once, though only 'a' has been sent.
  expect(state()).toEqual(['b', true, false, 1]);
  await end(0, 'SUCCESS');
  expect(state()).toEqual(['b', true, false, 2]);
  await end(1, 'ERROR');
  expect(state()).toEqual(['b', false, true, 2]);
  media.tryAgain();
  expect(sent[2]!.changes).toEqual({ portfolio: [expect.objectContaining({ action: 'KEEP_DOCUMENT', fileId: 'b' })] });
  // The account changes before the save ends, so the list turns from 'b' to 'stored' when the
  // unsaved change is dropped.
  account.next({ portfolio: documents('stored') });
  await end(2, 'SUCCESS');
  expect(state()).toEqual(['stored', false, false, 3]);
});
