import { booleanAttribute, ChangeDetectionStrategy, Component, input } from '@angular/core';
import { LanguageMenuComponent } from './language-menu.component';

/** The frame of every logged-out screen: the colonnade, the brand, the language menu, and the screen itself. */
@Component({
  selector: 'kiv-start-frame',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [LanguageMenuComponent],
  templateUrl: './start-frame.component.html',
  styleUrl: './start-frame.component.scss',
  host: { '[class.form]': 'form()' },
})
export class StartFrameComponent {
  /** A screen to type in: on phones the colonnade gives way to it. */
  readonly form = input(false, { transform: booleanAttribute });
}
