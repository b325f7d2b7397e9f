import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormsModule, ReactiveFormsModule } from '@angular/forms';
import { ConfigService } from '@core/config/config.service';
import { TranslatedText } from '@core/locale/translated-text.api';
import { OrganizationService } from '@repositories/organization/organization.service';
import { TranslatedTextInputComponent } from '@ui-kit/translated-text/translated-text-inputs';
import { min, startOfToday } from 'date-fns';
import { CardFieldDirective } from '../card/card-field.directive';
import { CardFrameComponent } from '../card/card-frame.component';
import { PeriodCollectionComponent } from '../card/period-collection.component';
import { SettingsCardComponent } from '../card/settings-card.component';
import { adminOrgId } from '../frame/admin-org-id';
import { nameCard, permissionsCard, timeCard } from './general.cards';
import { OrganisersFieldComponent } from './organisers-field.component';
import { ticketingAddressCard } from './ticketing-address.card';

/** What an event is called, when it takes place, where its tickets come from, and who organises it. */
@Component({
  selector: 'kiv-org-admin-config-lib-settings-editor-view',
  imports: [
    CardFieldDirective,
    CardFrameComponent,
    FormsModule,
    OrganisersFieldComponent,
    PeriodCollectionComponent,
    ReactiveFormsModule,
    SettingsCardComponent,
    TranslatedTextInputComponent,
  ],
  templateUrl: './settings-editor.component.html',
  styleUrl: './cards-page.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SettingsEditorComponent {
  protected readonly cards = { nameCard, ticketingAddressCard, permissionsCard, timeCard };
  private readonly server = inject(ConfigService).frontendServer || location.origin;
  private readonly orgId = adminOrgId();
  protected readonly event = toSignal(inject(OrganizationService).organizationSource(this.orgId, true));

  /** The event's own shop, if it sells its tickets in the app. */
  protected readonly shop = computed(() => {
    const event = this.event();
    if (!event?.ticketingConfig.isEnabled) return undefined;
    const locales = [event.primaryLocale];
    return { locales, address: TranslatedText.makeSame(locales, `${this.server}/#/ngx-shop/${this.orgId}`) };
  });

  /** The first day that can be chosen: an event that has begun keeps its days. */
  protected readonly firstDay = computed(() => {
    const occurs = this.event()?.occurs;
    return occurs?.isEmpty() === false ? min([occurs.start, startOfToday()]) : startOfToday();
  });
}
