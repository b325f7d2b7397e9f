import { NgComponentOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject, Injector, signal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { LoginService } from '@core/session/login.service';
import { injectScreen } from '@navigation/screens/inject-screen';
import { SlideToggleModule } from '@ui-kit/material/slide-toggle';
import { openDebugMenu } from '../menu/debug-menu.component';
import { sections } from './sections';

/**
 * Shows every widget in its states, so that developers can check what exists before writing a new one. With `?section=Uploads` in the URL, it
 * shows that section only.
 */
@Component({
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatButton, NgComponentOutlet, SlideToggleModule],
  templateUrl: './widgets.component.html',
  styleUrl: './widgets.component.scss',
})
export class WidgetsComponent {
  private readonly injector = inject(Injector);
  private readonly section = injectScreen().params.section;
  protected readonly sections = sections.filter(({ title }) => !this.section || title === this.section);
  protected readonly isConsole = signal(false);
  protected readonly isDeveloper = inject(LoginService).isDeveloper();

  protected openMenu(): void {
    openDebugMenu(this.injector);
  }
}
