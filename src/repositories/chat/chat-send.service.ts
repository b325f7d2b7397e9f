import { inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ChatId } from '@core/ids/chat-id';
import { makeProgressId } from '@core/ids/progress-id';
import { IncomingMessageService } from '@core/messages/incoming-message.service';
import { MessageType } from '@core/messages/message-type.api';
import type { Reply } from '@core/requests/call';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { NetworkConnectionStatusChangeService, OnlineFacade } from '@core/requests/online.facade';
import { OutageError } from '@core/requests/outage';
import { AuthPersistenceService } from '@core/session/auth-persistence.service';
import { LoginService } from '@core/session/login.service';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { SECOND } from '@core/time/time-units';
import { exhaustMap, first, fromEvent, merge, type Observable, skip, Subject, type Subscription, switchMap, timer } from 'rxjs';
import { UploadStoppedError } from '../file/temp-file.facade';
import type { UploadBlurb } from './blurb-model';
import { BlurbType } from './blurb-type';
import { ChatFileUploadService } from './chat-file-upload.service';
import { ChatStore } from './chat-store.service';
import { type ChatFilePick, ChatUploadFilesModel } from './chat-upload-files';
import { chatApi, type ChatMessages, NO_ACCOUNT_ID } from './chat.api';
import { messageFontSize, messageMarkup } from './message-markup';
import type { OutgoingBlurb } from './outgoing-blurbs';
import { ReadingService } from './reading.service';
import { UnsentTextsService } from './unsent-texts.service';

/** How often files are uploaded that do not get through. */
const MOST_UPLOADS = 3;
/** After an outage that nothing else has noticed. */
const PAUSE = 30 * SECOND;

/**
 * PREPARING: its files are being uploaded. WAITING: it comes next, or after others of its chat. RUNNING: the request is on its way.
 * REFUSED: the user decides what becomes of it. UNANSWERED: the connection was lost, and the backend may have it; it is sent again, or its
 * upload goes on, when the connection is back.
 */
type State = 'PREPARING' | 'WAITING' | 'RUNNING' | 'REFUSED' | 'UNANSWERED';

/** An own message that the backend does not have yet, as far as is known. */
interface Unsent {
  blurb: OutgoingBlurb;
  state: State;
  upload?: Subscription;
  /** How many uploads in a row did not get through. */
  stopped?: number;
}

/**
 * Sends messages. Each stands in its chat at once. The messages of a chat are sent one after the other, so that they keep their order.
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
  private readonly session = inject(AuthPersistenceService);
  private readonly time = inject(CurrentTimeFacade);
  private readonly device = inject(UnsentTextsService);
  private readonly uploads = inject(ChatFileUploadService);

  /** By their progress ids, in the order in which the user has sent them. */
  private readonly unsent = new Map<string, Unsent>();
  private readonly outages = new Subject<void>();

  constructor() {
    inject(IncomingMessageService).on(MessageType.CHAT_PROGRESS, ({ chatId, progressId, blurbId }: ChatMessages['CHAT_PROGRESS']) => {
      this.store.chat(ChatId.parse(chatId)).setSentId(progressId, blurbId);
      this.setSent(progressId);
    });
    this.store.replaced.subscribe(({ from, to }) => this.move(from, to));
    for (const { chatId, progressId, text, time, error } of this.device.all())
      this.add(this.textBlurb(ChatId.parse(chatId), text, progressId, new Date(time)), error === undefined ? 'WAITING' : 'REFUSED', error);
    const { isAnswered } = inject(NetworkConnectionStatusChangeService);
    const hasPassed = this.outages.pipe(exhaustMap(() => timer(PAUSE).pipe(switchMap(() => isAnswered.pipe(first(Boolean))))));
    merge(inject(OnlineFacade).connectedAt.pipe(skip(1)), hasPassed).subscribe(() => this.sendUnanswered());
    // What the device does not keep is lost when the page is left: the browser asks first.
    fromEvent(window, 'beforeunload')
      .pipe(takeUntilDestroyed())
      .subscribe((leaving) => {
        const kept = this.device.all().map(({ progressId }) => progressId);
        if (!this.session.isLoggedOut && [...this.unsent.keys()].some((it) => !kept.includes(it))) leaving.preventDefault();
      });
  }

  sendText(chatId: ChatId, text: string): void {
    if (!text.trim()) return;
    const current = this.store.chat(chatId).successor ?? chatId;
    this.add(this.textBlurb(current, text), 'WAITING');
  }

  /** Uploads the files, and then sends them with the text. What is written meanwhile does not wait for them. */
  sendFiles(chatId: ChatId, message: string, picks: readonly ChatFilePick[]): void {
    const fields = this.commonFields(this.store.chat(chatId).successor ?? chatId);
    const files = ChatUploadFilesModel.fromPicks(message, picks);
    const unsent: Unsent = { blurb: { ...fields, blurbType: BlurbType.FILE, files }, state: 'PREPARING' };
    this.unsent.set(fields.progress.progressId, unsent);
    this.upload(unsent, files);
  }

  /** Sends a failed message again. */
  retry(_chatId: ChatId, progressId: string): void {
    const unsent = this.unsent.get(progressId);
    if (!unsent || !hasFailed(unsent.state)) return;
    unsent.stopped = 0;
    this.queue(unsent);
  }

  /** Takes a failed message away, or one whose files are still being uploaded. */
  remove(_chatId: ChatId, progressId: string): void {
    const unsent = this.unsent.get(progressId);
    if (!unsent || (!hasFailed(unsent.state) && unsent.state !== 'PREPARING')) return;
    unsent.upload?.unsubscribe();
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

  private add(blurb: OutgoingBlurb, state: State, error?: string): void {
    const unsent = { blurb, state };
    this.unsent.set(blurb.progress.progressId, unsent);
    this.set(unsent, state, error);
    this.sendNext(blurb.chatId);
  }

  /**
   * Sends a message, once all its files are stored. It then stands after what was written meanwhile, as it will for the others in the chat.
   */
  private queue(unsent: Unsent): void {
    unsent.blurb = { ...unsent.blurb, time: this.stamp(unsent.blurb.chatId) };
    if ('files' in unsent.blurb && !unsent.blurb.files.isComplete) return this.upload(unsent, unsent.blurb.files);
    this.set(unsent, 'WAITING');
    this.sendNext(unsent.blurb.chatId);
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
        const isStopped = failure instanceof UploadStoppedError;
        if (isStopped) unsent.stopped = (unsent.stopped ?? 0) + 1;
        if (isBack || (isStopped && unsent.stopped! < MOST_UPLOADS)) this.queue(unsent);
        else if (isOutage) this.waitForConnection(unsent);
        else this.set(unsent, 'REFUSED', failure.message);
      },
      complete: () => this.queue(unsent),
    });
  }

  /** Shows the new state of a message, and keeps it on the device. */
  private set(unsent: Unsent, state: State, error?: string): void {
    const { progressId } = unsent.blurb.progress;
    unsent.state = state;
    unsent.blurb = { ...unsent.blurb, progress: { progressId, status: hasFailed(state) ? 'FAILED' : 'SENDING', error } };
    this.store.chat(unsent.blurb.chatId).show(unsent.blurb);
    if ('files' in unsent.blurb) return;
    const { chatId, fulltext: text, firstSentAt } = unsent.blurb;
    const refusal = state === 'REFUSED' ? error : undefined;
    this.device.put({ progressId, chatId: chatId.toString(), text, time: firstSentAt.getTime(), error: refusal });
  }

  private sendNext(chatId: ChatId): void {
    const ofChat = [...this.unsent.values()].filter(({ blurb }) => blurb.chatId === chatId);
    const next = ofChat.find(({ state }) => state === 'WAITING');
    if (next && !ofChat.some(({ state }) => state === 'RUNNING')) this.send(next);
  }

  private send(unsent: Unsent): void {
    const { chatId, progress } = unsent.blurb;
    const { progressId } = progress;
    const { connection } = this.reading;
    unsent.state = 'RUNNING';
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
        const held = [...this.unsent.values()].filter((it) => it === unsent || (it.blurb.chatId === chatId && it.state === 'WAITING'));
        for (const it of held) {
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
    this.unsent.delete(progressId);
    this.device.remove(progressId);
    this.sendNext(unsent.blurb.chatId);
  }

  private waitForConnection(unsent: Unsent): void {
    this.set(unsent, 'UNANSWERED', $localize`:@@chat_lib.send.later:It will be sent as soon as you are connected.`);
    this.outages.next();
  }

  private sendUnanswered(): void {
    const unanswered = [...this.unsent.values()].filter(({ state }) => state === 'UNANSWERED');
    for (const unsent of unanswered) this.queue(unsent);
  }

  /** The messages of a chat that was replaced go to its successor. */
  private move(from: ChatId, to: ChatId): void {
    for (const unsent of this.unsent.values()) {
      if (unsent.blurb.chatId !== from) continue;
      const { progress } = unsent.blurb;
      this.store.chat(from).hide(progress.progressId);
      unsent.blurb = { ...unsent.blurb, chatId: to };
      if (hasFailed(unsent.state)) this.queue(unsent);
      else this.set(unsent, unsent.state, progress.error);
    }
    this.sendNext(to);
  }

  private textBlurb(chatId: ChatId, text: string, progressId?: string, firstSentAt?: Date): OutgoingBlurb {
    const content = { preview: text, fulltext: text, html: messageMarkup(text), fontSize: messageFontSize(text) };
    return { ...this.commonFields(chatId, progressId, firstSentAt), blurbType: BlurbType.TEXT, ...content };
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

function hasFailed(state: State): boolean {
  return state === 'REFUSED' || state === 'UNANSWERED';
}

function isClosed({ reason = '' }: { readonly reason?: string }): boolean {
  return /\.(FORBIDDEN|NOT_FOUND)$/.test(reason);
}

function refusalText(reply: { readonly reason?: string; readonly message?: string }): string {
  if (isClosed(reply)) return $localize`:@@chat_lib.send.forbidden:You cannot write in this chat.`;
  return reply.message ?? '';
}
