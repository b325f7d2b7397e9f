import { inject, NgModule } from '@angular/core';
import { MAT_SLIDE_TOGGLE_DEFAULT_OPTIONS, MatSlideToggleModule } from '@angular/material/slide-toggle';

@NgModule({ exports: [MatSlideToggleModule] })
export class SlideToggleModule {
  constructor() {
    // Changes Material's root options, because dialogs would not get options provided by a module.
    inject(MAT_SLIDE_TOGGLE_DEFAULT_OPTIONS).hideIcon = true;
  }
}
