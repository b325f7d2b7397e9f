/*
 * Offers a button into a call while the call is open and the user has not entered it. There are
 * two kinds of calls, told apart by eventId: for a meeting VideoCallAccess says whether it can be
 * entered, for any other call the chat must still name the same phoneId. A click emits ENTER_CALL
 * with the fields of the call.
 */
import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { VideoCallAccess } from '@features/agenda/shared/video-call-access';
import { ChatService } from '@repositories/chat/chat.service';
import { type PhoneModel, PhoneService } from '@repositories/phone/phone.service';
import { combineLatest, map, type Observable, switchMap } from 'rxjs';
import type { BlurbAction, ChatCall } from '../chat-view';

/** Leads into a video call that has started, for as long as it lasts and the user is not in it. */
@Component({
  selector: 'kiv-chat-lib-enter-call-button',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatButton],
  template: `
    @if (canEnter()) {
      <button
        matButton="tonal"
        type="button"
        disabledInteractive
        [disabled]="isStarting()"
        (click)="isStarting() || action.emit({ type: 'ENTER_CALL', ...call() })"
      >
        <ng-container i18n="@@chat-lib.blurb.SYS_EVENT_STARTED.enter_call">Enter video call</ng-container>
      </button>
    }
  `,
})
export class EnterCallButtonComponent {
  readonly call = input.required<ChatCall>();
  readonly action = output<BlurbAction>();

  private readonly calls = inject(VideoCallAccess);
  private readonly chats = inject(ChatService);
  private readonly phones = inject(PhoneService);
  /**
   * With disabledInteractive the button still receives clicks while it looks disabled, so the
   * template checks this signal in the click handler too.
   */
  protected readonly isStarting = toSignal(this.calls.isStarting);
  /**
   * Undefined until both sources have emitted, which hides the button. When the input changes,
   * switchMap lets go of the former call.
   */
  protected readonly canEnter = toSignal(toObservable(this.call).pipe(switchMap((call) => this.isOffered(call))));

  private isOffered(call: ChatCall): Observable<boolean> {
    // A meeting is recognised by its event, as its call may come without a phoneId.
    const isOwn = (phone: PhoneModel) => (call.eventId === undefined ? phone.phoneId === call.phoneId : phone.eventId === call.eventId);
    return combineLatest([this.isOpen(call), this.phones.entered]).pipe(map(([isOpen, phone]) => isOpen && !(phone && isOwn(phone))));
  }

  private isOpen(call: ChatCall): Observable<boolean> {
    if (call.eventId !== undefined) return this.calls.canEnter(call.eventId);
    return this.chats.chatModel(call.chatId, false).pipe(map((chat) => chat?.phoneId === call.phoneId));
  }
}
