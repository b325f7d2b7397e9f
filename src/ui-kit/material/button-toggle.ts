import { NgModule } from '@angular/core';
import { MAT_BUTTON_TOGGLE_DEFAULT_OPTIONS, MatButtonToggleDefaultOptions, MatButtonToggleModule } from '@angular/material/button-toggle';

const options: MatButtonToggleDefaultOptions = { hideSingleSelectionIndicator: true, hideMultipleSelectionIndicator: true };

@NgModule({ exports: [MatButtonToggleModule], providers: [{ provide: MAT_BUTTON_TOGGLE_DEFAULT_OPTIONS, useValue: options }] })
export class ButtonToggleModule {}
