/*
 * Shows the page in front of a call, with either a message or the button that enters it. What
 * follows from the link is read straight from the view model, while the title and the state of the
 * call arrive through the view signal. The checks run in order: an invalid link comes before a
 * refusal, and that before a call already entered. While busy, the button stays enabled but a
 * press does nothing.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { invalidLink } from '@core/requests/refusal';
import { ChatIconComponent } from '@features/chat/shared/names/chat-icon.component';
import { showMobileHeader } from '@navigation/mobile/show-mobile-header';
import { PageCenterCardComponent } from '@ui-kit/layout/page-center-card.component';
import { CallEntryViewModel } from './call-entry.view-model';

/** The way into a call, for those who come by a link. */
@Component({
  selector: 'kiv-call-entry',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ChatIconComponent, MatButton, MatIcon, PageCenterCardComponent],
  providers: [CallEntryViewModel],
  template: `
    @let it = view();
    <layout-page-center-card>
      @if (viewModel.chatId; as chatId) {
        <kiv-chat-lib-icon size="96" [chatId]="chatId" />
      }
      @if (!viewModel.isPhone) {
        <h1>{{ it.title }}</h1>
      }
      @if (viewModel.isInvalid) {
        <p>{{ invalidLink }}</p>
      } @else if (it.isForbidden) {
        <p i18n="@@phone_lib.error.forbidden">You do not have access to this call.</p>
      } @else if (it.isInCall) {
        <p i18n="@@call_entry.in_call">You are already in a call.</p>
      } @else {
        @if (viewModel.isTest) {
          <p i18n="@@call_entry.test">Try your camera and your microphone. Nobody else is in this call.</p>
        }
        <button matButton="filled" type="button" [attr.aria-busy]="it.isBusy" (click)="it.isBusy || viewModel.enter()">
          <mat-icon svgIcon="kiv-videocam" />
          @if (viewModel.isTest) {
            <ng-container i18n="@@jitsi_lib.embed.test_call">Test call</ng-container>
          } @else {
            <ng-container i18n="@@chat-lib.blurb.SYS_EVENT_STARTED.enter_call">Enter video call</ng-container>
          }
        </button>
      }
    </layout-page-center-card>
  `,
  styles: `
    :host {
      display: block;
      height: 100%;
      text-align: center;
      text-wrap: balance;
    }

    kiv-chat-lib-icon {
      margin: var(--mv-2) auto var(--mv-5);
    }

    h1 {
      margin-bottom: var(--mv-4);
      color: var(--mv-ink);
      font: var(--mv-title-l);
    }

    p {
      margin-bottom: var(--mv-5);
    }
  `,
})
export class CallEntryComponent {
  protected readonly viewModel = inject(CallEntryViewModel);
  /**
   * A template reaches only members of its class, so the imported text is repeated here.
   */
  protected readonly invalidLink = invalidLink;
  /**
   * With requireSync, this throws unless the stream emits while being subscribed to, so each
   * source combined in the view model needs a value at once. In return the signal is never
   * undefined, and the template and the header can read it unchecked.
   */
  protected readonly view = toSignal(this.viewModel.view, { requireSync: true });

  constructor() {
    // Given as a function, so that the header can follow the title, which starts as the screen's
    // and becomes the chat's name once that is known.
    showMobileHeader(() => this.view().header);
  }
}
