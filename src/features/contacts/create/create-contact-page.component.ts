import { ChangeDetectionStrategy, Component, inject, viewChild } from '@angular/core';
import { HistoryRouteService } from '@navigation/history/history-route.service';
import { submitMobileHeaderButton } from '@navigation/mobile/mobile-header-button';
import { showMobileHeader } from '@navigation/mobile/show-mobile-header';
import { CreateContactComponent } from '../shared/create/create-contact.component';

/** A new contact on a phone. */
@Component({
  selector: 'kiv-directory-lib-mobile-create-contact-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CreateContactComponent],
  template: `
    <kiv-directory-lib-create-contact #form (added)="history.finish()" />
    @if (form.view().error; as error) {
      <p class="mv-error-note" role="alert">{{ error }}</p>
    }
  `,
  styleUrl: '../../../navigation/mobile/form-page.scss',
})
export class CreateContactPageComponent {
  protected readonly history = inject(HistoryRouteService);
  private readonly form = viewChild(CreateContactComponent);

  constructor() {
    const add = { ...submitMobileHeaderButton($localize`:@@add:Add`), event: 'ADD' };
    showMobileHeader(
      () => ({
        title: $localize`:@@directory_lib.contact.new_contact:New Contact`,
        svgIcon: { name: 'kiv-contact' },
        showGoBackButton: true,
        rightButtons: this.form()?.canSubmit() ? [add] : [],
      }),
      () => this.form()?.submit(),
    );
  }
}
