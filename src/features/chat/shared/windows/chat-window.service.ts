import { ApplicationRef, createComponent, inject, Injectable, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { DeviceDetectService } from '@core/config/device-detect.service';
import type { ChatId } from '@core/ids/chat-id';
import { ViewState } from '@core/view-model/view-state';
import { MenuFacade } from '@navigation/menu/menu.facade';
import { InboxLibRouteService } from '@navigation/screens/inbox-lib-route.service';
import { UserMenuState } from '@navigation/states/route-enums';
import { AccountService } from '@repositories/account/account.service';
import type { ChatModel } from '@repositories/chat/chat-model';
import { ChatService } from '@repositories/chat/chat.service';
import { SupersededChatResolverService } from '@repositories/chat/superseded-chat-resolver.service';
import { first, firstValueFrom, map, type Observable } from 'rxjs';
import { ChatDraftsService } from '../input/chat-drafts.service';

/** An open window of a chat. It keeps this id when another chat replaces its own. */
export interface ChatWindowState {
  readonly chatId: ChatId;
  readonly isMinimized: boolean;
}

interface Windows {
  /** In the order in which they were opened. */
  readonly chatIds: readonly ChatId[];
  /** Those that are not minimised; the one that was expanded last is at the end. */
  readonly expanded: readonly ChatId[];
  /** How many of them have space beside each other. The others are shown minimised meanwhile. */
  readonly capacity: number;
}

/** Decides where a chat opens: on a desktop in a small window over any screen, or in the inbox. */
@Injectable({ providedIn: 'root' })
export class ChatWindowService {
  private readonly application = inject(ApplicationRef);
  private readonly device = inject(DeviceDetectService);
  private readonly accounts = inject(AccountService);
  private readonly chats = inject(ChatService);
  private readonly successors = inject(SupersededChatResolverService);
  private readonly inbox = inject(InboxLibRouteService);
  private readonly drafts = inject(ChatDraftsService);
  private readonly state = new ViewState<Windows>({ chatIds: [], expanded: [], capacity: 1 });
  private isLoaded = false;
  private readonly invitations = new Map<ChatId, Promise<void>>();
  /** Whose windows the user has closed. */
  private readonly closed = new Set<ChatId>();

  readonly windows: Observable<readonly ChatWindowState[]> = this.state.pipe(
    map((state) => state.chatIds.map((chatId) => ({ chatId, isMinimized: !shown(state).includes(chatId) }))),
  );

  /** In the inbox, chats open in the page itself, and the windows are hidden. */
  readonly isInInbox = toSignal(inject(MenuFacade).user.pipe(map((menu) => menu === UserMenuState.INBOX)), { requireSync: true });

  /** The window whose input takes the focus as soon as it is there. */
  readonly focused = signal<ChatId | undefined>(undefined);

  /** In a window if the user prefers that, or if it is forced. On a phone, and for a user who is in the inbox, always there. */
  async open(chatId: ChatId, force: boolean): Promise<void> {
    const canBeWindow = !this.device.isPhone && !this.isInInbox();
    const isWindow = canBeWindow && (force || (await this.accounts.accountSoon())?.chatConfig.preferWindowChat);
    if (!isWindow) return this.inbox.gotoChat(chatId);
    await this.openWindow(chatId);
  }

  /** Also in the inbox, where it shows as soon as the user leaves. */
  async openWindow(chatId: ChatId): Promise<void> {
    this.expand(await this.add(chatId));
  }

  /** Invites the user to write, by a minimised window. One that the user has closed before stays closed, and an open one stays as it is. */
  invite(chatId: ChatId): Promise<void> {
    const invitation = this.addInvitation(chatId);
    this.invitations.set(chatId, invitation);
    return invitation;
  }

  /** For the user, who is then not invited to that chat again. */
  async close(chatId: ChatId): Promise<void> {
    this.closed.add(await this.current(chatId));
    await this.remove(chatId);
  }

  /** Closes a window that the user has not closed. An invitation may bring it back. */
  async remove(chatId: ChatId): Promise<void> {
    const found = await this.find(chatId);
    if (!found) return;
    this.collapse(found);
    this.state.update({ chatIds: without(this.state.value.chatIds, found) });
  }

  /** Not while it has a text that the user has not sent. */
  async closeIfEmpty(chatId: ChatId): Promise<void> {
    await Promise.allSettled([this.invitations.get(chatId)]); // the user may leave a page before its window has opened
    const text = await firstValueFrom(this.drafts.unsentText(await this.current(chatId)));
    if (!text && (await this.chat(chatId)).isEmpty) await this.remove(chatId);
  }

  async fullscreen(chatId: ChatId): Promise<void> {
    await this.remove(chatId);
    await this.inbox.gotoChat(chatId);
  }

  /** Where there is no space for one more, the window that was expanded first is minimised. */
  expand(chatId: ChatId): void {
    this.putInFront(chatId);
    this.focused.set(chatId);
  }

  collapse(chatId: ChatId): void {
    this.state.update({ expanded: without(shown(this.state.value), chatId) });
  }

  /** Called when the space for the windows changes. */
  fit(capacity: number): void {
    this.state.update({ capacity });
  }

  private async addInvitation(chatId: ChatId): Promise<void> {
    if (!this.closed.has(await this.current(chatId))) await this.add(chatId);
  }

  private putInFront(chatId: ChatId): void {
    this.state.update({ expanded: [...without(shown(this.state.value), chatId), chatId] });
  }

  /** Returns the id of the chat's window, which is new and minimised if the chat had none. */
  private async add(chatId: ChatId): Promise<ChatId> {
    const [found, current] = await Promise.all([this.find(chatId), this.current(chatId), this.load()]);
    if (found) return found;
    const { chatIds } = this.state.value;
    if (!chatIds.includes(current)) this.state.update({ chatIds: [...chatIds, current] });
    return current;
  }

  private async find(chatId: ChatId): Promise<ChatId | undefined> {
    const { chatIds } = this.state.value;
    if (!chatIds.length) return undefined;
    const [wanted, ...open] = await Promise.all([chatId, ...chatIds].map((it) => this.current(it)));
    return chatIds.find((_, index) => open[index] === wanted);
  }

  /** The chat, or the one that has replaced it. */
  private current(chatId: ChatId): Promise<ChatId> {
    return firstValueFrom(this.successors.resolve(chatId));
  }

  private async chat(chatId: ChatId): Promise<ChatModel> {
    return firstValueFrom(this.chats.chatModel(await this.current(chatId), true).pipe(first((chat) => !!chat)));
  }

  private async load(): Promise<void> {
    const { ChatWindowCollectionComponent } = await import('./chat-window-collection.component');
    if (this.isLoaded) return;
    this.isLoaded = true;
    const collection = createComponent(ChatWindowCollectionComponent, { environmentInjector: this.application.injector });
    document.body.append(collection.location.nativeElement);
    this.application.attachView(collection.hostView);
  }
}

function shown({ expanded, capacity }: Windows): readonly ChatId[] {
  return expanded.slice(-capacity);
}

function without(chatIds: readonly ChatId[], chatId: ChatId): readonly ChatId[] {
  return chatIds.filter((it) => it !== chatId);
}
