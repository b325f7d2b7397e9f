/*
 * Shows the contact picker as a page and leaves title and buttons to the mobile header. The
 * eventId comes from the params of the screen, and the view that follows from it feeds both the
 * template and the header. A refusal or a failed save is shown above the picker.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ContactPickerComponent } from '@features/contacts/shared/picker/contact-picker.component';
import { showMobileHeader } from '@navigation/mobile/show-mobile-header';
import { agendaScreens } from '@navigation/screens/agenda-lib-route.service';
import { injectScreen } from '@navigation/screens/inject-screen';
import { InviteViewModel } from './invite.view-model';

/** Adds people to a meeting on a phone. */
@Component({
  selector: 'mv-invite-page',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ContactPickerComponent],
  providers: [InviteViewModel],
  template: `
    @if (view(); as view) {
      @if (view.error) {
        <p class="mv-error-note" role="alert">{{ view.error }}</p>
      }
      <kiv-contact-picker [class.mv-unsaved]="view.hasChoice" [selection]="viewModel.selection" [taken]="view.members" />
    }
  `,
  styleUrl: '../../contacts/shared/picker/picker-page.scss',
})
export class InvitePageComponent {
  protected readonly viewModel = inject(InviteViewModel);
  protected readonly view = toSignal(this.viewModel.view);

  constructor() {
    this.viewModel.params.set(injectScreen(agendaScreens.invite).params);
    // The header is passed as a function because it is undefined until the first view arrives and
    // changes with each tick afterwards.
    showMobileHeader(
      () => this.view()?.header,
      (event) => this.viewModel.handle(event),
    );
  }
}
