import { inject, NgModule } from '@angular/core';
import { MAT_CHIPS_DEFAULT_OPTIONS, MatChipsModule } from '@angular/material/chips';

@NgModule({ exports: [MatChipsModule] })
export class ChipsModule {
  constructor() {
    inject(MAT_CHIPS_DEFAULT_OPTIONS).hideSingleSelectionIndicator = true; // as in slide-toggle.ts
  }
}
