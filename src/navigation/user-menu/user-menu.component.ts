import { ChangeDetectionStrategy, Component, inject, output } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { ExternalLinkDirective } from '@core/links/external-link.directive';
import { SlideToggleModule } from '@ui-kit/material/slide-toggle';
import { NetworkLogoComponent } from '../header/network-logo.component';
import { TermsAndConditionsComponent } from '../layouts/terms-and-conditions.component';
import { PresenceFacade } from './presence.facade';
import { type UserMenuEvent, UserMenuViewModel } from './user-menu.view-model';

/** The menu that the user's picture in the header opens. */
@Component({
  selector: 'kiv-user-menu-lib-container',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ExternalLinkDirective, MatButton, MatIcon, NetworkLogoComponent, SlideToggleModule, TermsAndConditionsComponent],
  providers: [UserMenuViewModel],
  templateUrl: './user-menu.component.html',
  styleUrl: './user-menu.component.scss',
})
export class UserMenuComponent {
  protected readonly viewModel = inject(UserMenuViewModel);
  protected readonly view = toSignal(this.viewModel.view, { requireSync: true });
  protected readonly presence = inject(PresenceFacade);

  /** Emits when the user navigates away, so that the menu can be closed. */
  readonly chosen = output<void>();

  protected choose(event: UserMenuEvent): void {
    this.chosen.emit();
    void this.viewModel.handle(event);
  }

  /** The switch moves at once, and back when the change fails. */
  protected async follow(toggle: { checked: boolean }, change: Promise<boolean>): Promise<void> {
    if (!(await change)) toggle.checked = !toggle.checked;
  }
}
