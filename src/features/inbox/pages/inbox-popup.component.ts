import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { InboxLibRouteService } from '@navigation/screens/inbox-lib-route.service';
import type { ConnectOverlayDirective } from '@ui-kit/connect-overlay/connect-overlay.directive';
import { InboxListComponent } from '../list/inbox-list.component';

/** The user's chats in a panel over any screen. */
@Component({
  selector: 'kiv-inbox-lib-inbox-popup-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [InboxListComponent, MatButton],
  template: `
    <h2 i18n="@@chats">Chats</h2>
    <kiv-inbox-lib-inbox-list isPopup (chosen)="overlay().close()" />
    <button matButton="outlined" type="button" (click)="openInbox()" i18n="@@inbox_lib.popup.open_inbox">Open inbox</button>
  `,
  styles: `
    :host {
      display: flex;
      flex: 1;
      flex-direction: column;
      min-height: 0;
    }

    h2 {
      padding: var(--mv-1) var(--mv-3) var(--mv-2);
      color: var(--mv-ink);
      font: var(--mv-title-s);
    }

    kiv-inbox-lib-inbox-list {
      flex: 1;
      min-height: 0;
    }

    button {
      margin: var(--mv-2) var(--mv-1) var(--mv-1);
    }
  `,
})
export class InboxPopupViewComponent {
  readonly overlay = input.required<Pick<ConnectOverlayDirective, 'close'>>();
  private readonly routes = inject(InboxLibRouteService);

  protected openInbox(): void {
    this.overlay().close();
    void this.routes.gotoRedirect();
  }
}
