/*
 * Shows reminder cards for one event. The inputs are bound to the parameters of its own view
 * model, which works out the cards and returns them as a signal for the template.
 */
import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { NetworkLogoComponent } from '@navigation/header/network-logo.component';
import { PortraitComponent } from '@ui-kit/images/portrait.component';
import { NagCardsViewModel, type NagKind } from './nag-cards.view-model';

/** Reminds users of what the event still needs from them. Takes no space while there are no reminders. */
@Component({
  selector: 'kiv-nag-lib-cards',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatButton, MatIcon, NetworkLogoComponent, NgTemplateOutlet, PortraitComponent],
  providers: [NagCardsViewModel],
  templateUrl: './nag-cards.component.html',
  styleUrl: './nag-cards.component.scss',
})
export class NagCardsComponent {
  readonly orgId = input.required<string>();
  /** In display order. */
  readonly kinds = input.required<readonly NagKind[]>();

  protected readonly viewModel = inject(NagCardsViewModel);
  /**
   * Undefined until the view first emits.
   */
  protected readonly cards = toSignal(this.viewModel.view);

  constructor() {
    // Both inputs are required and would throw if read directly in the constructor, so they are
    // read inside the function.
    this.viewModel.params.bind(() => ({ orgId: this.orgId(), kinds: this.kinds() }));
  }
}
