import type { Provider } from '@angular/core';
import { MAT_TOOLTIP_DEFAULT_OPTIONS, type MatTooltipDefaultOptions } from '@angular/material/tooltip';

const passive: MatTooltipDefaultOptions = { showDelay: 0, hideDelay: 0, touchendHideDelay: 1500, disableTooltipInteractivity: true };

/** For the component whose tooltips hang over what can be pressed: they do not take the presses. */
export const passiveTooltips: Provider = { provide: MAT_TOOLTIP_DEFAULT_OPTIONS, useValue: passive };
