/*
 * Puts the shared contact form on a phone screen of its own and moves its submit button into the
 * header. The header reads the form through the view child and calls its submit when the button is
 * pressed. A refusal comes back in the form's view and is shown below the fields, while a success
 * ends the screen through the history service.
 */
import { ChangeDetectionStrategy, Component, inject, viewChild } from '@angular/core';
import { HistoryRouteService } from '@navigation/history/history-route.service';
import { submitMobileHeaderButton } from '@navigation/mobile/mobile-header-button';
import { showMobileHeader } from '@navigation/mobile/show-mobile-header';
import { directoryScreens } from '@navigation/screens/directory-lib-route.service';
import { injectScreen } from '@navigation/screens/inject-screen';
import { CreateContactComponent } from '../shared/create/create-contact.component';

/** A new contact on a phone. */
@Component({
  selector: 'kiv-directory-lib-mobile-create-contact-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CreateContactComponent],
  template: `
    <kiv-directory-lib-create-contact #form [person]="person" (added)="history.finish()" />
    @if (form.view().error; as error) {
      <p class="mv-error-note" role="alert">{{ error }}</p>
    }
  `,
  styleUrl: '../../../navigation/mobile/form-page.scss',
})
export class CreateContactPageComponent {
  protected readonly history = inject(HistoryRouteService);
  protected readonly person = injectScreen(directoryScreens.create).params;
  /**
   * Undefined until the template has been rendered, hence the optional chaining in the header
   * callbacks: till then `!undefined` gives true, the same value as for a form that cannot be
   * submitted.
   */
  private readonly form = viewChild(CreateContactComponent);

  constructor() {
    showMobileHeader(
      () => ({
        title: $localize`:@@directory_lib.contact.new_contact:New contact`,
        svgIcon: { name: 'kiv-contact' },
        showGoBackButton: true,
        rightButtons: [{ ...submitMobileHeaderButton($localize`:@@add:Add`, !this.form()?.canSubmit()), event: 'ADD' }],
      }),
      () => this.form()?.submit(),
    );
  }
}
