/*
 * Tests the section editor through a small host form, by what stands on the page. The host holds
 * the section in a form control, and its variables and faults in a view; `show` replaces both
 * together. The tests then type or choose like a user, and compare the labels on the page or the
 * value of the control.
 */
import { provideHttpClient } from '@angular/common/http';
import { provideHttpClientTesting } from '@angular/common/http/testing';
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { Locale } from '@core/locale/locale.api';
import { type EmailSection, EmailSectionTemplateKind } from '@repositories/email-template/email-section';
import type { EmailPreviewJson } from '@repositories/email-template/email-template.api';
import { provideIcons } from '@ui-kit/icons/icon-registry.service';
import { newEmailSection } from './new-email-section';
import { SectionEditorComponent } from './section-editor.component';
import { sectionView } from './section-view';

const { DEFAULT, LEFT_IMAGE_TWO, TWO_COLUMN } = EmailSectionTemplateKind;
/**
 * Goes into both the section and its view, so that the two agree.
 */
const look = { color: '', isFirst: false };
const make = (kind: EmailSectionTemplateKind) => newEmailSection(kind, { ...look, locale: Locale.EN_US });
/**
 * The selects show `help`, while the MJML gets `name`: a test chooses "Start page" and then looks
 * for `{start_url}`.
 */
const variables: EmailPreviewJson['variables'] = [
  { name: 'photo', contexts: ['IMAGE'], help: 'Picture of the event', sample: '' },
  { name: 'start_url', contexts: ['ACTION_URL', 'TEXT'], help: 'Start page', sample: '' },
];

@Component({
  imports: [ReactiveFormsModule, SectionEditorComponent],
  template: `<mv-email-section-editor [formControl]="control" [view]="view()" (inputFocus)="focused($event)" />`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class FormComponent {
  readonly control = new FormControl<EmailSection>(make(DEFAULT), { nonNullable: true });
  /**
   * Reads the control, so it must be declared after it.
   */
  readonly view = signal(viewOf(this.control.value));
  readonly focused = vi.fn();
}

function viewOf(section: EmailSection, errors: EmailPreviewJson['errors'] = []) {
  // Two languages give each text two inputs, the English one first. The tests rely on this when
  // they pick a field by its index.
  return sectionView(section, { variables, errors }, { ...look, locales: [Locale.EN_US, Locale.DE_DE], isSelected: false });
}

describe('SectionEditorComponent', () => {
  let fixture: ComponentFixture<FormComponent>;
  let form: FormComponent;
  const element = () => fixture.nativeElement as HTMLElement;
  const labels = () => [...element().querySelectorAll('label')].map((it) => it.textContent?.trim());
  const fields = () => [...element().querySelectorAll<HTMLInputElement>('input, textarea')];
  // Sets the section and its view before it waits, so the editor doesn't settle on a view that
  // belongs to another section.
  const show = async (section: EmailSection, errors?: EmailPreviewJson['errors']) => {
    form.control.setValue(section);
    form.view.set(viewOf(section, errors));
    await fixture.whenStable();
  };
  // Angular learns of the new text only through the event. It doesn't wait, so a test can check
  // that the form changes at once.
  const type = (field: HTMLInputElement, text: string) => {
    field.value = text;
    field.dispatchEvent(new Event('input'));
  };
  // Opens the select whose form field contains the label; the first match counts. The wait lets
  // the panel open before an option is looked for.
  const choose = async (label: string, option: string) => {
    const field = [...element().querySelectorAll('mat-form-field')].find((it) => it.textContent?.includes(label))!;
    field.querySelector<HTMLElement>('.mat-mdc-select-trigger')!.click();
    await fixture.whenStable();
    // Searched in the whole document, because Material puts the panel in an overlay outside the
    // fixture.
    [...document.querySelectorAll('mat-option')].find((it) => it.textContent?.trim() === option)!.dispatchEvent(new Event('click'));
    await fixture.whenStable();
  };

  beforeEach(async () => {
    // The testing provider must come after `provideHttpClient`, as it replaces the backend which
    // that one sets up.
    TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting(), provideIcons()] });
    fixture = TestBed.createComponent(FormComponent);
    form = fixture.componentInstance;
    await fixture.whenStable();
  });

  it('changes only the text of the language that is typed in, at once', () => {
    type(fields()[1]!, 'Bis bald');
    expect(form.control.value).toMatchObject({ sectionId: form.view().sectionId, template: { kind: DEFAULT } });
    // The `in` check narrows the type to sections with a title. Without one the expression is
    // false, and the comparison fails.
    expect('title' in form.control.value && form.control.value.title.toJson()).toEqual({ EN_US: 'Title', DE_DE: 'Bis bald' });
  });

  it('asks for the name of a button only while there is one, and keeps it', async () => {
    expect(labels()).toEqual(['Header image', 'Title', 'Text', 'Button action']);
    await choose('Button action', 'Start page');
    expect(labels()).toContain('Button name');
    expect(form.control.value.mjml).toContain('href="{start_url}"');

    // The second last field is the English name of the button, as the name comes last and has two
    // inputs.
    type(fields().at(-2)!, 'See you there');
    await choose('Button action', 'No button');
    expect(labels()).not.toContain('Button name');
    expect(form.control.value.mjml).not.toContain('<mj-button');
    await choose('Button action', 'Start page');
    // The name has outlived the time without a button: leaving out the action must not clear the
    // text.
    expect(fields().at(-2)!.value).toBe('See you there');
  });

  it('offers a second text and a second button only if the section has them', async () => {
    const [columns, pair] = [make(TWO_COLUMN), make(LEFT_IMAGE_TWO)];
    await show(columns);
    expect(labels()).toEqual(['Title', 'Picture left', 'Text left', 'Picture right', 'Text right', 'Button action']);
    // The kind stays the same and only the flag changes, so this shows that the flag decides. With
    // one text left, its label is no longer "Text left" but "Text".
    await show({ ...columns, template: { ...columns.template, hasSecondaryBody: false } });
    expect(labels()).toEqual(['Title', 'Picture left', 'Text', 'Picture right', 'Button action']);
    await show(pair);
    expect(labels()).toEqual(['Picture left', 'Title', 'Text', 'Button action', 'Secondary button action']);
    await show({ ...pair, template: { ...pair.template, hasSecondaryButton: false } });
    expect(labels()).toEqual(['Picture left', 'Title', 'Text', 'Button action']);
  });

  it('shows the faults of the preview, and a variable that the e-mail no longer has', async () => {
    // No variable has this name, so the select has nothing to show for it unless the chosen key is
    // added to the options.
    const section = { ...make(DEFAULT), imageVar: 'old_photo' };
    const title = [
      { errorType: 'UNKNOWN_VARIABLE', variable: 'wrong', locale: 'DE_DE' },
      { errorType: 'UNBALANCED_BRACE', variable: '' },
    ] as const;
    const generic = {
      mjml: [{ message: 'Line 1 is wrong' }],
      interpolation: [{ errorType: 'UNKNOWN_VARIABLE', variable: 'old_photo' }],
    } as const;
    // The faults carry the id of the section that they belong to.
    await show(section, [{ sectionId: section.sectionId, title, ...generic }]);
    const faults = [...element().querySelectorAll('mv-preview-errors p')].map((it) => it.textContent);
    // A fault with a locale begins with its language; the others have no prefix. Those of the
    // title come first, then those of the MJML and of the variables.
    expect(faults).toEqual([
      'DE Unknown variable name: wrong',
      "Unbalanced brace '{'",
      'Line 1 is wrong',
      'Unknown variable name: old_photo',
    ]);
    expect(element().querySelector('mat-select')?.textContent).toContain('old_photo');
  });

  it('edits MJML, which may be empty, and says who is working', async () => {
    await show({ sectionType: 'MjmlEmailSection', sectionId: 'raw', mjml: '<mj-section />' });
    const [field] = fields();
    expect(field!.value).toBe('<mj-section />');
    type(field!, '');
    // `toEqual` also fails on an extra property with a value, so a raw section must not pick up
    // fields of a plain-text one.
    expect(form.control.value).toEqual({ sectionType: 'MjmlEmailSection', sectionId: 'raw', mjml: '' });
    expect(form.control.valid).toBe(true);
    // Dispatched on the input itself, it has to bubble to be noticed further up; the host then
    // gets the id of the section.
    field!.dispatchEvent(new Event('focusin', { bubbles: true }));
    expect(form.focused).toHaveBeenCalledWith('raw');
  });
});
