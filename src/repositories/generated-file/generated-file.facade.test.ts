/*
 * Plays one export through `GeneratedFileFacade` with a fake `post` that records the calls and
 * leaves each open until the test answers it. That lets answers arrive out of order, fail or come
 * late, while fake timers control the wait before a retry.
 */
import { TestBed } from '@angular/core/testing';
import { SpreadsheetFormat } from '@core/files/org-export.api';
import { IncomingMessageService } from '@core/messages/incoming-message.service';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { Subject } from 'rxjs';
import type { GeneratedFileJson } from './generated-file.api';
import { GeneratedFileFacade } from './generated-file.facade';

afterEach(() => vi.useRealTimers());

it('follows an export until its file is fetched, whatever older answers say, and although some are lost', () => {
  vi.useFakeTimers();
  const asked: { url: string; answer: Subject<object> }[] = [];
  // `push` returns the new length, so one less is the index of the call just recorded.
  const post = ({ url }: { url: string }) => asked[asked.push({ url, answer: new Subject() }) - 1]!.answer;
  TestBed.configureTestingModule({ providers: [provideStoreWith(), { provide: HttpApiCallService, useValue: { post } }] });
  const files = TestBed.inject(GeneratedFileFacade);
  const [active, isActive]: [string[], boolean[]] = [[], []];
  files.active.subscribe((all) => active.push(all.map(({ name, state }) => `${name} ${state.split('.')[1]}`).join()));
  files.isActive.subscribe((it) => isActive.push(it));
  const json = (state: GeneratedFileJson['state']) => ({ tempFileId: 'a', filename: 'sessions.xlsx', state });
  const answer = (i: number, reply: object) => {
    asked[i]!.answer.next({ success: true, ...reply });
    asked[i]!.answer.complete();
  };

  files.reload();
  files.generate('lectureCsv', 'expo', SpreadsheetFormat.XLSX);
  // The success puts the file in the list and starts a new read, which drops the one still open
  // from `reload`.
  answer(1, { generatedFile: json('IN_PROGRESS') });
  // This answer belongs to the dropped read. If it counted, its empty list would remove the file
  // and add another '' to `active`.
  answer(0, { generatedFiles: [] });
  for (const state of ['READY', 'FETCHED'] as const) {
    TestBed.inject(IncomingMessageService).handleReply([{ type: 'GENERATED_FILE_CHANGE', data: {} }]);
    // The first read after each message fails, and the read is repeated within the two seconds
    // that follow, so the last call is then a new one.
    answer(asked.length - 1, { success: false });
    vi.advanceTimersByTime(2_000);
    answer(asked.length - 1, { generatedFiles: [json(state)] });
  }
  expect(active).toEqual(['', 'sessions.xlsx IN_PROGRESS', 'sessions.xlsx READY', '']);
  // READY already ends the activity; `distinctUntilChanged` swallows the second false, which comes
  // with FETCHED.
  expect(isActive).toEqual([false, true, false]);
});
