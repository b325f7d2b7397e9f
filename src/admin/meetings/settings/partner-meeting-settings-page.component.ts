/*
 * Supplies the page for meetings with exhibitors with its cards and with the choices for tickets
 * and roles. Everything derives from the signal of the open event, so a change of the event
 * updates cards and choices together. Until the event is there, all three lists are empty.
 */
import { ChangeDetectionStrategy, Component, computed } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { VendorRoleMultiSelectComponent } from '@features/exhibitors/shared/select/vendor-role-multi-select.component';
import { vendorRoleOptions } from '@features/exhibitors/shared/select/vendor-role-options';
import { OptionsMultiSelectComponent } from '@ui-kit/controls/paged-select/options-multi-select.component';
import { CardFieldDirective } from '../../card/card-field.directive';
import { ticketChoices } from '../../card/event-choices';
import { PeriodCollectionComponent } from '../../card/period-collection.component';
import { SettingsCardComponent } from '../../card/settings-card.component';
import { adminEvent } from '../../frame/admin-event';
import { onSiteCard, virtualCard } from './meeting.cards';

/** When and how meetings with exhibitors are booked. */
@Component({
  selector: 'kiv-org-admin-participant-meetings-lib-partner-meeting-settings-view',
  imports: [
    CardFieldDirective,
    OptionsMultiSelectComponent,
    PeriodCollectionComponent,
    ReactiveFormsModule,
    SettingsCardComponent,
    VendorRoleMultiSelectComponent,
  ],
  templateUrl: './partner-meeting-settings-page.component.html',
  styleUrl: './partner-meeting-settings-page.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PartnerMeetingSettingsPageComponent {
  protected readonly event = adminEvent();
  /**
   * A kind that is switched off in the event has no card; with both on, on site comes first. The
   * cards themselves are shared constants, so a new event does not create new ones.
   */
  protected readonly cards = computed(() => {
    const event = this.event();
    return [...(event?.eventBoothConfig.isEnabled ? [onSiteCard] : []), ...(event?.eventPhoneBoothConfig.isEnabled ? [virtualCard] : [])];
  });
  /**
   * The select identifies options by `id`, while the choices call it `value`.
   */
  protected readonly tickets = computed(() => {
    const event = this.event();
    return event ? ticketChoices(event).map(({ value, label }) => ({ id: value, label })) : [];
  });
  protected readonly vendorRoles = computed(() => {
    const event = this.event();
    return event ? vendorRoleOptions(event) : [];
  });
}
