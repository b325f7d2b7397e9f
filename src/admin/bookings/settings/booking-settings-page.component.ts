import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule } from '@angular/forms';
import { OrganizationService } from '@repositories/organization/organization.service';
import { OptionsMultiSelectComponent } from '@ui-kit/controls/paged-select/options-multi-select.component';
import { first, map } from 'rxjs';
import { CardFieldDirective } from '../../card/card-field.directive';
import { SettingsCardComponent } from '../../card/settings-card.component';
import { adminOrgId } from '../../frame/admin-org-id';
import { bookingChoices, bookingFormCard } from './booking.cards';

/** What the booking form asks. */
@Component({
  selector: 'kiv-booking-settings',
  imports: [CardFieldDirective, OptionsMultiSelectComponent, ReactiveFormsModule, SettingsCardComponent],
  template: `
    @if (form(); as form) {
      <mv-settings-card [card]="form.card">
        <ng-template mvCardField="categories" let-control>
          <mv-options-multi-select [formControl]="control" [options]="form.choices.categories">
            {{ form.card.fields['categories']!.label }}
          </mv-options-multi-select>
        </ng-template>
        <ng-template mvCardField="tickets" let-control>
          <mv-options-multi-select [formControl]="control" [options]="form.choices.tickets">
            {{ form.card.fields['tickets']!.label }}
          </mv-options-multi-select>
        </ng-template>
      </mv-settings-card>
    }
  `,
  styleUrl: '../../general/cards-page.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BookingSettingsPageComponent {
  /** A card must not change, so it has the choices that were there when the page was opened. */
  protected readonly form = toSignal(
    inject(OrganizationService)
      .organizationSource(adminOrgId(), true)
      .pipe(
        first((event) => !!event?.isNormal()),
        map((event) => ({ card: bookingFormCard(event!), choices: bookingChoices(event!) })),
      ),
  );
}
