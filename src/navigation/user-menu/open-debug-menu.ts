import { InjectionToken } from '@angular/core';

/** Opens the developers' settings. */
export const OPEN_DEBUG_MENU = new InjectionToken<() => Promise<void>>('OPEN_DEBUG_MENU');
