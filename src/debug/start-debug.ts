import { inject, type Injector } from '@angular/core';
import { defineAccessors } from './console/accessors';
import { bindHotkeys } from './hotkeys';
import { DebugSettingsService } from './menu/debug-settings.service';
import { DebugPanelService } from './panel/panel.service';

/** Before the first call. */
export function restoreSettings(): void {
  inject(DebugSettingsService);
}

/** Starts the tools that run beside the application, for developers and the platform's administrators. */
export function startDebug(injector: Injector): void {
  injector.get(DebugPanelService);
  bindHotkeys(injector);
  defineAccessors(injector);
}
