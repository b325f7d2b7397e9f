/*
 * Exports Material's button toggles and, when the module is created, switches off their selection
 * indicators in the injected options object itself.
 */
import { inject, NgModule } from '@angular/core';
import { MAT_BUTTON_TOGGLE_DEFAULT_OPTIONS, MatButtonToggleModule } from '@angular/material/button-toggle';

@NgModule({ exports: [MatButtonToggleModule] })
export class ButtonToggleModule {
  constructor() {
    const options = inject(MAT_BUTTON_TOGGLE_DEFAULT_OPTIONS); // as in slide-toggle.ts
    options.hideSingleSelectionIndicator = true;
    options.hideMultipleSelectionIndicator = true;
  }
}
