import { booleanAttribute, ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { VirtualKeyboardService } from '@core/phone-shell/virtual-keyboard.service';
import { LoginBackRouteService } from '../signin/login-back-route.service';
import { followHeading } from './follow-heading';
import { LanguageMenuComponent } from './language-menu.component';

/** The frame of every logged-out screen: the colonnade, the brand, the language menu, and the screen itself. */
@Component({
  selector: 'kiv-start-frame',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [LanguageMenuComponent, MatButton, MatIcon],
  templateUrl: './start-frame.component.html',
  styleUrl: './start-frame.component.scss',
  host: { '[class.form]': 'form()', '[class.typing]': 'isTyping()' },
})
export class StartFrameComponent {
  /** A screen to type in: it has a way back, and on phones the colonnade gives way to it. */
  readonly form = input(false, { transform: booleanAttribute });

  protected readonly back = inject(LoginBackRouteService);
  protected readonly isTyping = toSignal(inject(VirtualKeyboardService).isVisible);

  constructor() {
    followHeading();
  }
}
