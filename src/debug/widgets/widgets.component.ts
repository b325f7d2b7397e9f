import { AsyncPipe, NgComponentOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { DeviceLibConfigService } from '@core/config/device-lib-config.service';
import { injectScreen } from '@navigation/screens/inject-screen';
import { SlideToggleModule } from '@ui-kit/material/slide-toggle';
import { sections } from './sections';

/**
 * Shows every widget in its states, so that developers can check what exists before writing a new one. With `?section=Uploads` in the URL, it
 * shows that section only.
 */
@Component({
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [AsyncPipe, NgComponentOutlet, SlideToggleModule],
  templateUrl: './widgets.component.html',
  styleUrl: './widgets.component.scss',
})
export class WidgetsComponent {
  private readonly section = injectScreen().params.section;
  protected readonly sections = sections.filter(({ title }) => !this.section || title === this.section);
  protected readonly isConsole = signal(false);
  protected readonly switches = inject(DeviceLibConfigService);
}
