import { Directive, inject, input, TemplateRef } from '@angular/core';
import type { FormControl } from '@angular/forms';
import type { FormValues } from '@core/forms/record-form';
import type { Locale } from '@core/locale/locale.api';

export interface CardFieldContext {
  // eslint-disable-next-line @typescript-eslint/no-explicit-any -- the card's component knows the type of its field
  readonly $implicit: FormControl<any>;
  readonly label: string;
  readonly hint: string;
  /** Why the value is not valid; '' if it is, or if the hint says it. */
  readonly error: string;
  /** What is in the form at present. */
  readonly values: FormValues;
  /** In which texts are written, the main one first. */
  readonly locales: readonly Locale[];
}

/** Draws an `ownField` of a settings card: `<ng-template mvCardField="times" let-control><my-times [formControl]="control" /></ng-template>`. */
@Directive({ selector: 'ng-template[mvCardField]' })
export class CardFieldDirective {
  readonly name = input.required<string>({ alias: 'mvCardField' });
  readonly template = inject<TemplateRef<CardFieldContext>>(TemplateRef);

  static ngTemplateContextGuard(_: CardFieldDirective, _context: unknown): _context is CardFieldContext {
    return true;
  }
}
