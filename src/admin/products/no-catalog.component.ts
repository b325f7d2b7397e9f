/*
 * Shows an empty state telling organisers to write to the support address from the configuration
 * when an event has no catalogue.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { ConfigService } from '@core/config/config.service';
import { EmptyStateComponent } from '@ui-kit/list-states/empty-state.component';

/** Organisers cannot make the catalogues of an event themselves. */
@Component({
  selector: 'mv-no-catalog',
  imports: [EmptyStateComponent],
  template: `<mv-empty-state
    heading="This event has no product catalogue yet"
    i18n-heading="@@org_admin.products.no_catalog"
    [text]="text"
  />`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NoCatalogComponent {
  /**
   * The name after the expression marks a placeholder, so translations can put the address where
   * their sentence needs it.
   */
  protected readonly text = $localize`:@@org_admin.products.ask_for_catalog:Our support team creates catalogues. Please write to ${inject(ConfigService).supportEmail}:email:.`;
}
