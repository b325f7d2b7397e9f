import { inject, Injectable } from '@angular/core';
import type { KeptFile } from '@core/cache/cache-database';
import { KeptFilesService } from '@core/cache/kept-files.service';
import { ChatId } from '@core/ids/chat-id';
import { makeProgressId } from '@core/ids/progress-id';
import { Unfinished } from '@core/leaving/unfinished';
import { IncomingMessageService } from '@core/messages/incoming-message.service';
import { MessageType } from '@core/messages/message-type.api';
import type { Reply } from '@core/requests/call';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { NetworkConnectionStatusChangeService, OnlineFacade } from '@core/requests/online.facade';
import { OutageError } from '@core/requests/outage';
import { FileStoppedError } from '@core/requests/stopped-file.service';
import { LoginService } from '@core/session/login.service';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { SECOND } from '@core/time/time-units';
import { exhaustMap, first, merge, type Observable, skip, Subject, type Subscription, switchMap, tap, timer } from 'rxjs';
import type { UploadBlurb } from './blurb-model';
import { BlurbType } from './blurb-type';
import { ChatFileUploadService } from './chat-file-upload.service';
import { ChatStore } from './chat-store.service';
import { type ChatFilePick, ChatUploadFilesModel } from './chat-upload-files';
import { chatApi, type ChatMessages, NO_ACCOUNT_ID } from './chat.api';
import { messageFontSize, messageMarkup } from './message-markup';
import { nextToSend, type SendState, timeOf } from './next-to-send';
import type { OutgoingBlurb } from './outgoing-blurbs';
import { ReadingService } from './reading.service';
import { type UnsentText, UnsentTextsService } from './unsent-texts.service';

/** How often files are uploaded that do not get through. */
const MOST_UPLOADS = 3;
/** After an outage that nothing else has noticed. */
const PAUSE = 30 * SECOND;

const later = $localize`:@@chat_lib.send.later:It will be sent as soon as you are connected.`;
/** While the device does not keep the files. */
const laterIfOpen = $localize`:@@chat_lib.send.later_if_open:It will be sent as soon as you are connected, if you leave the app open until then.`;

/** An own message that the backend does not have yet, as far as is known. */
interface Unsent {
  blurb: OutgoingBlurb;
  state: SendState;
  upload?: Subscription;
  /** How many uploads in a row did not get through. */
  stopped?: number;
  /** A restart of the app loses nothing of its files. */
  isKept?: boolean;
  /** See `nextToSend`. */
  wasHeld?: boolean;
}

/**
 * Sends messages. Each stands in its chat at once. `nextToSend` says when its turn comes.
 * Each has a `progressId`, with which it can be sent any number of times: for the backend it stays the same message.
 *
 * The backend tells by CHAT_PROGRESS which id a message has got, and brings the message itself by CHAT_MESSAGE. Both come with the answer
 * and by the push stream, in any order. `OutgoingBlurbs` puts the real message in the place of the one that was on its way.
 */
@Injectable({ providedIn: 'root' })
export class ChatSendService {
  private readonly http = inject(HttpApiCallService);
  private readonly store = inject(ChatStore);
  private readonly reading = inject(ReadingService);
  private readonly login = inject(LoginService);
  private readonly time = inject(CurrentTimeFacade);
  private readonly device = inject(UnsentTextsService);
  private readonly files = inject(KeptFilesService);
  private readonly uploads = inject(ChatFileUploadService);

  /** By their progress ids. After a restart, files come later than texts: `timeOf` has their order. */
  private readonly unsent = new Map<string, Unsent>();
  /** After a restart: files that the device has not handed out yet. */
  private readonly awaited = new Set<UnsentText>();
  private readonly outages = new Subject<void>();

  constructor() {
    inject(IncomingMessageService).on(MessageType.CHAT_PROGRESS, ({ chatId, progressId, blurbId }: ChatMessages['CHAT_PROGRESS']) => {
      const unsent = this.unsent.get(progressId);
      if (unsent) this.putBehindOthers(unsent);
      this.store.chat(ChatId.parse(chatId)).setSentId(progressId, blurbId);
      this.setSent(progressId);
    });
    this.store.replaced.subscribe(({ from, to }) => this.move(from, to));
    for (const kept of this.device.all()) {
      if (kept.files) void this.restoreFiles(kept);
      else this.restoreText(kept);
    }
    this.files.tidyUp(() => this.device.all().map(({ progressId }) => progressId));
    const { isAnswered } = inject(NetworkConnectionStatusChangeService);
    const hasPassed = this.outages.pipe(exhaustMap(() => timer(PAUSE).pipe(switchMap(() => isAnswered.pipe(first(Boolean))))));
    const reconnections = inject(OnlineFacade).connectedAt.pipe(
      skip(1),
      tap(() => this.unsent.forEach(hold)),
    );
    merge(reconnections, hasPassed).subscribe(() => this.sendUnanswered());
    // What the device does not keep is lost with the page, and an upload is cut short.
    inject(Unfinished).add('SENDING', () => {
      const kept = this.device.all().map(({ progressId }) => progressId);
      const isLost = ({ blurb, state, isKept }: Unsent) =>
        'files' in blurb ? !isKept || !hasFailed(state) : !kept.includes(blurb.progress.progressId);
      return [...this.unsent.values()].some(isLost);
    });
  }

  sendText(chatId: ChatId, text: string): void {
    if (!text.trim()) return;
    const current = this.store.chat(chatId).successor ?? chatId;
    // Texts keep their order, also behind one that waits for files.
    const wasHeld = this.ofChat(current).some((it) => it.state === 'WAITING' && it.wasHeld && !('files' in it.blurb));
    this.add({ blurb: this.textBlurb(current, text), state: 'WAITING', wasHeld });
  }

  /** Uploads the files, and then sends them with the text. What is written meanwhile does not wait for them. */
  sendFiles(chatId: ChatId, message: string, picks: readonly ChatFilePick[]): void {
    const blurb = this.filesBlurb(chatId, message, picks);
    const { progressId } = blurb.progress;
    const unsent: Unsent = { blurb, state: 'PREPARING' };
    this.unsent.set(progressId, unsent);
    this.upload(unsent, blurb.files);
    void this.files.keep(progressId, picks).then((isKept) => {
      unsent.isKept = isKept;
      const { error } = unsent.blurb.progress;
      if (isKept && error === laterIfOpen && this.unsent.has(progressId)) this.set(unsent, 'UNANSWERED', later);
    });
  }

  /** Sends a failed message again. */
  retry(progressId: string): void {
    const unsent = this.unsent.get(progressId);
    if (!unsent || !canGoOn(unsent.state)) return;
    unsent.stopped = 0;
    this.queue(unsent);
  }

  /** Takes a failed message away, or one whose files are still being uploaded. */
  remove(progressId: string): void {
    const unsent = this.unsent.get(progressId);
    if (!unsent || (!hasFailed(unsent.state) && unsent.state !== 'PREPARING')) return;
    this.setSent(progressId);
    this.store.chat(unsent.blurb.chatId).hide(progressId);
  }

  /** Whether a message of the chat was not sent, and still waits for the user. */
  hasFailure(chatId: ChatId): Observable<boolean> {
    const chat = this.store.chat(chatId);
    return chat.select(() => chat.hasFailure());
  }

  /** What the user has written in messages that were not sent. */
  failedText(chatId: ChatId): Observable<string> {
    return this.store.chat(chatId).select(() =>
      [...this.unsent.values()]
        .filter(({ blurb, state }) => blurb.chatId === chatId && hasFailed(state))
        .map(({ blurb }) => ('files' in blurb ? blurb.files.message : blurb.fulltext))
        .filter(Boolean)
        .join('\n\n'),
    );
  }

  private restoreText({ chatId, progressId, text, time, error }: UnsentText): void {
    const blurb = this.textBlurb(ChatId.parse(chatId), text, progressId, new Date(time));
    this.add({ blurb, state: error === undefined ? 'WAITING' : 'REFUSED', wasHeld: true }, error);
  }

  /** Goes on with files that were not sent before the page was closed, unless another tab does. */
  private async restoreFiles(before: UnsentText): Promise<void> {
    const { progressId } = before;
    const goOn = () => this.awaited.delete(before) && this.sendNext(ChatId.parse(before.chatId));
    if (before.error === undefined) this.awaited.add(before);
    // Another tab can have them in hand for long.
    setTimeout(goOn, SECOND);
    const picks = await this.files.take(progressId);
    this.restoreTaken(progressId, picks);
    goOn();
  }

  private restoreTaken(progressId: string, picks: readonly KeptFile[] | undefined): void {
    const kept = this.device.all().find((it) => it.progressId === progressId);
    if (!kept) return this.files.drop(progressId);
    const { chatId, text, time, error, files = [] } = kept;
    const lost = () => files.map((filename) => ({ caption: '', filename, blob: new Blob(), isOriginal: false }));
    const blurb = this.filesBlurb(ChatId.parse(chatId), text, picks ?? lost(), progressId, new Date(time));
    const unsent: Unsent = { blurb, state: 'PREPARING', isKept: true, wasHeld: true };
    this.unsent.set(progressId, unsent);
    if (!picks) this.set(unsent, 'LOST', lostText(blurb));
    else if (error !== undefined) this.set(unsent, 'REFUSED', error);
    else this.queue(unsent);
  }

  private add(unsent: Unsent, error?: string): void {
    this.unsent.set(unsent.blurb.progress.progressId, unsent);
    this.set(unsent, unsent.state, error);
    this.sendNext(unsent.blurb.chatId);
  }

  /** Sends a message, once all its files are stored. */
  private queue(unsent: Unsent): void {
    this.putLast(unsent);
    if ('files' in unsent.blurb && !unsent.blurb.files.isComplete) return this.upload(unsent, unsent.blurb.files);
    this.set(unsent, 'WAITING');
    this.sendNext(unsent.blurb.chatId);
  }

  /**
   * Puts a message after what was written meanwhile, as it will stand for the others in the chat. Those that are sent after it follow, so that
   * they keep their order.
   */
  private putLast(unsent: Unsent): void {
    const { chatId } = unsent.blurb;
    const later = this.ofChat(chatId).filter((it) => timeOf(it) > timeOf(unsent) && (it.state === 'WAITING' || it.state === 'PREPARING'));
    for (const it of [unsent, ...later]) {
      it.blurb = { ...it.blurb, time: this.stamp(chatId) };
      this.store.chat(chatId).show(it.blurb);
    }
  }

  /** A message that does not stand where it was written may have waited since, and the files before it may have come as several messages. */
  private putBehindOthers(unsent: Unsent): void {
    if (unsent.blurb.time > unsent.blurb.firstSentAt) this.putLast(unsent);
  }

  private upload(unsent: Unsent, files: ChatUploadFilesModel): void {
    const { connection } = this.reading;
    this.set(unsent, 'PREPARING');
    unsent.upload = this.uploads.store(files).subscribe({
      next: (files) => {
        if (files.stored > (unsent.blurb as UploadBlurb).files.stored) unsent.stopped = 0;
        unsent.blurb = { ...(unsent.blurb as OutgoingBlurb & UploadBlurb), files };
        this.store.chat(unsent.blurb.chatId).show(unsent.blurb);
      },
      error: (failure: Error) => {
        const isOutage = failure instanceof OutageError;
        const isBack = isOutage && connection !== this.reading.connection;
        const isStopped = failure instanceof FileStoppedError;
        if (isStopped) unsent.stopped = (unsent.stopped ?? 0) + 1;
        if (isBack || (isStopped && unsent.stopped! < MOST_UPLOADS)) this.queue(unsent);
        else if (isOutage) this.waitForConnection(unsent);
        else this.set(unsent, 'REFUSED', failure.message);
        this.sendNext(unsent.blurb.chatId);
      },
      complete: () => this.queue(unsent),
    });
  }

  /** Shows the new state of a message, and keeps it on the device. */
  private set(unsent: Unsent, state: SendState, error?: string): void {
    const { progressId } = unsent.blurb.progress;
    unsent.state = state;
    const status = hasFailed(state) ? 'FAILED' : 'SENDING';
    unsent.blurb = { ...unsent.blurb, progress: { progressId, status, error, hasLostFiles: state === 'LOST' } };
    this.store.chat(unsent.blurb.chatId).show(unsent.blurb);
    const { blurb } = unsent;
    const content = 'files' in blurb ? { text: blurb.files.message, files: blurb.files.names() } : { text: blurb.fulltext };
    const refusal = state === 'UNANSWERED' ? undefined : error;
    this.device.put({ progressId, chatId: blurb.chatId.toString(), ...content, time: blurb.firstSentAt.getTime(), error: refusal });
  }

  private sendNext(chatId: ChatId): void {
    const awaited = [...this.awaited].filter((it) => ChatId.parse(it.chatId) === chatId).map(({ time }) => time);
    const next = nextToSend(this.ofChat(chatId), awaited);
    if (next) this.send(next);
  }

  /** In the order in which the user has sent them. The device hands out files later than texts. */
  private ofChat(chatId: ChatId): readonly Unsent[] {
    return [...this.unsent.values()].filter(({ blurb }) => blurb.chatId === chatId).sort((a, b) => timeOf(a) - timeOf(b));
  }

  private send(unsent: Unsent): void {
    const { chatId, progress } = unsent.blurb;
    const { progressId } = progress;
    const { connection } = this.reading;
    unsent.state = 'RUNNING';
    this.putBehindOthers(unsent);
    this.request(unsent.blurb).subscribe((reply) => {
      if (reply.success || !this.unsent.has(progressId)) {
        this.setSent(progressId);
        this.store.readTaken(unsent.blurb.chatId, progressId);
        if (reply.success) this.sendUnanswered();
      } else if (unsent.blurb.chatId !== chatId || (!reply.reason && connection !== this.reading.connection)) {
        // The chat was replaced meanwhile, or the connection was lost and is back.
        unsent.state = 'WAITING';
      } else if (reply.reason) {
        this.set(unsent, 'REFUSED', refusalText(reply));
        // The chat may have been replaced, or be closed to the user.
        if (isClosed(reply)) this.store.readAgain(chatId);
      } else {
        // Those that wait would fail as well, or arrive before this one.
        for (const it of this.ofChat(chatId).filter((it) => it === unsent || it.state === 'WAITING')) {
          if (reply.isOutage) this.waitForConnection(it);
          else this.set(it, 'UNANSWERED', reply.message);
        }
      }
      this.sendNext(unsent.blurb.chatId);
    });
  }

  private request(blurb: OutgoingBlurb): Observable<Reply<object, string>> {
    const { chatId, progress } = blurb;
    const message = { chatId: chatId.toString(), progressId: progress.progressId };
    if ('files' in blurb) return this.http.post(chatApi.addFilesBlurb, { ...message, blurbs: blurb.files.blurbJson() });
    return this.http.post(chatApi.addBlurb, { ...message, blurb: { blurbType: 'TEXT', preview: blurb.fulltext, fulltext: null } });
  }

  /** The backend has the message, or the user no longer wants it: it is not sent again. */
  private setSent(progressId: string): void {
    const unsent = this.unsent.get(progressId);
    if (!unsent) return;
    unsent.upload?.unsubscribe();
    this.unsent.delete(progressId);
    this.device.remove(progressId);
    if ('files' in unsent.blurb) this.files.drop(progressId);
    this.sendNext(unsent.blurb.chatId);
  }

  private waitForConnection(unsent: Unsent): void {
    const isSure = !('files' in unsent.blurb) || unsent.isKept;
    hold(unsent);
    this.set(unsent, 'UNANSWERED', isSure ? later : laterIfOpen);
    this.outages.next();
  }

  private sendUnanswered(): void {
    const unanswered = [...this.unsent.values()].filter(({ state }) => state === 'UNANSWERED');
    for (const unsent of unanswered.sort((a, b) => timeOf(a) - timeOf(b))) this.queue(unsent);
  }

  /** The messages of a chat that was replaced go to its successor. */
  private move(from: ChatId, to: ChatId): void {
    for (const unsent of this.unsent.values()) {
      if (unsent.blurb.chatId !== from) continue;
      const { progress } = unsent.blurb;
      this.store.chat(from).hide(progress.progressId);
      unsent.blurb = { ...unsent.blurb, chatId: to };
      if (canGoOn(unsent.state)) this.queue(unsent);
      else this.set(unsent, unsent.state, progress.error);
    }
    this.sendNext(to);
  }

  private textBlurb(chatId: ChatId, text: string, progressId?: string, firstSentAt?: Date): OutgoingBlurb {
    const content = { preview: text, fulltext: text, html: messageMarkup(text), fontSize: messageFontSize(text) };
    return { ...this.commonFields(chatId, progressId, firstSentAt), blurbType: BlurbType.TEXT, ...content };
  }

  private filesBlurb(chatId: ChatId, message: string, picks: readonly ChatFilePick[], progressId?: string, firstSentAt?: Date) {
    const fields = this.commonFields(this.store.chat(chatId).successor ?? chatId, progressId, firstSentAt);
    return { ...fields, blurbType: BlurbType.FILE, files: ChatUploadFilesModel.fromPicks(message, picks) } as const;
  }

  private commonFields(chatId: ChatId, progressId = makeProgressId(), firstSentAt?: Date) {
    const id = `sending-${progressId}`;
    const accountId = (this.login.jwt && this.login.accountId()) ?? NO_ACCOUNT_ID;
    const time = this.stamp(chatId);
    return {
      ...{ chatId, blurbId: id, trackBy: id, accountId, isMyself: true, isComplete: true },
      ...{ time, firstSentAt: firstSentAt ?? time, progress: { progressId, status: 'SENDING' as const } },
    };
  }

  /** Now, by the server's clock, but always after the latest message of the chat. */
  private stamp(chatId: ChatId): Date {
    return new Date(Math.max(this.time.now.getTime(), this.store.chat(chatId).latestTime() + 1));
  }
}

/** Files that were on the way are passed as before. */
function hold(unsent: Unsent): void {
  if (!('files' in unsent.blurb && unsent.blurb.files.totalPercent())) unsent.wasHeld = true;
}

function canGoOn(state: SendState): boolean {
  return state === 'REFUSED' || state === 'UNANSWERED';
}

function hasFailed(state: SendState): boolean {
  return canGoOn(state) || state === 'LOST';
}

function lostText({ files }: UploadBlurb): string {
  return files.files.length > 1
    ? $localize`:@@chat_lib.send.lost_files:Please choose the files again.`
    : $localize`:@@chat_lib.send.lost_file:Please choose the file again.`;
}

function isClosed({ reason = '' }: { readonly reason?: string }): boolean {
  return /\.(FORBIDDEN|NOT_FOUND)$/.test(reason);
}

function refusalText(reply: { readonly reason?: string; readonly message?: string }): string {
  if (isClosed(reply)) return $localize`:@@chat_lib.send.forbidden:You cannot write in this chat.`;
  return reply.message ?? '';
}
