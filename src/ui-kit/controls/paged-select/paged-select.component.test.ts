/*
 * Checks that a name typed but not chosen keeps a form from counting as valid, and that the list
 * of options closes on Tab. One form holds the select twice: directly, and inside a composite
 * control, where the error has to pass through the inner `ngModel` and the composite's own
 * validation to reach the group.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormsModule, ReactiveFormsModule } from '@angular/forms';
import { MatIconTestingModule } from '@angular/material/icon/testing';
import { RecordForm } from '@core/forms/record-form';
import { showErrors } from '../../segmented-form/form-errors';
import { CompositeControl, provideComposite } from '../composite-control';
import { OptionsMultiSelectComponent } from './options-multi-select.component';

/**
 * A single option, whose label matches what the tests type.
 */
const options = [{ id: 'clara', label: 'Clara Vogtland' }];

/**
 * `provideComposite` takes a function because the class does not exist yet when its decorator is
 * evaluated.
 */
@Component({
  selector: 'mv-talk',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [FormsModule, OptionsMultiSelectComponent],
  providers: provideComposite(() => TalkComponent),
  template: `<mv-options-multi-select [options]="options" [ngModel]="value()" (ngModelChange)="replace($event)" />`,
})
class TalkComponent extends CompositeControl<ReadonlySet<string>> {
  readonly options = options;
}

@Component({
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [OptionsMultiSelectComponent, ReactiveFormsModule, TalkComponent],
  template: `
    <mv-options-multi-select [options]="options" [formControl]="form.group.controls.speakers" />
    <mv-talk [formControl]="form.group.controls.talk" />
  `,
})
class FormComponent {
  readonly options = options;
  readonly form = new RecordForm(
    {
      speakers: { read: (): ReadonlySet<string> => new Set(), send: () => ({}) },
      talk: { read: (): ReadonlySet<string> => new Set(), send: () => ({}) },
    },
    {},
  );
}

it.each(['speakers', 'talk'] as const)(
  'does not let a form be saved or closed over a name that is typed and not chosen: %s',
  async (name) => {
    TestBed.configureTestingModule({ imports: [MatIconTestingModule] });
    const fixture = TestBed.createComponent(FormComponent);
    const { group } = fixture.componentInstance.form;
    const element = fixture.nativeElement as HTMLElement;
    document.body.append(element);
    await fixture.whenStable();
    // Each select has one text input, in the order of the template: `speakers` first, `talk`
    // second.
    const field = element.querySelectorAll('input')[name === 'speakers' ? 0 : 1]!;
    // Validity and dirtiness are read from the whole group, the message from the page, where it is
    // undefined while no alert is shown.
    const state = () => [group.valid, group.dirty, element.querySelector('[role=alert]')?.textContent];
    const type = async (text: string) => {
      field.value = text;
      field.dispatchEvent(new Event('input'));
      await fixture.whenStable();
    };

    // The second text shows that typing on hides the message again, and that a further attempt
    // brings it back. That needs the control to be set back to untouched after the first one.
    for (const text of ['Clara', 'Clara V']) {
      await type(text);
      expect(state()).toEqual([false, true, undefined]);
      showErrors(group);
      await fixture.whenStable();
      expect(state()).toEqual([false, true, expect.stringContaining('Choose from the list')]);
    }
    // Text is trimmed before it counts as typed, so a lone space lifts the error.
    await type(' ');
    expect(state()).toEqual([true, false, undefined]);

    await type('clara');
    // Chosen from outside the field, as another button might do. The option is new since the text
    // was typed and its label matches, so the select clears the text itself.
    group.controls[name].setValue(new Set(['clara']));
    // The value reaches the field over several asynchronous steps, hence the polling. The group
    // stays dirty, now because of the chosen name.
    await vi.waitFor(() => expect([field.value, ...state()]).toEqual(['', true, true, undefined]));
  },
);

it('leaves no list open behind somebody who passes the field by the Tab key', async () => {
  TestBed.configureTestingModule({ imports: [MatIconTestingModule] });
  const fixture = TestBed.createComponent(FormComponent);
  const element = fixture.nativeElement as HTMLElement;
  // An element takes the focus only while it is in the document.
  document.body.append(element);
  await fixture.whenStable();
  const field = element.querySelector('input')!;
  const isOpen = async () => {
    await fixture.whenStable();
    return field.getAttribute('aria-expanded');
  };
  field.focus();
  expect(await isOpen()).toBe('true');
  field.blur();
  // A dispatched key does not move the focus, so the blur is made by hand. Angular's key bindings
  // go by `key`, the CDK's key handling by `keyCode`, so the event carries both.
  field.dispatchEvent(new KeyboardEvent('keydown', { key: 'Tab', keyCode: 9 }));
  expect(await isOpen()).toBe('false');

  // Nothing is awaited between focus and key: waiting here would let the list be drawn and only
  // repeat the case above.
  field.focus();
  field.dispatchEvent(new KeyboardEvent('keydown', { key: 'Tab', keyCode: 9 })); // before the list is drawn
  expect(await isOpen()).toBe('false');
});
