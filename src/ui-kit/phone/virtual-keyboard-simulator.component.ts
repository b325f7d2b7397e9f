import { ChangeDetectionStrategy, Component, effect, inject, ViewEncapsulation } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { DebugSwitches } from '@core/config/debug-switches';
import { VirtualKeyboardService } from '@core/phone-shell/virtual-keyboard.service';

/** Takes up the space of a keyboard when a desktop browser simulates a phone, so that developers see what is left of the screen. */
@Component({
  selector: 'kiv-device-lib-virtual-keyboard-simulator',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '',
  styleUrl: './virtual-keyboard-simulator.component.scss',
  // The styles also shorten the layer of dialogs and menus.
  encapsulation: ViewEncapsulation.None,
  host: { 'aria-hidden': 'true' },
})
export class VirtualKeyboardSimulatorComponent {
  private readonly isSimulated = toSignal(inject(DebugSwitches).mobileSimulation);
  private readonly isKeyboardVisible = toSignal(inject(VirtualKeyboardService).isVisible);

  constructor() {
    const { classList } = document.body;
    effect(() => classList.toggle('has-simulated-keyboard', !!this.isSimulated() && !!this.isKeyboardVisible()));
  }
}
