import type { ConnectedPosition } from '@angular/cdk/overlay';
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { ConnectOverlayDirective } from '@ui-kit/connect-overlay/connect-overlay.directive';
import { MenuLoadingComponent } from '../menu/menu-loading.component';
import { NewsBadgeComponent } from '../menu/news-badge.component';
import { tabLabels } from '../mobile/tab-labels';
import { UserMenuState } from '../states/route-enums';
import { UserMenuComponent } from '../user-menu/user-menu.component';
import { HeaderPopupComponent } from './header-popup.component';
import type { HeaderUser } from './header-view';

/** Links to the user's personal areas, which do not depend on the event. */
@Component({
  selector: 'kiv-menu-lib-header-user-menu',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    ConnectOverlayDirective,
    HeaderPopupComponent,
    MatIcon,
    MatIconButton,
    MenuLoadingComponent,
    NewsBadgeComponent,
    UserMenuComponent,
  ],
  template: `
    @let isInbox = user().menu === inbox;
    <button
      matIconButton
      type="button"
      [attr.aria-current]="isInbox ? 'page' : null"
      [kivConnectOverlay]="{ templateRef: popup, templateData: 'chats', label: labels.inbox, showOn: 'click' }"
      [kivConnectPositions]="positions"
    >
      <mat-icon [svgIcon]="isInbox ? 'kiv-chat-cloud-filled' : 'kiv-chat-cloud'" />
      <span class="cdk-visually-hidden" i18n="@@main_menu_chats_aria_label">Open chats popup</span>
      <kiv-menu-lib-news-badge of="chats" />
    </button>
    @let isDirectory = user().menu === directory;
    <button
      matIconButton
      type="button"
      i18n-aria-label="@@main_menu_my_contacts_aria_label"
      aria-label="Open my contacts popup"
      [attr.aria-current]="isDirectory ? 'page' : null"
      [kivConnectOverlay]="{ templateRef: popup, templateData: 'contacts', label: labels.directory, showOn: 'click' }"
      [kivConnectPositions]="positions"
    >
      <mat-icon [svgIcon]="isDirectory ? 'kiv-contacts-filled' : 'kiv-contacts'" />
    </button>
    <ng-template #popup let-overlay let-name="data">
      @defer (on immediate) {
        <kiv-menu-lib-header-popup [name]="name" [overlay]="overlay" />
      } @loading (after 300ms) {
        <kiv-menu-loading />
      }
    </ng-template>
    @let isCalendar = user().menu === calendar;
    <button
      matIconButton
      type="button"
      i18n-aria-label="@@main_menu_calendar_aria_label"
      aria-label="Go to my calendar"
      [attr.aria-current]="isCalendar ? 'page' : null"
      [kivConnectOverlay]="{ templateRef: popup, templateData: 'calendar', label: labels.agenda, showOn: 'click' }"
      [kivConnectPositions]="positions"
    >
      <mat-icon [svgIcon]="isCalendar ? 'kiv-calendar-filled' : 'kiv-calendar'" />
    </button>
    <button
      matIconButton
      class="photo"
      type="button"
      [kivConnectOverlay]="{ templateRef: menu, label: settings, showOn: 'click' }"
      [kivConnectPositions]="positions"
    >
      <img alt="" [src]="user().photo" />
      <span class="cdk-visually-hidden" i18n="@@main_menu_settings_aria_label">Open settings popup</span>
      <kiv-menu-lib-news-badge of="meetings" />
    </button>
    <ng-template #menu let-overlay>
      @defer {
        <kiv-user-menu-lib-container (chosen)="overlay.close()" />
      } @loading (after 300ms) {
        <kiv-menu-loading />
      }
    </ng-template>
  `,
  styles: `
    :host {
      display: flex;
      gap: var(--mv-2);
    }

    [aria-current] {
      background: rgb(255 255 255 / 16%);
    }

    kiv-menu-loading {
      width: 320px;
    }

    .photo {
      --mat-icon-button-icon-size: 32px;
    }

    img {
      border-radius: 50%;
      background: var(--mv-well);
      object-fit: cover;
    }
  `,
})
export class HeaderUserMenuComponent {
  readonly user = input.required<HeaderUser>();
  protected readonly inbox = UserMenuState.INBOX;
  protected readonly directory = UserMenuState.DIRECTORY;
  protected readonly calendar = UserMenuState.AGENDA;
  protected readonly labels = tabLabels;
  protected readonly settings = $localize`:@@settings:Settings`;
  protected readonly positions: ConnectedPosition[] = [{ originX: 'end', originY: 'bottom', overlayX: 'end', overlayY: 'top' }];
}
