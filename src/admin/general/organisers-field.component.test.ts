/*
 * Tests when the field for organisers asks before users drop themselves from the list. A simple
 * picker replaces the real one and exposes its change callback as `choose`, so that a test can act
 * as the user. `open` builds the field with stubbed login, dialog and router, and returns the form
 * control, the dialog's spy and the rendered text. The stubbed dialog answers synchronously, so
 * the outcome can be checked right after `choose`.
 */
import { ChangeDetectionStrategy, Component, forwardRef, input } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, NG_VALUE_ACCESSOR } from '@angular/forms';
import { LoginService } from '@core/session/login.service';
import { ValueAccessor } from '@ui-kit/controls/value-accessor';
import { GenericDialogService } from '@ui-kit/dialogs/generic-dialog.service';
import { UIRouter } from '@uirouter/angular';
import { of } from 'rxjs';
import { ContactMultiselectComponent } from '../card/contact-multiselect.component';
import { OrganisersFieldComponent } from './organisers-field.component';

/**
 * Set by the picker when the form writes its first value, so it can be called only after `open`.
 */
let choose: (ids: readonly string[]) => void;

/**
 * Has the selector of the real picker, so the field's own template finds it without a change.
 */
@Component({
  selector: 'form-contact-multiselect', // eslint-disable-line @angular-eslint/component-selector
  template: '',
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: forwardRef(() => Picker), multi: true }],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class Picker extends ValueAccessor<readonly string[]> {
  readonly label = input('');

  writeValue(): void {
    // Looks up `onChange` at the time of the call, because Angular writes the first value before
    // it registers the callback.
    choose = (ids) => this.onChange?.(ids);
  }
}

describe('the people who administer an event or an agency', () => {
  const open = (answer: string | undefined, isAdmin = false, params: object = { orgId: 'expo' }) => {
    // Answers with whatever the case prescribes; undefined stands for a dialog closed without a
    // choice.
    const ask = vi.fn(() => of(answer));
    TestBed.configureTestingModule({
      providers: [
        { provide: LoginService, useValue: { accountId: () => 'olga', isAdmin: () => isAdmin } },
        { provide: GenericDialogService, useValue: { open: ask } },
        { provide: UIRouter, useValue: { globals: { current: {}, params }, transitionService: {} } },
      ],
    });
    // The field imports the real picker itself, so the exchange has to be made in its metadata,
    // and before the component is created.
    TestBed.overrideComponent(OrganisersFieldComponent, { remove: { imports: [ContactMultiselectComponent] }, add: { imports: [Picker] } });
    const fixture = TestBed.createComponent(OrganisersFieldComponent);
    const control = new FormControl<readonly string[]>(['olga', 'agnes'], { nonNullable: true });
    fixture.componentRef.setInput('control', control);
    fixture.componentRef.setInput('label', 'Organisers');
    fixture.detectChanges();
    // Renders before it reads, as the message depends on a signal that has changed since the last
    // rendering.
    return { ask, control, text: () => (fixture.detectChanges(), (fixture.nativeElement as HTMLElement).textContent) };
  };

  it.each([
    ['the user says so', 'REMOVE', false, ['agnes'], 1],
    ['the user thinks again', 'CANCEL', false, ['olga', 'agnes'], 1],
    ['the dialog is dismissed', undefined, false, ['olga', 'agnes'], 1],
    ['the user is a platform administrator, who keeps all rights', undefined, true, ['agnes'], 0],
  ])('loses the user only after a question: %s', (_, answer, isAdmin, expected, questions) => {
    const { ask, control } = open(answer, isAdmin);
    choose(['agnes']);
    // The dialog has answered by now. After any answer but REMOVE the old list is back, and the
    // count of one question shows that putting it back does not ask again.
    expect(control.value).toEqual(expected);
    expect(ask).toHaveBeenCalledTimes(questions);
  });

  it('asks platform administrators too where they have no rights of their own: in an agency', () => {
    // Differs from the administrator's case above by the agency among the parameters, which takes
    // the exemption away.
    const { ask } = open('CANCEL', true, { agencyId: 'townway', orgId: 'none' });
    choose(['agnes']);
    expect(ask).toHaveBeenCalledTimes(1);
  });

  it('removes others without a question, and says that one must stay', () => {
    const { ask, control, text } = open('REMOVE');
    // Olga is the user, so this removes only Agnes and needs no question.
    choose(['olga']);
    expect(text()).not.toContain('at least one');
    choose([]);
    expect(text()).toContain('at least one');
    // Here Olga does leave the list, but a reset makes the control pristine before it emits, so
    // this does not count as the user's doing.
    control.reset(['agnes']);
    expect(text()).not.toContain('at least one');
    expect(ask).not.toHaveBeenCalled();
  });
});
