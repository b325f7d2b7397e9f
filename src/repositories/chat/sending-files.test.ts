/*
 * Runs the real sending and list services against a simulated backend, storage and device, with
 * fake timers. A test sends files, then ends or fails the recorded uploads by hand and answers the
 * requests that wait in `backend.waiting`. `steps` records the calls for temporary files, and
 * `shown` has the list as the user sees it, newest first. `start` can be called again within a
 * test to play a restart, which `device` outlives. Since much of the work goes on in promises,
 * `settled` has to be awaited before their effects are checked.
 */
import { TestBed } from '@angular/core/testing';
import type { KeptFile } from '@core/cache/cache-database';
import { KeptFilesService } from '@core/cache/kept-files.service';
import { OutageError } from '@core/requests/outage';
import { AuthPersistenceService } from '@core/session/auth-persistence.service';
import { Observable } from 'rxjs';
import { FileStorageService } from '../file/file-storage.service';
import { tempFileApi } from '../file/temp-file.api';
import type { BlurbModel } from './blurb-model';
import { BlurbService } from './blurb.service';
import { ChatBackend } from './chat-backend.testing';
import { ChatSendService } from './chat-send.service';

/**
 * One call of `put`, with the controls by which a test plays the storage: it reports a fraction,
 * completes, or breaks off with an error of its choice.
 */
interface Upload {
  readonly name: string;
  readonly progress: (fraction: number) => void;
  readonly end: () => void;
  readonly fail: (error: Error) => void;
  readonly isAbandoned: () => boolean;
}

/** The backend writes them in two forms. */
const fileTypes: Readonly<Record<string, string>> = { 'hall.png': 'IMAGE', 'yard.png': 'FileType.IMAGE', 'tour.mp4': 'FileType.VIDEO' };

describe('sending files', () => {
  let backend: ChatBackend;
  let shown: readonly BlurbModel[];
  /** Those that the storage has received. */
  let uploads: Upload[];
  let steps: string[];
  let device: Map<string, readonly KeptFile[]>;
  let hasRoom: boolean;
  // While this promise is pending, the device has not finished keeping the files; undefined means
  // that it takes no time.
  let isWritten: Promise<void> | undefined;

  const sending = () => TestBed.inject(ChatSendService);
  // Moves the clock by nothing, but lets pending promises and timers that are already due run.
  const settled = () => vi.advanceTimersByTimeAsync(0);
  const file = (name: string, caption = '') => ({ caption, filename: name, blob: new File([name], name), isOriginal: false });
  const send = async (...names: readonly string[]) => {
    sending().sendFiles(
      backend.chatId,
      'Here they are',
      names.map((it) => file(it, `Caption of ${it}`)),
    );
    await settled();
  };
  // The status, the error and the rounded percentage of the newest message. It is empty if that
  // message has no files, as after it was replaced by the real one.
  const state = () => {
    const { progress, ...blurb } = shown[0]!;
    return 'files' in blurb ? [progress?.status, progress?.error, Math.round(blurb.files.totalPercent())] : [];
  };
  // The default is looked up at the time of the call, so repeated calls end one upload after the
  // other as each new one begins.
  const end = async (upload = uploads.at(-1)!) => {
    upload.end();
    await settled();
  };

  beforeEach(() => {
    vi.useFakeTimers();
    localStorage.clear();
    [uploads, steps, device, hasRoom, isWritten] = [[], [], new Map(), true, undefined];
    backend = new ChatBackend();
    backend.write('Hello');
    // Answers the requests for temporary files at once and returns undefined for all other
    // addresses.
    backend.override = (url, request) => {
      // The request that creates a file has no id yet. As its `put` comes later, the count of
      // uploads plus one gives the new id: t1 while there are none.
      const { tempFileId = `t${uploads.length + 1}`, name } = request as unknown as {
        readonly tempFileId?: string;
        readonly name?: string;
      };
      if (!Object.values(tempFileApi).some((it) => it.url === url)) return undefined;
      // The last part of the address names the step, as in "create t1". Only the request that adds
      // the file has a name, which then stands in place of the id.
      steps.push(`${url.split('/').at(-1)} ${name ?? tempFileId}`);
      const isStored = url === tempFileApi.add.url;
      // One answer serves all the steps. The stored file is in it only for the last one, and its
      // id is the file's name, by which the tests recognise it in the message.
      return {
        success: true,
        tempFileId,
        filename: tempFileId,
        fileType: 'BINARY',
        ...(isStored && { file: { fileId: name, fileType: fileTypes[name!] ?? 'BINARY' } }),
      };
    };
    start();
  });

  /** Opens the app: nothing stays but what the device keeps. */
  function start(): void {
    backend.loadPage();
    const put = (name: string) =>
      new Observable<number>((observer) => {
        // Recorded on subscription, so a stream that nobody listens to does not count as an
        // upload.
        steps.push(`put ${name}`);
        let isAbandoned = false;
        const fail = (error: Error) => observer.error(error);
        const progress = (fraction: number) => observer.next(fraction);
        uploads.push({ name, progress, fail, end: () => observer.complete(), isAbandoned: () => isAbandoned });
        // RxJS runs this teardown after an end or an error too, so `isAbandoned` tells something
        // only while the upload is still open.
        return () => (isAbandoned = true);
      });
    // TestBed takes overrides only until the first `inject`, so both have to stand before the list
    // is asked for.
    TestBed.overrideProvider(FileStorageService, { useValue: { put } });
    const kept = {
      keep: async (id: string, files: readonly KeptFile[]) => {
        await isWritten;
        // `Map.set` returns the map, hence true once the files are kept; without room nothing is
        // stored and the answer is false.
        return hasRoom && !!device.set(id, files);
      },
      take: async (id: string) => device.get(id),
      drop: (id: string) => device.delete(id),
      tidyUp: () => undefined,
    };
    TestBed.overrideProvider(KeptFilesService, { useValue: kept });
    TestBed.inject(BlurbService)
      .blurbs(backend.chatId)
      .subscribe(({ array }) => (shown = array));
  }

  afterEach(() => vi.useRealTimers());

  it('stores one after the other, and then sends all with the text in one request', async () => {
    await send('plan.pdf', 'list.txt');
    expect(state()).toEqual(['SENDING', undefined, 3]);
    uploads[0]!.progress(1);
    // The first of two files is through, which makes half of the whole.
    expect(state()).toEqual(['SENDING', undefined, 50]);
    await end();
    // The first file is stored, but the message must not leave before the second one is.
    expect(backend.waiting).toEqual([]);
    await end();
    expect(steps).toEqual([
      ...['create t1', 'put t1', 'finish t1', 'add plan.pdf'],
      ...['create t2', 'put t2', 'finish t2', 'add list.txt'],
    ]);
    expect(backend.waiting[0]?.request).toMatchObject({
      blurbs: [
        { blurbType: 'TEXT', preview: 'Here they are' },
        { blurbType: 'FILE', fileId: 'plan.pdf', caption: 'Caption of plan.pdf' },
        { blurbType: 'FILE', fileId: 'list.txt', caption: 'Caption of list.txt' },
      ],
    });
  });

  it('sends pictures and videos as such', async () => {
    await send(...Object.keys(fileTypes));
    for (let i = 0; i < 3; i++) await end();
    // Both spellings of the type, with and without the prefix, must lead to the same kind of
    // message.
    expect(backend.waiting[0]?.request).toMatchObject({
      blurbs: [{ blurbType: 'TEXT' }, { blurbType: 'IMAGE' }, { blurbType: 'IMAGE' }, { blurbType: 'VIDEO' }],
    });
  });

  it('is replaced by the messages, after what was written meanwhile', async () => {
    await send('plan.pdf');
    sending().sendText(backend.chatId, 'Look at page 2');
    const { request: text, answer: answerText } = backend.waiting.shift()!;
    const written = backend.write('Look at page 2', 'anna');
    answerText({ success: true, channel: [backend.progress(text.progressId, written), backend.arrival(written)] });
    // Puts the messages with the files at a later time than the text, which therefore stands below
    // them in the list.
    vi.advanceTimersByTime(1000);
    await end();

    const { request, answer } = backend.waiting.shift()!;
    const arrived = ['Here they are', 'Caption of plan.pdf'].map((it) => backend.write(it, 'anna'));
    // Both messages carry the same progress id. The first takes the place of the upload, and the
    // second is added to the list.
    answer({ success: true, channel: arrived.flatMap((it) => [backend.progress(request.progressId, it), backend.arrival(it)]) });
    expect(shown.map((it) => 'fulltext' in it && it.fulltext)).toEqual(['Caption of plan.pdf', 'Here they are', 'Look at page 2', 'Hello']);
  });

  it('says why it has failed, and does not upload again what is stored', async () => {
    await send('plan.pdf', 'film.mp4');
    await end();
    // An error that is no outage is shown in its own words, and a new connection does not start
    // the upload again.
    uploads[1]!.fail(new Error('This file is too large.'));
    expect(state().slice(0, 2)).toEqual(['FAILED', 'This file is too large.']);
    backend.reconnect();
    expect(uploads).toHaveLength(2);

    const { progressId } = shown[0]!.progress!;
    sending().retry(progressId);
    await settled();
    expect(state().slice(0, 2)).toEqual(['SENDING', undefined]);
    await end();
    expect(steps.filter((it) => it.startsWith('add'))).toEqual(['add plan.pdf', 'add film.mp4']);
    expect(backend.waiting.map(({ request }) => request.progressId)).toEqual([progressId]);
    // Three uploads for two files: the stored one went once, the failed one twice.
    expect(uploads).toHaveLength(3);
  });

  it.each([
    ['when the connection is back', () => backend.reconnect()],
    ['a while after an outage that nothing else has noticed', () => vi.advanceTimersByTime(30_000)],
  ])('goes on %s', async (_, reconnect) => {
    const { override } = backend;
    await send('plan.pdf');
    // From here on the requests for temporary files fail as well, so nothing can go on before the
    // old answers are restored.
    backend.override = () => ({ success: false, isOutage: true });
    uploads[0]!.fail(new OutageError());
    expect(state().slice(0, 2)).toEqual(['FAILED', 'It will be sent as soon as you are connected.']);
    backend.override = override;
    reconnect();
    await settled();
    await end();
    expect(backend.waiting).toHaveLength(1);
  });

  it('goes on after the app was closed, in the order in which the user has sent them, and once', async () => {
    for (const name of ['hall.png', 'yard.png']) await send(name);
    const { override } = backend;
    backend.override = () => ({ success: false, isOutage: true });
    // They fail in reverse, so that the order after the restart cannot come from the order of the
    // failures.
    for (const { fail } of [...uploads].reverse()) fail(new OutageError());
    expect(state().slice(0, 2)).toEqual(['FAILED', 'It will be sent as soon as you are connected.']);
    // The list is newest first, so it is turned round to give the order of sending; "Hello" has no
    // progress and drops out.
    const ids = shown.flatMap(({ progress }) => progress?.progressId ?? []).reverse();
    backend.override = override;
    uploads = [];
    start();
    await settled();
    expect(uploads).toHaveLength(2);
    // The second message is ready first, yet it has to wait for the files of the first.
    await end(uploads[1]);
    expect(backend.waiting).toEqual([]);
    await end(uploads[0]);
    expect(backend.waiting).toHaveLength(1);
    for (const [i, progressId] of ids.entries()) {
      // Answered requests are left in the array here, so the second one appears at index 1 once
      // the first has its answer.
      const { request, answer } = backend.waiting[i]!;
      expect(request).toMatchObject({ progressId, blurbs: [{ preview: 'Here they are' }, { fileId: ['hall.png', 'yard.png'][i] }] });
      answer({ success: true });
    }
    start();
    await settled();
    // After one more restart no upload is added, nothing waits to be sent, and the device has let
    // go of the files.
    expect([uploads.length, backend.waiting.length, device.size]).toEqual([2, 0, 0]);
  });

  it.each([
    ['an outage', () => backend.reconnect()],
    ['a restart', () => start()],
    [
      'a restart before the connection is back',
      async () => {
        const { override } = backend;
        backend.override = () => ({ success: false, isOutage: true });
        start();
        await settled();
        // The text is tried again after the restart and meets the same outage. `splice(0)` empties
        // the queue first, so requests that an answer sets off are not mixed with these.
        for (const { answer } of backend.waiting.splice(0)) answer({ success: false, isOutage: true });
        backend.override = override;
        backend.reconnect();
      },
    ],
  ])('lets no text overtake them that was held up as well, by %s, and shows all as the others see them', async (_, goOn) => {
    const { override } = backend;
    // The outage comes before the files are sent, so creating the temporary file already fails and
    // no `put` begins. That makes this message one that was held up.
    backend.override = () => ({ success: false, isOutage: true });
    await send('hall.png');
    sending().sendText(backend.chatId, 'The left one is mine');
    backend.waiting.shift()!.answer({ success: false, isOutage: true });
    backend.override = override;
    await goOn();
    await settled();
    sending().sendText(backend.chatId, 'Is it?');
    expect(backend.waiting).toEqual([]);
    await end();
    const order = () => shown.map((it) => ('files' in it ? 'files' : 'fulltext' in it && it.fulltext)).reverse();
    expect(order()).toEqual(['Hello', 'files', 'The left one is mine', 'Is it?']);
    // Each answer lets the next message go, so the loop runs until the queue is empty. The second
    // in between gives the messages distinct times.
    while (backend.waiting.length) {
      vi.advanceTimersByTime(1000);
      const { request, answer } = backend.waiting.shift()!;
      const written = (request.blurb ? [request.blurb.preview] : ['Here they are', 'hall.png']).map((it) => backend.write(it, 'anna'));
      answer({ success: true, channel: written.flatMap((it) => [backend.progress(request.progressId, it), backend.arrival(it)]) });
    }
    expect(order()).toEqual(['Hello', 'Here they are', 'hall.png', 'The left one is mine', 'Is it?']);
    // The order on the screen has to be that in which the backend has received them.
    expect(backend.messages.map(({ preview }) => preview)).toEqual(order());
  });

  it('lets texts overtake an upload that had begun before the outage', async () => {
    await send('tour.mp4');
    sending().sendText(backend.chatId, 'One');
    backend.waiting.shift()!.answer({ success: false, isOutage: true });
    // Here `put` was already running when the connection broke, unlike in the test before, so the
    // files do not hold back the texts.
    uploads[0]!.fail(new OutageError());
    backend.reconnect();
    await settled();
    sending().sendText(backend.chatId, 'Two');
    const sent: unknown[] = [];
    // Fails if no request is waiting, so each call also checks that the answer before it has let
    // the next message go.
    const accept = () => {
      const { request, answer } = backend.waiting.shift()!;
      sent.push(request.blurb?.preview ?? 'files');
      answer({ success: true });
    };
    accept();
    accept();
    await end();
    accept();
    expect([sent, backend.waiting]).toEqual([['One', 'Two', 'files'], []]);
  });

  it('promises to send files after a restart as soon as the device keeps them', async () => {
    let write = () => {};
    // The promise runs its function at once, so `write` is the real one before anything is sent.
    isWritten = new Promise((resolve) => (write = resolve));
    backend.override = () => ({ success: false, isOutage: true });
    await send('plan.pdf');
    expect(state()[1]).toMatch(/if you leave the app open/);
    write();
    await settled();
    expect(state()[1]).toBe('It will be sent as soon as you are connected.');
  });

  it('asks for files again that the device had no room for, and promises no more before', async () => {
    hasRoom = false;
    await send('tour.mp4');
    backend.override = () => ({ success: false, isOutage: true });
    uploads[0]!.fail(new OutageError());
    expect(state()[1]).toMatch(/if you leave the app open/);
    backend.override = undefined;
    start();
    await settled();
    const { progressId } = shown[0]!.progress!;
    // The first round looks at the state after the restart, the second after another try, which
    // cannot bring the files back.
    for (const act of [() => undefined, () => sending().retry(progressId)]) {
      act();
      await settled();
      expect(shown[0]!.progress).toMatchObject({ status: 'FAILED', error: 'Please choose the file again.', hasLostFiles: true });
    }
    // The one upload is from before the restart. `dispatchEvent` gives true when nobody has
    // cancelled the event, so a message without its files does not keep the user from leaving.
    expect([uploads.length, dispatchEvent(new Event('beforeunload', { cancelable: true }))]).toEqual([1, true]);
    sending().remove(progressId);
    start();
    await settled();
    // Only "Hello" is left, so the removal has outlasted the restart.
    expect(shown).toHaveLength(1);
  });

  it('gives up files that never get through, until the user tries again', async () => {
    await send('film.mp4');
    for (const count of [1, 2, 3]) {
      expect([state()[0], uploads.length]).toEqual(['SENDING', count]);
      // Reconnecting before the failure means that no further reconnection is needed for the next
      // try. It must also leave the running upload alone, which is checked while that is still
      // open.
      backend.reconnect();
      expect(uploads.at(-1)!.isAbandoned()).toBe(false);
      uploads.at(-1)!.fail(new OutageError());
      await settled();
    }
    expect(state()[0]).toBe('FAILED');
    expect(state()[1]).toMatch(/although you are connected/);
    backend.reconnect();
    await settled();
    // After three failures a new connection is not enough to begin a fourth upload.
    expect(uploads).toHaveLength(3);
    sending().retry(shown[0]!.progress!.progressId);
    await settled();
    uploads[3]!.fail(new OutageError());
    await settled();
    // One failure after the user's retry does not end it again, so the earlier three no longer
    // count.
    expect(state()[0]).toBe('SENDING');
  });

  it('goes on at once when the upload ends only after the connection is back', async () => {
    await send('plan.pdf');
    // The connection is back before the upload notices the outage. No later event would wake it,
    // so the failure itself has to start the next try.
    backend.reconnect();
    uploads[0]!.fail(new OutageError());
    await settled();
    expect(state()[0]).toBe('SENDING');
    await end();
    expect(backend.waiting).toHaveLength(1);
  });

  it('can be taken back while the files are being uploaded', async () => {
    await send('plan.pdf');
    // `dispatchEvent` returns false when a listener has called `preventDefault`, which is how a
    // page asks before it is left.
    const isHeldBack = () => !dispatchEvent(new Event('beforeunload', { cancelable: true }));
    expect(isHeldBack()).toBe(true);
    const session = TestBed.inject(AuthPersistenceService);
    session.isLoggedOut = true;
    // After logging out, the unfinished upload no longer holds the page.
    expect(isHeldBack()).toBe(false);
    session.isLoggedOut = false;
    sending().remove(shown[0]!.progress!.progressId);
    expect([shown.length, uploads[0]!.isAbandoned(), isHeldBack()]).toEqual([1, true, false]);
    // Gives a request that the removal failed to stop the chance to show up.
    await settled();
    expect(backend.waiting).toEqual([]);
  });
});
