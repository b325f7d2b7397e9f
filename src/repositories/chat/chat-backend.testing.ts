import { TestBed } from '@angular/core/testing';
import { ChatId } from '@core/ids/chat-id';
import { IncomingMessageService } from '@core/messages/incoming-message.service';
import type { Call, ChannelMessageJson } from '@core/requests/call';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { OnlineFacade } from '@core/requests/online.facade';
import { AuthPersistenceService } from '@core/session/auth-persistence.service';
import { LoginService } from '@core/session/login.service';
import { BehaviorSubject, Observable } from 'rxjs';
import { type BlurbJson, chatApi, type ChatListJson } from './chat.api';

interface Request {
  readonly progressId: string;
  readonly chatId: string;
  readonly cursor: string | null;
  readonly since: number | null;
  readonly blurb: { readonly preview: string };
}

/** Answers for one chat, of anna and ben. Reads are answered at once, sent texts when the test says so. */
export class ChatBackend {
  readonly chatId = ChatId.fromPairId('anna', 'ben');
  /** The oldest first. */
  messages: BlurbJson[] = [];
  /** The sent texts that wait for their answer, and how often each was sent. */
  waiting: { readonly request: Request; readonly answer: (reply: object) => void }[] = [];
  /** The paths and requests of all reads. */
  reads: (readonly [url: string, request: Request])[] = [];
  /** Answers a read in another way. */
  override?: (url: string, request: Request) => object | undefined;
  listed: ChatListJson[] = [];
  accountId = 'anna';
  supersededBy?: string;

  private readonly connectedAt = new BehaviorSubject(new Date());
  private count = 0;

  /** The page is loaded: nothing stays but what the device keeps. */
  loadPage(): void {
    this.waiting = [];
    TestBed.resetTestingModule();
    const auth = () => ({ decoded: { accountId: this.accountId } });
    TestBed.configureTestingModule({
      providers: [
        { provide: HttpApiCallService, useValue: { post: (call: Call<object, object>, request: Request) => this.post(call, request) } },
        { provide: OnlineFacade, useValue: { connectedAt: this.connectedAt } },
        { provide: AuthPersistenceService, useValue: { getAuth: auth } },
        { provide: LoginService, useValue: { jwt: auth(), accountId: () => this.accountId, profileId: () => `${this.accountId}Profile` } },
      ],
    });
  }

  reconnect(): void {
    this.connectedAt.next(new Date());
  }

  push(...messages: readonly ChannelMessageJson[]): void {
    TestBed.inject(IncomingMessageService).handleReply(messages);
  }

  /** Somebody writes. The message is only pushed if the test does it. */
  write(text: string, accountId = 'ben', time = Math.max(Date.now(), (this.messages.at(-1)?.time ?? 0) + 1)): BlurbJson {
    const blurb: BlurbJson = { blurbType: 'TEXT', blurbId: `m${++this.count}`, accountId, time, preview: text };
    this.messages.push(blurb);
    return blurb;
  }

  /** The messages by which the backend tells of one that was written. */
  arrival(blurb: BlurbJson): ChannelMessageJson {
    return { type: 'CHAT_MESSAGE', data: { ...this.chatJson(), blurb } };
  }

  progress(progressId: string, { blurbId }: BlurbJson): ChannelMessageJson {
    return { type: 'CHAT_PROGRESS', data: { chatId: `${this.chatId}`, progressId, blurbId } };
  }

  chatJson(): ChatListJson {
    const latest = this.messages.at(-1) ?? { blurbType: 'NONE', accountId: 'anna', time: 0 };
    const { time } = latest;
    return { chatId: `${this.chatId}`, newsCount: 0, newsTime: time, sortTime: time, time, isVisible: true, latest };
  }

  private post({ url }: Call<object, object>, request: Request): Observable<object> {
    return new Observable((subscriber) => {
      const answer = (reply: { readonly channel?: readonly ChannelMessageJson[] }) => {
        this.push(...(reply.channel ?? []));
        subscriber.next(reply);
        subscriber.complete();
      };
      if (url === chatApi.addBlurb.url || url === chatApi.addFilesBlurb.url) return void this.waiting.push({ request, answer });
      this.reads.push([url, request]);
      answer(this.override?.(url, request) ?? this.read(url, request));
    });
  }

  read(url: string, { cursor }: Request): object {
    if (url === chatApi.list.url) return { success: true, atime: Date.now(), chats: this.listed };
    const end = cursor ? Number(cursor) : this.messages.length;
    const start = Math.max(0, end - 20);
    const page = { blurbs: this.messages.slice(start, end), more: start > 0, cursor: start ? `${start}` : null };
    return {
      success: true,
      atime: Date.now(),
      chat: { ...this.chatJson(), members: ['anna', 'ben'], supersededBy: this.supersededBy, ...page },
    };
  }
}
