import { inject, NgModule } from '@angular/core';
import { MAT_CHIPS_DEFAULT_OPTIONS, MatChipsModule } from '@angular/material/chips';

@NgModule({ exports: [MatChipsModule] })
export class ChipsModule {
  constructor() {
    // Material's module provides its own options, but screens and dialogs get those of the root injector, so set both.
    for (const skipSelf of [false, true]) inject(MAT_CHIPS_DEFAULT_OPTIONS, { skipSelf }).hideSingleSelectionIndicator = true;
  }
}
