/*
 * Gives the settings page its cards. The cards are plain constants from the neighbouring modules,
 * handed to the template as they are; the category cards alone depend on the event, and are
 * computed again whenever its signal changes.
 */
import { ChangeDetectionStrategy, Component, computed } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { CardFieldDirective } from '../../card/card-field.directive';
import { LabelListComponent } from '../../card/label-list.component';
import { SettingsCardComponent } from '../../card/settings-card.component';
import { adminEvent } from '../../frame/admin-event';
import { exhibitorCategoriesCard, leadListCard, sponsorCategoriesCard, staffLabelsCard } from './exhibitor.cards';
import { exhibitorFormCard } from './exhibitor-form.card';
import { ratingCard } from './rating.card';

/** The categories of sponsors and exhibitors, what their staff is called, and what participants can do for them. */
@Component({
  selector: 'kiv-org-admin-sponsor-lib-settings-view',
  imports: [CardFieldDirective, LabelListComponent, ReactiveFormsModule, SettingsCardComponent],
  templateUrl: './exhibitor-settings-page.component.html',
  styleUrl: '../../general/cards-page.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ExhibitorSettingsPageComponent {
  protected readonly event = adminEvent();
  /**
   * Stays empty-handed as long as there is no event, which differs from the empty list of an event
   * with neither sponsors nor exhibitors. With both enabled, sponsors come first. The const
   * assertions keep each key a literal type instead of a string.
   */
  protected readonly categories = computed(() => {
    const event = this.event();
    return (
      event && [
        ...(event.isSponsorEnabled ? [{ card: sponsorCategoriesCard, key: 'SPONSOR_CATEGORY' as const }] : []),
        ...(event.isVendorEnabled ? [{ card: exhibitorCategoriesCard, key: 'VENDOR_CATEGORY' as const }] : []),
      ]
    );
  });
  protected readonly staffLabels = staffLabelsCard;
  protected readonly rating = ratingCard;
  protected readonly leadList = leadListCard;
  protected readonly form = exhibitorFormCard;
}
