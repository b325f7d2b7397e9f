/*
 * Checks both translated text fields through a reactive form: what they write to its control,
 * which languages get a field, and when and where an error shows. `create` renders the host, whose
 * signals and control a test then changes, waiting each time until the view has settled. `type`
 * acts as the user in the field of a given index, and the results are read from the control's JSON
 * or from the rendered elements. Setting the control's value replaces the stored text, by which
 * later typing is judged; typing changes only the current one.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule, Validators } from '@angular/forms';
import { Locale } from '@core/locale/locale.api';
import { TranslatedText } from '@core/locale/translated-text.api';
import { TranslatedTextareaComponent, TranslatedTextInputComponent } from './translated-text-inputs';

const { EN_US, DE_DE } = Locale;

@Component({
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ReactiveFormsModule, TranslatedTextareaComponent, TranslatedTextInputComponent],
  template: `
    @if (isMultiline()) {
      <kiv-i18n-lib-translated-textarea label="Title" [locales]="locales()" [formControl]="control" />
    } @else {
      <kiv-i18n-lib-translated-text-input
        label="Title"
        hint="On the doors"
        [required]="required()"
        [maxlength]="4"
        [error]="error()"
        [locales]="locales()"
        [shown]="shown()"
        [formControl]="control"
        (edited)="edits.push($event.toJson())"
      />
    }
  `,
})
class HostComponent {
  readonly isMultiline = signal(false);
  readonly required = signal(true);
  readonly error = signal('');
  readonly locales = signal<readonly Locale[]>([DE_DE, EN_US]);
  readonly shown = signal<Locale | undefined>(undefined);
  /**
   * German, the primary language, has no text here, and French is not a language of the event.
   * `Ports` has five characters, one more than the `maxlength` of the single-line field. Several
   * tests rest on these three properties.
   */
  readonly control = new FormControl(TranslatedText.fromJson({ EN_US: 'Ports', FR_FR: 'Ports' }));
  readonly edits: unknown[] = [];
}

describe('translated text inputs', () => {
  async function create(isMultiline = false) {
    const fixture = TestBed.createComponent(HostComponent);
    const host = fixture.componentInstance;
    host.isMultiline.set(isMultiline);
    await fixture.whenStable();
    const element = fixture.nativeElement as HTMLElement;
    // Queried anew at each call, since the locales, `shown` and the stored text decide which
    // fields exist. An index is therefore valid only for the present state.
    const fields = () => [...element.querySelectorAll<HTMLInputElement>('input, textarea')];
    return {
      host,
      fields,
      texts: (selector: string) => [...element.querySelectorAll(selector)].map((found) => found.textContent.trim()),
      settle: () => fixture.whenStable(),
      type: async (index: number, text: string) => {
        const field = fields()[index]!;
        field.value = text;
        field.dispatchEvent(new Event('input'));
        // The directive listens for `focusout` on its host element, which this event reaches only
        // by bubbling. It marks the whole control as touched, without which no error would show.
        field.dispatchEvent(new FocusEvent('focusout', { bubbles: true }));
        await fixture.whenStable();
      },
    };
  }

  it.each([false, true])('edits one text for each locale, and keeps the others (several lines: %s)', async (isMultiline) => {
    const { host, fields, type } = await create(isMultiline);
    expect(fields().map(({ value, ariaLabel, lang }) => [value, ariaLabel, lang])).toEqual([
      ['', 'Title (German)', 'de'],
      ['Ports', 'Title (English)', 'en'],
    ]);
    await type(0, 'Häfen');
    await type(1, '');
    // The emptied English text is gone from the value, but French stays because German still has a
    // text.
    expect(host.control.value?.toJson()).toEqual({ DE_DE: 'Häfen', FR_FR: 'Ports' });
    expect(host.control.touched).toBe(true);
  });

  it('lets a stored text that is longer than allowed be corrected', async () => {
    const { fields, type } = await create();
    await type(1, 'Port');
    // The limit follows the stored text, not the typed one: German gets max(4, 0) = 4, and English
    // max(4, 5) = 5 even after `Port` was typed.
    expect(fields().map((it) => it.getAttribute('maxlength'))).toEqual(['4', '5']);
  });

  it('keeps what was typed in a language that shows no longer', async () => {
    const { host, fields, type, settle } = await create();
    host.shown.set(DE_DE);
    await settle();
    await type(0, 'Häfen');
    host.shown.set(EN_US);
    await settle();
    expect(fields().map(({ value }) => value)).toEqual(['Ports']);
    // Index 0 is the English field now, as it is the only one.
    await type(0, 'Quays');
    expect(host.control.value?.toJson()).toEqual({ DE_DE: 'Häfen', EN_US: 'Quays', FR_FR: 'Ports' });
  });

  it('asks for the text of the primary locale, once the user was there', async () => {
    const { host, fields, texts, type, settle } = await create();
    // An empty stored text does not count as an older one, so German is required at once.
    host.control.setValue(TranslatedText.makeEmpty());
    await settle();
    const invalid = () => fields().map((field) => field.closest('mat-form-field')!.classList.contains('mat-form-field-invalid'));
    expect([host.control.errors, texts('mat-error')]).toEqual([{ missingTextInPrimaryLanguage: true }, []]);
    await type(1, 'Ports');
    // Leaving the English field has touched the control as a whole, so German is marked although
    // the user was never in it.
    expect([invalid(), texts('mat-error')]).toEqual([[true, false], ['Please fill in this field']]);
    await type(0, 'Häfen');
    expect([invalid(), texts('mat-error'), host.edits.at(-1)]).toEqual([[false, false], [], { EN_US: 'Ports', DE_DE: 'Häfen' }]);
    // Spanish becomes the primary language and has no text. Typing has not changed the stored
    // text, which is still empty, so the exception for older texts does not apply. The directive's
    // effect has the form validate again.
    host.locales.set([Locale.ES_ES]);
    await settle();
    expect(host.control.valid).toBe(false);
    host.required.set(false);
    await settle();
    expect(host.control.valid).toBe(true);
  });

  it('takes what was written before the event had this primary locale, as long as something is left of it', async () => {
    const { host, fields, texts, type } = await create();
    // English is stored without German, which makes this an older text, so neither field is
    // required.
    expect([host.control.valid, fields().map(({ required }) => required)]).toEqual([true, [false, false]]);
    await type(1, 'Quay');
    expect(host.control.valid).toBe(true);
    // A blank counts as no text. French goes together with the last text in a language of the
    // event, so nothing is left and German is required after all.
    await type(1, ' ');
    expect([host.control.valid, texts('.mat-form-field-invalid mat-error')]).toEqual([false, ['Please fill in this field']]);
  });

  it('shows a text that has none of the languages of the event in its own, so that it can be corrected', async () => {
    const { host, fields, type, settle } = await create();
    host.shown.set(EN_US);
    host.control.setValue(TranslatedText.fromJson({ FR_FR: 'Ports' }));
    await settle();
    // `shown` filters out German, but French passes because it is not among the event's languages.
    // Index 1 is thus the French field.
    expect(fields().map(({ value }) => value)).toEqual(['', 'Ports']);
    await type(0, 'Quay');
    await type(1, '');
    expect(host.control.value?.toJson()).toEqual({ EN_US: 'Quay' });
  });

  it('forgets the languages that do not show once those that do are emptied', async () => {
    const { host, type } = await create();
    await type(1, '');
    expect(host.control.value?.toJson()).toEqual({});
    await type(1, 'Quay'); // the text was only cleared to write another one
    // French returns because each edit starts from the stored text, which typing leaves alone.
    expect(host.control.value?.toJson()).toEqual({ EN_US: 'Quay', FR_FR: 'Ports' });
  });

  it('says an error at the texts that it names', async () => {
    const { host, fields, texts, type } = await create();
    host.error.set('No address');
    // An error names texts by having an array as its value. Adding the validator does not run it;
    // the typing below does.
    host.control.addValidators(({ value }) => (value.getText(EN_US) === 'Quay' ? { webAddress: ['Quay'] } : null));
    await type(0, 'Kai');
    await type(1, 'Quay');
    const invalid = fields().map((field) => field.closest('mat-form-field')!.classList.contains('mat-form-field-invalid'));
    expect([invalid, texts('mat-error')]).toEqual([[false, true], ['No address']]);
  });

  it("shows the form's own errors below the last field", async () => {
    const { host, texts, settle } = await create();
    host.required.set(false);
    host.error.set('This title is taken');
    // The value of this error is an object and not an array, so it names no text and belongs to
    // the last field.
    host.control.addValidators(Validators.pattern('x'));
    host.control.updateValueAndValidity();
    await settle();
    expect(texts('mat-error')).toEqual([]);
    host.control.markAsTouched();
    await settle();
    // Equal results for both selectors mean that there is one message only, and that the last
    // field has it.
    expect([texts('mat-form-field mat-error'), texts('mat-form-field:last-of-type mat-error')]).toEqual([
      ['This title is taken'],
      ['This title is taken'],
    ]);
  });
});
