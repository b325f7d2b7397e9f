import { BreakpointObserver } from '@angular/cdk/layout';
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, inject, input, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { VirtualKeyboardService } from '@core/phone-shell/virtual-keyboard.service';
import { WhitelabelConfigService } from '@repositories/whitelabel/whitelabel-config.service';
import { FailedReadsComponent } from '@ui-kit/list-states/failed-reads.component';
import { StatusBarComponent } from '@ui-kit/phone/status-bar.component';
import { map } from 'rxjs';
import { NetworkLogoComponent } from '../header/network-logo.component';
import { LoginBackRouteService } from '../signin/login-back-route.service';
import { followHeading } from './follow-heading';
import { LanguageMenuComponent } from './language-menu.component';

/**
 * The frame of every logged-out screen: the illustration, the brand, the language menu, and the screen itself. An element with the attribute
 * `mvStartScene` takes the place of the illustration's words.
 */
@Component({
  selector: 'kiv-start-frame',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [FailedReadsComponent, LanguageMenuComponent, MatButton, MatIcon, NetworkLogoComponent, StatusBarComponent],
  templateUrl: './start-frame.component.html',
  styleUrl: './start-frame.component.scss',
  host: { class: 'mv-passing', '[class.form]': 'form()', '[class.typing]': 'isTyping()', '(focusin)': 'enter($event)' },
})
export class StartFrameComponent {
  /** For screens with a form: adds a back button, and on phones leaves more space for the form instead of the illustration. */
  readonly form = input(false, { transform: booleanAttribute });

  protected readonly back = inject(LoginBackRouteService);
  protected readonly edition = inject(WhitelabelConfigService).brand;
  private readonly isKeyboardOpen = toSignal(inject(VirtualKeyboardService).isVisible);
  /** Until a field of this screen is entered, the keyboard that still counts as open is that of the screen before. */
  private readonly isFieldEntered = signal(false);
  protected readonly isTyping = computed(() => this.isFieldEntered() && this.isKeyboardOpen());
  /** Below this width the dark header extends under the phone's status bar. */
  protected readonly statusBar = toSignal(
    inject(BreakpointObserver)
      .observe('(max-width: 1013px)')
      .pipe(map(({ matches }) => (matches ? 'LIGHT_CONTENT' : 'DARK_CONTENT'))),
    { requireSync: true },
  );

  constructor() {
    followHeading();
  }

  protected enter({ target }: FocusEvent): void {
    if (target instanceof HTMLInputElement) this.isFieldEntered.set(true);
  }
}
