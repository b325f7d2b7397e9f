import { ChangeDetectionStrategy, Component, inject, viewChild } from '@angular/core';
import { HistoryRouteService } from '@navigation/history/history-route.service';
import { submitMobileHeaderButton } from '@navigation/mobile/mobile-header-button';
import { showMobileHeader } from '@navigation/mobile/show-mobile-header';
import { DirectoryLibRouteService } from '@navigation/screens/directory-lib-route.service';
import { CreateContactComponent } from '../shared/create/create-contact.component';

/** A new contact on a phone. */
@Component({
  selector: 'kiv-directory-lib-mobile-create-contact-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CreateContactComponent],
  template: '<kiv-directory-lib-create-contact isButtonElsewhere (added)="leave()" />',
  styleUrl: '../../../navigation/mobile/form-page.scss',
})
export class CreateContactPageComponent {
  private readonly historyRoutes = inject(HistoryRouteService);
  private readonly directory = inject(DirectoryLibRouteService);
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

  protected leave(): void {
    void this.historyRoutes.back(() => this.directory.gotoList());
  }
}
