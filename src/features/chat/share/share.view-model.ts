import { DestroyRef, inject, Injectable } from '@angular/core';
import { MatDialogRef } from '@angular/material/dialog';
import { ChatBlurbId, ChatId } from '@core/ids/chat-id';
import { type ActionState, UserAction } from '@core/view-model/user-action';
import { WidgetParams } from '@core/view-model/widget-params';
import { HistoryRouteService } from '@navigation/history/history-route.service';
import { HistoryService } from '@navigation/history/history.service';
import { closeMobileHeaderButton, submitMobileHeaderButton } from '@navigation/mobile/mobile-header-button';
import type { MobileHeader } from '@navigation/mobile/show-mobile-header';
import { createChatScreens } from '@navigation/screens/create-chat-lib-route.service';
import { BlurbService } from '@repositories/chat/blurb.service';
import { ChatService } from '@repositories/chat/chat.service';
import { formRefusal } from '@ui-kit/error-notification/form-refusal';
import { ToastService } from '@ui-kit/toasts/toast.service';
import { combineLatest, map, type Observable, startWith, switchMap } from 'rxjs';
import { ChatWindowService } from '../shared/windows/chat-window.service';
import { ShareSelection } from './share-selection';

/** The message to share, as it stands in the URL. */
export interface ShareParams {
  readonly chatId: string;
  readonly blurbId: string;
}

export interface ShareView extends ActionState {
  readonly header: MobileHeader<ShareEvent>;
  /** Somebody is ticked. */
  readonly canShare: boolean;
}

export interface ShareEvent {
  readonly type: 'SHARE';
}

const unavailable = $localize`:@@inbox_lib.unavailable_chat.title:This chat is not available`;

@Injectable()
export class ShareViewModel {
  private readonly blurbs = inject(BlurbService);
  private readonly chats = inject(ChatService);
  private readonly windows = inject(ChatWindowService);
  private readonly history = inject(HistoryRouteService);
  private readonly toasts = inject(ToastService);
  /** Missing on a phone, where it is a page. */
  private readonly dialog = inject(MatDialogRef, { optional: true });
  private readonly destroyRef = inject(DestroyRef);
  private readonly sharing = new UserAction();
  private readonly refused = formRefusal(
    () => $localize`:@@chat_share_lib.refused:The message could not be shared. Please try again.`,
    $localize`:@@chat_share_lib.unsure:We could not confirm whether the message was shared. Please check your chats before you share it again.`,
  );

  readonly params = new WidgetParams<ShareParams>();
  readonly selection = inject(ShareSelection);
  /** The user is not in the chat, or it is gone. */
  private readonly isRefused = this.params.select('chatId').pipe(
    switchMap((chatId) => this.chats.chatModel(ChatId.parse(chatId), true)),
    map((chat) => !!chat && !chat.isNormal() && !chat.isSpecialNetwork()),
    startWith(false),
  );
  readonly view: Observable<ShareView> = combineLatest([this.selection.entries, this.sharing.state, this.isRefused]).pipe(
    map(([{ length }, state, isRefused]) => {
      const canShare = length > 0 && !isRefused;
      return { ...state, ...(isRefused && { error: unavailable }), canShare, header: headerOf(canShare, state.inProgress) };
    }),
  );

  constructor() {
    const isBack = !this.dialog && inject(HistoryService).hasReturned;
    if (!isBack) this.selection.reset();
  }

  handle({ type }: ShareEvent): void {
    switch (type) {
      case 'SHARE':
        return this.share();
    }
  }

  private share(): void {
    const { chatId, blurbId } = this.params.value;
    const copy = () => this.blurbs.copy(ChatBlurbId.make(ChatId.parse(chatId), blurbId), this.selection.value);
    this.sharing.run(() => this.selection.unlessBlocked(copy), {
      done: () => {
        void this.windows.remove(ChatId.parse(chatId));
        void this.toasts.simple($localize`:@@chat_share_lib.done:Message shared`);
        return this.leave();
      },
      refused: this.refused,
    });
  }

  private async leave(): Promise<void> {
    if (this.destroyRef.destroyed) return; // the user has left already
    if (this.dialog) this.dialog.close();
    else await this.history.finish();
  }
}

function headerOf(canShare: boolean, inProgress: boolean): MobileHeader<ShareEvent> {
  const share = submitMobileHeaderButton($localize`:@@share:Share`, inProgress || !canShare);
  return {
    title: createChatScreens.share.title,
    svgIcon: { name: 'kiv-contacts' },
    leftButtons: [closeMobileHeaderButton()],
    rightButtons: [{ ...share, event: { type: 'SHARE' } }],
  };
}
