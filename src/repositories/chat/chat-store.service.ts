import { inject, Injectable } from '@angular/core';
import { ChatId } from '@core/ids/chat-id';
import { log } from '@core/log/logger';
import { IncomingMessageService } from '@core/messages/incoming-message.service';
import { MessageType } from '@core/messages/message-type.api';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { LoginService } from '@core/session/login.service';
import type { Special } from '@core/store/model';
import { BehaviorSubject, Subject, throttleTime } from 'rxjs';
import { EnrollmentState } from '../enrollment/enrollment.api';
import { blurbFromJson, timeOf } from './blurb-json';
import { type BlurbList, type BlurbPage, newestFirst } from './blurb-list';
import { BlurbType } from './blurb-type';
import {
  changed,
  changeTime,
  chatFromJson,
  chatPlaceholder,
  isSameChat,
  listedFromJson,
  membership,
  readListed,
  withListed,
} from './chat-json';
import type { ChatModel, ChatProjectionModel } from './chat-model';
import { type BlurbJson, chatApi, type ChatListJson, type ChatMessages, type ChatMutationJson, type ChatPageJson } from './chat.api';
import { HeldChat } from './held-chat';
import { ReadingService } from './reading.service';

const PAGE_SIZE = 20;
/** An announcement comes back as a message in the chat with each participant. The list follows such a burst in steps of so many milliseconds. */
const LIST_PAUSE = 200;

/** Holds the chats and their messages: reads them, and follows what the backend tells of them. For the services of this folder only. */
@Injectable({ providedIn: 'root' })
export class ChatStore {
  private readonly http = inject(HttpApiCallService);
  private readonly reading = inject(ReadingService);
  private readonly login = inject(LoginService);
  private readonly chats = new Map<ChatId, HeldChat>();

  /** Emits when a chat turns out to have been replaced by another one. */
  readonly replaced = new Subject<{ readonly from: ChatId; readonly to: ChatId }>();
  private readonly listChanges = new Subject<void>();
  /** The chats that exist, in no order. One that was replaced is left out as soon as its successor is there. */
  readonly listed = new BehaviorSubject<readonly ChatProjectionModel[]>([]);

  constructor() {
    this.listChanges.pipe(throttleTime(LIST_PAUSE, undefined, { leading: true, trailing: true })).subscribe(() => this.emitListed());
    const messages = inject(IncomingMessageService);
    const on = <T extends keyof ChatMessages>(type: T, handle: (data: ChatMessages[T]) => void) => messages.on(MessageType[type], handle);
    on('CHAT_MESSAGE', (data) => this.receive(data));
    on('CHAT_REDACT', (data) => {
      const chat = this.chat(ChatId.parse(data.chatId));
      chat.delete(data.blurbs);
      this.follow(data);
      chat.emit();
      this.listChanges.next();
    });
    on('CHAT_MEMBERSHIP', (data) => this.changeMembers(data));
    on('CHAT_CHANGE', ({ chatId }) => this.readAgain(ChatId.parse(chatId)));
    on('READ_UNTIL', ({ chatId, readUntil }) => {
      const chat = this.chat(ChatId.parse(chatId));
      const readUntilTime = timeOf(readUntil);
      if (chat.model?.isNormal() && readUntilTime > chat.model.readUntilTime) this.put(chat, changed(chat.model, { readUntilTime }));
    });
    on('CHAT_SUPERSEDED', ({ oldChatId, newChatId }) => {
      const [from, to] = [ChatId.parse(oldChatId), ChatId.parse(newChatId)];
      const chat = this.chat(from);
      if (chat.model?.isNormal()) this.put(chat, changed(chat.model, { supersededBy: to }));
      else this.replace(from, to);
    });
  }

  chat(chatId: ChatId): HeldChat {
    const chat = this.chats.get(chatId) ?? new HeldChat();
    this.chats.set(chatId, chat);
    return chat;
  }

  /** Takes chats from the user's list. */
  putListed(chats: readonly ChatListJson[], atime: number): void {
    for (const json of chats) {
      try {
        this.follow(json, atime);
        this.chat(ChatId.parse(json.chatId)).emit();
      } catch {
        log.error('cannot read a chat:', json.chatId);
      }
    }
    this.emitListed();
  }

  /** Reads the chat and its newest messages, if that is due: all that were written since they were read last. */
  readNewest(chatId: ChatId, list = this.chat(chatId).list()): void {
    const { connection, isResting } = this.reading;
    const mustWait = isResting && list.hasFailed;
    if (list.isReadingNewest || mustWait || list.readIn === connection || list.refusedIn === connection) return;
    list.isReadingNewest = true;
    list.isOutdated = false;
    this.readNewestPage(chatId, list, connection);
  }

  readOlder(chatId: ChatId, list: BlurbList): void {
    if (list.isReadingOlder || list.status !== 'PARTIAL') return;
    list.isReadingOlder = true;
    this.readPage(chatId, list, list.cursor, (page) => {
      list.isReadingOlder = false;
      if (!page) list.status = 'ERROR';
      // Nobody would hear of a page that brings nothing new, nor ask for the next one.
      else if (!list.addOlder(page)) this.readOlder(chatId, list);
    });
  }

  /** Reads what is missing of a list that somebody watches. */
  readMissing(chatId: ChatId, list: BlurbList): void {
    const { connection, isResting } = this.reading;
    if (list.status === 'ERROR' && list.cursor && !isResting && list.refusedIn !== connection) {
      list.status = 'PARTIAL';
      this.readOlder(chatId, list);
    }
    this.readNewest(chatId, list);
  }

  /** Nobody watches the list any more. The push stream brings the messages of other people's chats only while they are open. */
  leave(chatId: ChatId, list: BlurbList): void {
    if (!this.chat(chatId).model?.iAmMemberOrEnrolled) list.readIn = 0;
  }

  /** For a retry by the user: at once, and also after a refusal. */
  retry(chatId: ChatId, list: BlurbList): void {
    if (list.status !== 'ERROR') return;
    list.refusedIn = 0;
    if (!list.cursor) list.status = 'INITIAL';
    this.reading.endRest();
    this.readMissing(chatId, list);
    this.chat(chatId).emit();
  }

  /** Reads a chat and its newest messages again, whatever is held of them. */
  readAgain(chatId: ChatId): void {
    const list = this.chat(chatId).list();
    list.isOutdated = true;
    list.readIn = list.refusedIn = 0;
    this.readNewest(chatId, list);
  }

  /** Takes the whole of a message that is held in part. */
  complete(chatId: ChatId, json: BlurbJson): void {
    const chat = this.chat(chatId);
    chat.complete(blurbFromJson(json, chatId, this.ownId));
    chat.emit();
  }

  /** The backend has a sent message, but neither the answer nor the push stream has brought it: reads it. */
  readTaken(chatId: ChatId, progressId: string): void {
    const chat = this.chat(chatId);
    if (!chat.isShown(progressId)) return;
    chat.setTaken(progressId);
    this.readAgain(chatId);
  }

  /** Page after page, down to what is known. */
  private readNewestPage(chatId: ChatId, list: BlurbList, connection: number, cursor?: string): void {
    this.readPage(chatId, list, cursor, (page) => {
      const isCurrent = connection === this.reading.connection;
      if (page && isCurrent && !list.addNewest(page, connection)) return this.readNewestPage(chatId, list, connection, page.cursor);
      list.isReadingNewest = false;
      list.hasFailed = !page;
      if (list.isOutdated) list.readIn = 0;
      if (list.isOutdated || !isCurrent) this.readNewest(chatId, list);
      else if (page) this.chat(chatId).settleTaken(list);
      else if (list.status === 'INITIAL') list.status = 'ERROR';
    });
  }

  /** Hands on nothing when the read has failed. */
  private readPage(chatId: ChatId, list: BlurbList, cursor: string | undefined, take: (page?: BlurbPage) => void): void {
    const blurbType = BlurbType.toOptionalJson(list.filter) ?? null;
    this.http
      .post(chatApi.blurbs, { chatId: chatId.toString(), cursor: cursor ?? null, blurbType, limit: PAGE_SIZE })
      .subscribe((reply) => {
        const chat = this.chat(chatId);
        const { connection } = this.reading;
        if (reply.success) {
          this.put(chat, chatFromJson(reply.chat, reply.atime ?? changeTime(reply.chat).getTime(), this.ownId));
          take(this.pageOf(chatId, reply.chat));
        } else {
          if (reply.reason) list.refusedIn = connection;
          const special = specialOf(reply.reason);
          const isClosed = special === 'EXISTS' || special === 'PERMISSION';
          if (isClosed || !chat.model) chat.model = chatPlaceholder(chatId, special, chat.listed);
          if (isClosed) chat.listed = chat.model;
          take();
          this.emitListed();
        }
        chat.emit();
        this.reading.ended(reply.success || !!reply.reason);
      });
  }

  private pageOf(chatId: ChatId, { blurbs = [], cursor, more }: ChatPageJson): BlurbPage {
    // The oldest comes first.
    const read = blurbs.map((json) => blurbFromJson(json, chatId, this.ownId)).reverse();
    read.sort(newestFirst);
    const [until, from] = [read[0]?.time, read.at(-1)?.time];
    return { blurbs: this.chat(chatId).received(read), from, until, cursor: (more && cursor) || undefined };
  }

  private receive(data: ChatMessages['CHAT_MESSAGE']): void {
    const chatId = ChatId.parse(data.chatId);
    const chat = this.chat(chatId);
    chat.receive(blurbFromJson(data.blurb, chatId, this.ownId), this.reading.connection);
    this.follow(data);
    chat.emit();
    this.listChanges.next();
  }

  /** Takes the fields that lists show of a chat, unless it has changed since. */
  private follow(json: ChatListJson | ChatMutationJson, atime = json.time ?? 0): void {
    const chatId = ChatId.parse(json.chatId);
    const chat = this.chat(chatId);
    const { listed, model } = chat;
    const mtime = changeTime(json);
    if (listed?.isNormal()) {
      const isSame = +mtime === +listed.mtime && json.newsCount === listed.newsCount && json.isVisible === listed.isVisible;
      if (isSame || mtime < listed.mtime) return;
      chat.listed = changed(listed, { ...readListed(json, chatId, atime), mtime });
      if (model === listed) chat.model = chat.listed as ChatModel;
    } else {
      // A chat that could not be read does exist.
      chat.listed = listedFromJson(json, atime);
      chat.model = undefined;
      chat.allowReads();
    }
  }

  /** Takes a chat that was read or has changed. */
  private put(chat: HeldChat, model: ChatModel): void {
    const { listed } = chat;
    const current = listed?.isNormal() && listed.mtime > model.mtime ? withListed(model, listed) : model;
    if (chat.model && isSameChat(chat.model, current)) return;
    chat.model = chat.listed = current;
    if (current.supersededBy) this.replace(current.chatId, current.supersededBy);
    chat.emit();
    this.listChanges.next();
  }

  private replace(from: ChatId, to: ChatId): void {
    const chat = this.chat(from);
    if (chat.successor === to) return;
    chat.successor = to;
    this.replaced.next({ from, to });
    // All that was written in the old chat now stands in the new one, of which the list may not know yet.
    this.readAgain(to);
  }

  private changeMembers({ chatId: id, members, isMember, added, enrollment }: ChatMessages['CHAT_MEMBERSHIP']): void {
    const chatId = ChatId.parse(id);
    const chat = this.chat(chatId);
    const { listed, model } = chat;
    // The user's own seat may come without a profile.
    const isOwn = enrollment && (!enrollment.profileId || enrollment.profileId === this.login.profileId());
    const ownState = isOwn ? EnrollmentState.fromJson(enrollment.state) : undefined;
    if (model?.isNormal()) {
      const current = membership(members, isMember, ownState ?? model.enrollmentState);
      this.put(chat, changed(model, { ...current, isVisible: model.isVisible && current.iAmMemberOrEnrolled }));
    } else if (listed?.isNormal()) {
      // The seat of somebody else says nothing of the user's.
      const isEnrolled = ownState ? ownState === EnrollmentState.ENROLLED : !!enrollment && listed.iAmMemberOrEnrolled;
      const iAmMemberOrEnrolled = isMember || isEnrolled;
      chat.listed = changed(listed, { iAmMemberOrEnrolled, isVisible: listed.isVisible && iAmMemberOrEnrolled });
      chat.emit();
      this.listChanges.next();
    }
    if (this.ownId && added.includes(this.ownId)) this.readAgain(chatId);
  }

  emitListed(): void {
    const listed: ChatProjectionModel[] = [];
    const isListed = (chat?: HeldChat) => !!chat?.listed?.isNormal();
    for (const chat of this.chats.values()) {
      const isReplaced = chat.successor && isListed(this.chats.get(chat.successor));
      if (chat.listed?.isNormal() && !isReplaced) listed.push(chat.listed);
    }
    this.listed.next(listed);
  }

  private get ownId(): string | undefined {
    return this.login.jwt && this.login.accountId();
  }
}

function specialOf(reason: string | undefined): Special {
  if (!reason) return 'OUTAGE';
  if (reason.endsWith('.NOT_FOUND')) return 'EXISTS';
  return reason.endsWith('.FORBIDDEN') ? 'PERMISSION' : 'NETWORK';
}
