/*
 * Shows the chats in an overlay, with a switch for full screen chats and a button that leads to
 * the inbox. The parent hands in the overlay, and this component closes it when the panel reports
 * a choice or the inbox is opened. The account's settings come in through the view model, and
 * changes go back to it as events. For users who prefer the page, the panel gives way to it right
 * after the first render.
 */
import { afterNextRender, ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import type { ConnectOverlayDirective } from '@ui-kit/connect-overlay/connect-overlay.directive';
import { SlideToggleModule } from '@ui-kit/material/slide-toggle';
import { InboxPanelComponent } from '../list/inbox-panel.component';
import { InboxPopupViewModel } from './inbox-popup.view-model';

/** The user's chats in a panel over any screen. */
@Component({
  selector: 'kiv-inbox-lib-inbox-popup-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [InboxPanelComponent, MatButton, SlideToggleModule],
  providers: [InboxPopupViewModel],
  template: `
    <h2 i18n="@@chats">Chats</h2>
    <kiv-inbox-lib-inbox-panel isPopup (chosen)="overlay().close()" />
    <section>
      <h3 i18n="@@chat_lib.settings.inbox.settings_label">Settings</h3>
      <div class="row">
        <mat-slide-toggle
          #toggle
          labelPosition="before"
          [checked]="!!view()?.isFullScreen"
          [disabled]="view()?.isFullScreen === undefined"
          (change)="setFullScreen(toggle)"
        >
          <ng-container i18n="@@chat_lib.settings.inbox.prefer_chat_window"> Open full screen chat instead of popup chats</ng-container>
        </mat-slide-toggle>
      </div>
    </section>
    <button matButton="outlined" type="button" (click)="openInbox()" i18n="@@inbox_lib.popup.open_inbox">Open inbox</button>
  `,
  styleUrl: './inbox-popup.component.scss',
})
export class InboxPopupViewComponent {
  /**
   * A required input can't be read before it is bound, and Angular throws if the constructor body
   * tries.
   */
  readonly overlay = input.required<Pick<ConnectOverlayDirective, 'close'>>();
  protected readonly viewModel = inject(InboxPopupViewModel);
  /**
   * Undefined until the account stream first emits. The switch is disabled for that time, and also
   * while the account itself is not known.
   */
  protected readonly view = toSignal(this.viewModel.view);

  constructor() {
    // By the first render the overlay is bound, so openInbox() can close it. The callback runs
    // once.
    afterNextRender(() => this.view()?.isPage && this.openInbox());
  }

  protected openInbox(): void {
    this.overlay().close();
    void this.viewModel.handle({ type: 'OPEN_INBOX' });
  }

  /** The switch moves at once, and back when the change fails. */
  protected async setFullScreen(toggle: { checked: boolean }): Promise<void> {
    // The switch has already moved when its change event arrives, so checked is the value the user
    // wants.
    await this.viewModel.handle({ type: 'SET_FULL_SCREEN', isFullScreen: toggle.checked });
    // Written by hand, because the binding of checked does nothing while the view keeps its value.
    // If the user turns the switch on and the view still says false after the wait, this line
    // turns it off again.
    toggle.checked = !!this.view()?.isFullScreen;
  }
}
