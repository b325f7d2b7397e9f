import { NgModule } from '@angular/core';
import { MAT_SLIDE_TOGGLE_DEFAULT_OPTIONS, MatSlideToggleDefaultOptions, MatSlideToggleModule } from '@angular/material/slide-toggle';

const options: MatSlideToggleDefaultOptions = { disableToggleValue: false, hideIcon: true, disabledInteractive: false };

@NgModule({ exports: [MatSlideToggleModule], providers: [{ provide: MAT_SLIDE_TOGGLE_DEFAULT_OPTIONS, useValue: options }] })
export class SlideToggleModule {}
