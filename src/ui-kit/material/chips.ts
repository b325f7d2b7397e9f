import { inject, NgModule } from '@angular/core';
import { MAT_CHIPS_DEFAULT_OPTIONS, MatChipsModule } from '@angular/material/chips';

@NgModule({ exports: [MatChipsModule] })
export class ChipsModule {
  constructor() {
    // Material's module brings options of its own, but screens and dialogs find those of the root first.
    for (const skipSelf of [false, true]) inject(MAT_CHIPS_DEFAULT_OPTIONS, { skipSelf }).hideSingleSelectionIndicator = true;
  }
}
