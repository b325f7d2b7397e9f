/*
 * Sends texts through the service to a fake backend and compares what the chat shows after each
 * step. A sent text lies in `backend.waiting` until `accept`, `refuse` or the test itself answers
 * it; pushes and reconnections can come in between. `shown` has what the chat emitted last, so
 * expectations follow a step without awaiting anything. `loadPage` throws all services away, so
 * `open` has to be called again after it.
 */
import { TestBed } from '@angular/core/testing';
import type { BlurbModel } from './blurb-model';
import { BlurbService } from './blurb.service';
import { ChatBackend } from './chat-backend.testing';
import { ChatSendService } from './chat-send.service';
import type { BlurbJson } from './chat.api';

describe('sending texts', () => {
  let backend: ChatBackend;
  let shown: readonly BlurbModel[];

  const send = (text: string) => TestBed.inject(ChatSendService).sendText(backend.chatId, text);
  // The newest comes first. A text with no status behind it is no longer being sent.
  const texts = () => shown.map((it) => ('fulltext' in it ? it.fulltext : '') + (it.progress ? `: ${it.progress.status}` : ''));
  const open = () =>
    TestBed.inject(BlurbService)
      .blurbs(backend.chatId)
      .subscribe(({ array }) => (shown = array));

  /** The backend takes the text that has waited longest, or has taken it before, and answers. */
  const accept = (taken?: BlurbJson) => {
    const { request, answer } = backend.waiting.shift()!;
    const blurb = taken ?? backend.write(request.blurb.preview, 'anna');
    answer({ success: true, channel: [backend.progress(request.progressId, blurb), backend.arrival(blurb)] });
    return request.blurb.preview;
  };
  const refuse = () => {
    const { request, answer } = backend.waiting.shift()!;
    // By its reason the service tells a refusal, which a reconnection does not send again, from an
    // answer that was lost.
    answer({ success: false, reason: 'AddBlurbReason.FORBIDDEN' });
    return request;
  };

  beforeEach(() => {
    vi.useFakeTimers();
    localStorage.clear();
    backend = new ChatBackend();
    backend.write('Hello');
    backend.loadPage();
    open();
  });

  afterEach(() => vi.useRealTimers());

  // P: CHAT_PROGRESS, M: CHAT_MESSAGE, A: the answer, with the messages that it carries.
  it.each([
    'APM',
    'AMP',
    'P M A',
    'M P A',
    'M A P',
    'P A M',
    'A P M',
    'A M P',
    'M APM',
    'P M APM P M',
    'M P APM M P',
    'A',
    'AP',
    'AM',
    'M A',
    'P A',
  ])('shows a text once, and always in its place: %s', (order) => {
    send('Coffee?');
    expect(texts()).toEqual(['Coffee?: SENDING', 'Hello']);
    const [{ time, trackBy }] = shown as [BlurbModel];
    // Ben's message is 100 ms after the shown text, and the backend's copy of the text 200 ms. By
    // the backend's times 'Coffee?' would jump above 'At ten!', but it has to stay where the user
    // saw it.
    backend.push(backend.arrival(backend.write('At ten!', 'ben', time.getTime() + 100)));

    const [{ request, answer }] = backend.waiting as [(typeof backend.waiting)[0]];
    const blurb = backend.write('Coffee?', 'anna', time.getTime() + 200);
    const messages = { P: backend.progress(request.progressId, blurb), M: backend.arrival(blurb) };
    // Each group between spaces is one delivery. In 'P M APM P M' both messages are pushed, come
    // again with the answer, and are pushed once more.
    for (const [first, ...rest] of order.split(' ')) {
      if (first === 'A') answer({ success: true, channel: rest.map((it) => messages[it as 'P' | 'M']) });
      else backend.push(messages[first as 'P' | 'M']);
      expect(texts().map((it) => it.replace(': SENDING', ''))).toEqual(['At ten!', 'Coffee?', 'Hello']);
      expect(shown[1]).toMatchObject({ time, trackBy });
    }
    // For 'A' alone no message tells the id, so it has to come from reading the chat after the
    // success.
    expect(shown[1]).toMatchObject({ blurbId: blurb.blurbId, isMyself: true });
    expect(shown[1]?.progress).toBeUndefined();
    expect(backend.waiting).toHaveLength(1);
  });

  it('shows a text once that the chat brings after an outage, before the request has its answer', () => {
    send('Coffee?');
    const { request, answer } = backend.waiting[0]!;
    backend.push(backend.progress(request.progressId, backend.write('Coffee?', 'anna')));
    backend.reconnect();
    expect(texts()).toEqual(['Coffee?', 'Hello']);
    // CHAT_PROGRESS has already settled the text, so a failed answer neither marks it as failed
    // nor sends it again.
    answer({ success: false });
    expect([texts(), backend.waiting.length]).toEqual([['Coffee?', 'Hello'], 1]);
  });

  it('keeps the order of texts that are sent quickly, also of equal ones', () => {
    const written = ['1', '2', '2', '3', '4', '5'];
    written.forEach(send);
    // The others wait for the answer to the first. Each answer makes the service post the next one
    // at once, which keeps the loop below going.
    expect(backend.waiting).toHaveLength(1);
    const arrived: string[] = [];
    while (backend.waiting.length) {
      arrived.push(accept());
      expect(texts().map((it) => it[0])).toEqual([...written].reverse().concat('H'));
    }
    expect(arrived).toEqual(written);
    expect(texts()).toEqual([...written].reverse().concat('Hello'));
    // The fake clock stands still here, so the times differ only because `stamp` goes one
    // millisecond past the latest message: with 'Hello' at T, the texts get T+1 to T+6.
    expect(new Set(shown.map(({ time }) => time.getTime())).size).toBe(shown.length);
  });

  it('shows a refusal in words; the text can be sent again as the same message, or removed', () => {
    const sending = TestBed.inject(ChatSendService);
    const failures: boolean[] = [];
    sending.hasFailure(backend.chatId).subscribe((it) => failures.push(it));
    send('Coffee?');
    const request = refuse();
    expect(texts()[0]).toBe('Coffee?: FAILED');
    expect(shown[0]?.progress?.error).toBeTruthy();
    backend.reconnect();
    expect(backend.waiting).toEqual([]);

    sending.retry(request.progressId);
    expect(texts()[0]).toBe('Coffee?: SENDING');
    expect(refuse()).toEqual(request);
    sending.remove(request.progressId);
    expect(texts()).toEqual(['Hello']);
    expect(failures).toEqual([false, true, false, true, false]);
    backend.loadPage();
    open();
    expect(texts()).toEqual(['Hello']);
  });

  it('sends texts without an answer again when the connection is back, and shows none twice', () => {
    ['1', '2', '3'].forEach(send);
    const lost = backend.waiting.shift()!;
    // The backend has it, but only the answer would tell.
    const taken = backend.write('1', 'anna');
    // Without a reason it stays open whether the text has arrived. '2' and '3' were not posted
    // yet, but fail along with it, as they must not overtake it.
    lost.answer({ success: false, message: 'No connection' });
    expect(texts()).toEqual(['3: FAILED', '2: FAILED', '1: FAILED', 'Hello']);
    expect(shown[0]?.progress?.error).toBe('No connection');

    // Ben's message gets a time a minute after the three texts, so they have to move above it when
    // they are queued again.
    vi.advanceTimersByTime(60_000);
    backend.write('Where are you?');
    backend.reconnect();
    expect(texts()).toEqual(['3: SENDING', '2: SENDING', '1: SENDING', 'Where are you?', 'Hello']);
    expect(backend.waiting[0]?.request).toEqual(lost.request);
    // The backend had '1' before Ben wrote, so it drops below his message, while '2' and '3' stay
    // above.
    accept(taken);
    expect(texts()).toEqual(['3: SENDING', '2: SENDING', 'Where are you?', '1', 'Hello']);
    accept();
    accept();
    expect(texts()).toEqual(['3', '2', 'Where are you?', '1', 'Hello']);
  });

  it('keeps unsent texts for this account when the page is loaded again, and sends them', () => {
    ['1', '2'].forEach(send);
    const sent = backend.waiting.shift()!;
    const taken = backend.write('1', 'anna');

    backend.accountId = 'ben';
    backend.loadPage();
    open();
    expect([texts(), backend.waiting]).toEqual([['1', 'Hello'], []]);

    backend.accountId = 'anna';
    backend.loadPage();
    open();
    expect(texts()).toEqual(['2: SENDING', '1: SENDING', 'Hello']);
    // The `progressId` was kept with the text, so for the backend this is the message that it
    // already has.
    expect(backend.waiting[0]?.request).toEqual(sent.request);
    accept(taken);
    accept();
    expect(texts()).toEqual(['2', '1', 'Hello']);
    backend.loadPage();
    open();
    expect([texts(), backend.waiting]).toEqual([['2', '1', 'Hello'], []]);
  });

  it.each([
    ['a message tells it', true],
    ['only the refused text leads to it', false],
  ])('sends what waits for a replaced chat to its successor: %s', (_, isTold) => {
    ['1', '2'].forEach(send);
    // In the first case the texts move while '1' is still on its way, and its refusal then no
    // longer counts. In the second, the refusal makes the service read the chat again, and that
    // answer names the successor.
    if (isTold) backend.push({ type: 'CHAT_SUPERSEDED', data: { oldChatId: `${backend.chatId}`, newChatId: 'GROUP-new' } });
    else backend.supersededBy = 'GROUP-new';
    refuse();
    send('3');
    const sent: string[] = [];
    while (backend.waiting.length) {
      const { request, answer } = backend.waiting.shift()!;
      sent.push(`${request.blurb.preview} ${request.chatId}`);
      answer({ success: true });
    }
    expect(sent).toEqual(['1 GROUP-new', '2 GROUP-new', '3 GROUP-new']);
    expect(texts()).toEqual(['Hello']);
  });
});
