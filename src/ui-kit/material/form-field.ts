/*
 * Bundles Material's form fields and inputs with three directives that attach themselves by
 * selector, so a component that imports this module gets their behaviour without naming them in
 * its template.
 */
import { NgModule } from '@angular/core';
import { MAT_FORM_FIELD_DEFAULT_OPTIONS, type MatFormFieldDefaultOptions, MatFormFieldModule } from '@angular/material/form-field';
import { MatInputModule } from '@angular/material/input';
import { InitialFieldDirective } from './initial-field.directive';
import { ReadableNumberDirective } from './readable-number.directive';
import { SelectKeysDirective } from './select-keys.directive';

/**
 * With dynamic sizing, the space below a field is taken only when there is a hint or an error to
 * show.
 */
const options: MatFormFieldDefaultOptions = { appearance: 'outline', floatLabel: 'always', subscriptSizing: 'dynamic' };

@NgModule({
  imports: [InitialFieldDirective, ReadableNumberDirective, SelectKeysDirective],
  exports: [InitialFieldDirective, MatFormFieldModule, MatInputModule, ReadableNumberDirective, SelectKeysDirective],
  providers: [{ provide: MAT_FORM_FIELD_DEFAULT_OPTIONS, useValue: options }],
})
export class FormFieldModule {}
