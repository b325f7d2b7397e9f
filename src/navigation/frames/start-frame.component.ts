import { booleanAttribute, ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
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
  host: { '[class.form]': 'form()' },
})
export class StartFrameComponent {
  /** A screen to type in: it has a way back, and on phones the colonnade gives way to it. */
  readonly form = input(false, { transform: booleanAttribute });

  protected readonly back = inject(LoginBackRouteService);

  constructor() {
    followHeading();
  }
}
