/*
 * Gathers what the page for an event's main settings needs: the card definitions, the event itself
 * and a few services, all for use in the template. The cards describe their own fields, and this
 * class neither loads nor saves them. What it adds is the address of the event's shop, derived
 * from the event and the server, and a count that it starts when the page opens.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { ConfigService } from '@core/config/config.service';
import { LoginService } from '@core/session/login.service';
import { ClipboardService } from '@ui-kit/clipboard/clipboard.service';
import { FormFieldModule } from '@ui-kit/material/form-field';
import { CardFieldDirective } from '../card/card-field.directive';
import { CardFrameComponent } from '../card/card-frame.component';
import { PeriodCollectionComponent } from '../card/period-collection.component';
import { SettingsCardComponent } from '../card/settings-card.component';
import { adminEvent } from '../frame/admin-event';
import { adminOrgId } from '../frame/admin-org-id';
import { PageLinkDirective } from '../frame/page-link.directive';
import { MovedEventService } from '../lectures/moved-event/moved-event.service';
import { BulkProgressComponent } from '../table/bulk-progress.component';
import { nameCard, permissionsCard, timeCard } from './general.cards';
import { OrganisersFieldComponent } from './organisers-field.component';
import { termsCard } from './terms.card';
import { ticketingAddressCard } from './ticketing-address.card';

/** What an event is called, when it takes place, where its tickets come from, and who organises it. */
@Component({
  selector: 'kiv-org-admin-config-lib-settings-editor-view',
  imports: [
    BulkProgressComponent,
    CardFieldDirective,
    CardFrameComponent,
    FormFieldModule,
    MatIcon,
    MatIconButton,
    OrganisersFieldComponent,
    PageLinkDirective,
    PeriodCollectionComponent,
    ReactiveFormsModule,
    SettingsCardComponent,
  ],
  templateUrl: './settings-editor.component.html',
  styleUrl: './cards-page.scss',
  styles: `
    mat-form-field {
      width: 100%;
      max-width: 560px;
    }

    mv-bulk-progress {
      overflow: hidden;
      border-radius: 12px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SettingsEditorComponent {
  /**
   * One object, so that the template can reach the imported definitions, which it sees only
   * through members of the class.
   */
  protected readonly cards = { nameCard, ticketingAddressCard, termsCard, permissionsCard, timeCard };
  protected readonly clipboard = inject(ClipboardService);
  /**
   * The constructor starts this service's count, so the template and the constructor must share
   * one instance.
   */
  protected readonly movedEvent = inject(MovedEventService);
  /**
   * An empty setting also falls back, to the origin from which the app was loaded. The shop's
   * address is appended with its own slash: for the event "expo" it ends in "/#/ngx-shop/expo".
   */
  private readonly server = inject(ConfigService).frontendServer || location.origin;
  private readonly orgId = adminOrgId();
  /**
   * Has no value until the event is loaded; `shop` is then undefined, and false once it is known
   * that ticketing is off. The template can treat both as no address.
   */
  protected readonly event = adminEvent();
  protected readonly supportEmail = inject(ConfigService).supportEmail;
  /**
   * Read once when the page is created, so a later change of rights does not show until the page
   * is opened again.
   */
  protected readonly mayPublish = inject(LoginService).isAdmin();

  /** The address of the event's own shop, if it sells its tickets in the app. */
  protected readonly shop = computed(() => this.event()?.ticketingConfig.isEnabled && `${this.server}/#/ngx-shop/${this.orgId}`);

  constructor() {
    // Nobody waits for the result here, which `void` makes explicit; the page appears without it.
    void this.movedEvent.count(this.orgId);
  }
}
