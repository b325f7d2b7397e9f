/*
 * Draws the header from a single view object and reports what the user does as events, without
 * navigating or loading data by itself. Whoever embeds it supplies the view and acts on the
 * events, so a change of state shows only once a new view comes in.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { EndVisitComponent } from '../layouts/end-visit.component';
import { LanguageMenuComponent } from '../layouts/language-menu.component';
import type { HeaderEvent, HeaderView } from './header-view';
import { HeaderUserMenuComponent } from './header-user-menu.component';
import { MenuBarComponent } from './menu-bar.component';
import { NetworkLogoComponent } from './network-logo.component';
import { ShortcutMenuComponent } from './shortcut-menu.component';

/** The header, in the event's colour: the networks and the user's menus in the upper row, the event's tabs in the lower row. */
@Component({
  selector: 'kiv-menu-lib-header-main-menu',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    EndVisitComponent,
    HeaderUserMenuComponent,
    LanguageMenuComponent,
    MatButton,
    MatIcon,
    MenuBarComponent,
    NetworkLogoComponent,
    ShortcutMenuComponent,
  ],
  templateUrl: './header-main-menu.component.html',
  styleUrl: './header-main-menu.component.scss',
})
export class HeaderMainMenuComponent {
  /**
   * Required, so the parent has to wait for a view before it creates this component.
   */
  readonly view = input.required<HeaderView>();
  /**
   * The type of the event tells which action is meant and which other fields it carries.
   */
  readonly action = output<HeaderEvent>();
}
