/*
 * Shows a settings card with the tabs of the event, as a preview without saving. It takes the menu
 * of the organisation from `AvailableOrgMenuService` and lets `menuPreviewCard` build the card;
 * until then `card` is `undefined` and a placeholder stands there.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { AvailableOrgMenuService } from '@navigation/menu/available-org-menu.service';
import { first, map, of } from 'rxjs';
import { SettingsCardComponent } from '../card/settings-card.component';
import { adminOrgId } from '../frame/admin-org-id';
import { menuPreviewCard } from './menu-preview.card';

/** A preview of how the tabs of the event will be edited. */
@Component({
  selector: 'kiv-org-admin-menu-edit-lib-menu-configuration-view',
  imports: [SettingsCardComponent],
  template: `
    <p i18n="@@org_admin.menu_edit.preview">
      This is a preview of how you will arrange the tabs of your event. It shows sample values, and saves nothing.
    </p>
    @if (card(); as card) {
      <mv-settings-card [card]="card" />
    } @else {
      <div class="mv-bone"></div>
    }
  `,
  styleUrl: '../general/cards-page.scss',
  styles: 'p { margin: 0; }',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MenuConfigurationPageComponent {
  /**
   * `first` waits for a menu that is no longer loading and then ends the subscription. A later
   * change of the menu therefore builds no new card, which would replace the one that somebody is
   * typing in.
   */
  protected readonly card = toSignal(
    inject(AvailableOrgMenuService)
      .editOrgMenuFor(of(adminOrgId()))
      .pipe(
        first(({ isLoading }) => !isLoading),
        map(({ array }) => menuPreviewCard(array)),
      ),
  );
}
