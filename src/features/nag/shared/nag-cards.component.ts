import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { NetworkLogoComponent } from '@navigation/header/network-logo.component';
import { PortraitComponent } from '@ui-kit/images/portrait.component';
import { switchMap } from 'rxjs';
import { NagCardsViewModel, type NagKind } from './nag-cards.view-model';

/** Reminds users of what the event still needs from them. Takes no room while there is nothing. */
@Component({
  selector: 'kiv-nag-lib-cards',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatButton, MatIcon, NetworkLogoComponent, NgTemplateOutlet, PortraitComponent],
  providers: [NagCardsViewModel],
  templateUrl: './nag-cards.component.html',
  styleUrl: './nag-cards.component.scss',
})
export class NagCardsComponent {
  /** In the order in which they stand. */
  readonly kinds = input.required<readonly NagKind[]>();

  protected readonly viewModel = inject(NagCardsViewModel);
  protected readonly cards = toSignal(toObservable(this.kinds).pipe(switchMap((kinds) => this.viewModel.view(kinds))));
}
