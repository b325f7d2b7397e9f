/*
 * Connects the view model to the template and to the mobile header. The component provides the
 * view model itself, so each instance has its own, and the subscriptions made there end with the
 * component.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { showMobileHeader } from '@navigation/mobile/show-mobile-header';
import { PageCenterCardComponent } from '@ui-kit/layout/page-center-card.component';
import { NagCardsComponent } from '@features/nag/shared/nag-cards.component';
import { ClosedDownViewModel } from './closed-down.view-model';

/** Explains why an event is closed to the user, and enters the event when it opens. */
@Component({
  selector: 'kiv-closed-down',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatButton, MatIcon, NagCardsComponent, PageCenterCardComponent],
  providers: [ClosedDownViewModel],
  templateUrl: './closed-down.component.html',
  styleUrl: './closed-down.component.scss',
})
export class ClosedDownComponent {
  protected readonly viewModel = inject(ClosedDownViewModel);
  protected readonly view = toSignal(this.viewModel.view);

  constructor() {
    // Passed as a function because the header belongs to a view that may not have arrived yet;
    // until then it is undefined.
    showMobileHeader(() => this.view()?.header);
  }
}
