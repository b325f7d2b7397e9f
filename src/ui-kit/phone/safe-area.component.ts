import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ConfigService } from '@core/config/config.service';
import { DebugSwitches } from '@core/config/debug-switches';

/**
 * Keeps what a phone screen shows off the notch and the home indicator: `<kiv-status-bar-lib-safe-area side="top" />`
 * comes first in the screen, the one of side "bottom" last. Takes no space in the desktop layout.
 */
@Component({
  selector: 'kiv-status-bar-lib-safe-area',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '',
  styleUrl: './safe-area.component.scss',
  host: { '[class]': 'side()', '[class.ios-app]': 'isIosApp', '[class.simulated]': 'isSimulated()' },
})
export class SafeAreaComponent {
  readonly side = input.required<'top' | 'bottom'>();

  protected readonly isIosApp = inject(ConfigService).target === 'ios';
  protected readonly isSimulated = toSignal(inject(DebugSwitches).mobileSimulation);
}
