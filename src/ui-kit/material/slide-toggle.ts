import { inject, NgModule } from '@angular/core';
import { MAT_SLIDE_TOGGLE_DEFAULT_OPTIONS, MatSlideToggleModule } from '@angular/material/slide-toggle';

@NgModule({ exports: [MatSlideToggleModule] })
export class SlideToggleModule {
  constructor() {
    // Material's own options, which dialogs find before any that a module provides.
    inject(MAT_SLIDE_TOGGLE_DEFAULT_OPTIONS).hideIcon = true;
  }
}
