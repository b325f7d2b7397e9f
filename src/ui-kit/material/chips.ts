import { ENTER } from '@angular/cdk/keycodes';
import { NgModule } from '@angular/core';
import { MAT_CHIPS_DEFAULT_OPTIONS, MatChipsDefaultOptions, MatChipsModule } from '@angular/material/chips';

const options: MatChipsDefaultOptions = { separatorKeyCodes: [ENTER], hideSingleSelectionIndicator: true };

@NgModule({ exports: [MatChipsModule], providers: [{ provide: MAT_CHIPS_DEFAULT_OPTIONS, useValue: options }] })
export class ChipsModule {}
