/*
 * Runs the chat search service against a canned backend reply and checks what callers get. The
 * first table follows a hit from its HTML snippet to text runs, the second follows the neighbours
 * of a found message to a sorted list, an empty one or undefined.
 */
import { TestBed } from '@angular/core/testing';
import { ChatBlurbId, ChatId } from '@core/ids/chat-id';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { firstValueFrom } from 'rxjs';
import { SearchContextReason } from './chat-search.api';
import { ChatSearchService } from './chat-search.service';

const chatId = ChatId.fromGroupId('crew');

function answerWith(reply: object): ChatSearchService {
  TestBed.configureTestingModule({ providers: provideStoreWith(() => reply) });
  return TestBed.inject(ChatSearchService);
}

// In the last row U+202E would reverse the letters after it, so that the name seemed to end in
// "pdf"; for a FILE hit it must be gone.
it.each([
  ['<span>a <b>van</b> for &lt;b&gt;you&lt;/b&gt;</span>', 'a [van] for <b>you</b>'],
  ['<img src="x" onerror="alert(1)">a <a href="javascript:alert(1)">van</a>', 'a van'],
  ['<span><b>Van</b> \u202Efdp.exe</span>', '[Van] fdp.exe', 'FILE'],
])('shows the text of the snippet %j, and what was found in it', async (snippet, shown, blurbType = 'TEXT') => {
  const found = { chatId: `${chatId}`, blurbId: '7', accountId: 'ben', blurbType, time: 5, snippet, snippets: [] };
  // This hit stands first in the reply, yet only the other one may arrive: one unreadable hit must
  // not cost the rest of the page.
  const inUnknownKind = { ...found, chatId: 'CIRCLE-crew' };
  const service = answerWith({ success: true, blurbs: [inUnknownKind, found], cursor: null });
  const { array, status } = await firstValueFrom(service.searchBuilder(null, 'test').start({ text: 'van' }));
  expect(status).toBe('COMPLETE');
  expect(array).toMatchObject([{ chatBlurbId: ChatBlurbId.make(chatId, '7'), time: new Date(5) }]);
  expect(array[0]!.snippet.map((run) => (run.isMatch ? `[${run.text}]` : run.text)).join('')).toBe(shown);
});

const message = (blurbId: string, time: number) => ({ blurbType: 'TEXT', blurbId, accountId: 'ben', time, preview: blurbId });

// Message 7 is asked for in each row. The first reply lists 6 before 7, so the expected order
// proves the sorting.
it.each([
  ['the newest first', { success: true, blurbs: [message('6', 6), message('7', 7)] }, ['7', '6']],
  ['nothing if the message is not among them', { success: true, blurbs: [message('6', 6)] }, []],
  ['nothing if the message is gone', { success: false, reason: SearchContextReason.NOT_FOUND }, []],
  ['nothing if the user has left the chat', { success: false, reason: SearchContextReason.FORBIDDEN }, []],
  ['a failure without a connection', { success: false }, undefined],
])('gives the messages around a found one: %s', async (_, reply, ids) => {
  const blurbs = await firstValueFrom(answerWith(reply).context(ChatBlurbId.make(chatId, '7'), 'van'));
  expect(blurbs?.map(({ blurbId }) => blurbId)).toEqual(ids);
});
