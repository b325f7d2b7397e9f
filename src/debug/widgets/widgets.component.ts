import { AsyncPipe, NgComponentOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { DeviceLibConfigService } from '@core/config/device-lib-config.service';
import { SlideToggleModule } from '@ui-kit/material/slide-toggle';
import { sections } from './sections';

/** Every widget in its states, for whoever is about to write another. */
@Component({
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [AsyncPipe, NgComponentOutlet, SlideToggleModule],
  templateUrl: './widgets.component.html',
  styleUrl: './widgets.component.scss',
})
export class WidgetsComponent {
  protected readonly sections = sections;
  protected readonly isConsole = signal(false);
  protected readonly switches = inject(DeviceLibConfigService);
}
