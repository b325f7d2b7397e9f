/*
 * Form controls with translated texts feed the inputs for one line and for several lines. The
 * inputs differ in their languages, limits and state, and the controls hold the values that they
 * edit. The constructor prepares the one control whose error should be visible at once.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { Locale } from '@core/locale/locale.api';
import { TranslatedText } from '@core/locale/translated-text.api';
import { TranslatedTextareaComponent, TranslatedTextInputComponent } from '@ui-kit/translated-text/translated-text-inputs';
import { SampleComponent } from './sample.component';

@Component({
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ReactiveFormsModule, SampleComponent, TranslatedTextareaComponent, TranslatedTextInputComponent],
  template: `
    <mv-sample caption="One line">
      <kiv-i18n-lib-translated-text-input
        label="Title"
        hint="Shown in the programme and on the doors"
        required
        [locales]="locales"
        [maxlength]="80"
        [formControl]="title"
      />
    </mv-sample>
    <mv-sample caption="The text in the main language is missing">
      <kiv-i18n-lib-translated-text-input label="Title" required [locales]="locales" [formControl]="missing" />
    </mv-sample>
    <mv-sample caption="One language; and only to be copied">
      <div class="fields">
        <kiv-i18n-lib-translated-text-input label="Button" [locales]="[locales[0]]" [formControl]="title" />
        <kiv-i18n-lib-translated-text-input label="Address of the stream" showCopyButton [locales]="locales" [formControl]="fixed" />
      </div>
    </mv-sample>
    <mv-sample caption="Several lines, formatted">
      <kiv-i18n-lib-translated-textarea label="Description" toolbar [locales]="locales" [maxlength]="10000" [formControl]="description" />
    </mv-sample>
  `,
  styles: `
    mv-sample {
      max-width: 560px;
    }

    .fields {
      display: grid;
      gap: var(--mv-4);
    }
  `,
})
export class TranslatedTextSection {
  /**
   * The tuple type tells the compiler that a first locale exists, which the template picks for the
   * input with one language. It must be initialized before the fixed text, which reads it.
   */
  protected readonly locales = [Locale.EN_US, Locale.DE_DE] as const;
  /**
   * Two inputs edit this control, one in both languages and one in English only. What is typed
   * into the English field of one therefore belongs to the other as well.
   */
  protected readonly title = new FormControl(
    TranslatedText.fromJson({ EN_US: 'Cold chains, warm cities', DE_DE: 'Kühlketten, warme Städte' }),
  );
  protected readonly missing = new FormControl(TranslatedText.makeEmpty());
  /**
   * The same address is stored for each of the two locales. Disabling happens through the
   * control's state, as the template sets no such attribute.
   */
  protected readonly fixed = new FormControl({
    value: TranslatedText.makeSame(this.locales, 'https://stream.example.com/main-stage'),
    disabled: true,
  });
  /**
   * Has an English text only, though the input offers German too. The line breaks and asterisks
   * are part of the value, which is plain text with formatting marks.
   */
  protected readonly description = new FormControl(
    TranslatedText.fromJson({
      EN_US: 'Three people who keep food cold compare *what they learnt*:\n\n- in harbours\n- on cargo bikes\n- in depots that never sleep',
    }),
  );

  constructor() {
    // A new control is untouched, and form fields usually hold back their errors until it isn't.
    // Without this call, the missing text would show no error before someone had visited the
    // field.
    this.missing.markAsTouched();
  }
}
