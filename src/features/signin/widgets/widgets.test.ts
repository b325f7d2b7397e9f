import { ChangeDetectionStrategy, Component, type Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { authApi } from '@core/session/auth.api';
import { provideIcons } from '@ui-kit/icons/icon-registry.service';
import { provideSignin } from '../signin.testing';
import { EmailFieldComponent } from './email-field.component';
import { PasswordFieldComponent } from './password-field.component';
import { SocialLoginComponent } from './social-login.component';

@Component({
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [EmailFieldComponent, PasswordFieldComponent, ReactiveFormsModule],
  template: `
    <form [formGroup]="form">
      <kiv-email-field [control]="form.controls.email" />
      <kiv-password-field [control]="form.controls.password" />
    </form>
  `,
})
class FormComponent {
  protected readonly form = new FormGroup({
    email: new FormControl('', { nonNullable: true, validators: Validators.required }),
    password: new FormControl('', { nonNullable: true, validators: Validators.required }),
  });
}

describe('the widgets of the sign-in', () => {
  async function show(component: Type<unknown>, inputs: object, replies = {}): Promise<HTMLElement> {
    TestBed.configureTestingModule({ providers: [provideSignin(replies), provideIcons()] });
    const fixture = TestBed.createComponent(component);
    Object.entries(inputs).forEach(([name, value]) => fixture.componentRef.setInput(name, value));
    await fixture.whenStable();
    return fixture.nativeElement;
  }

  it.each<[string, Type<unknown>]>([
    ['an address', EmailFieldComponent],
    ['a password', PasswordFieldComponent],
  ])('take %s that the browser fills in without an input event', async (_, field) => {
    const control = new FormControl('', { nonNullable: true });
    const input = (await show(field, { control })).querySelector('input')!;
    input.value = 'filled in';
    input.dispatchEvent(new Event('change'));
    expect(control.value).toBe('filled in');
  });

  it('say what is missing once an empty form is sent, and not before', async () => {
    const form = await show(FormComponent, {});
    form.querySelectorAll('input').forEach((input) => input.dispatchEvent(new Event('blur')));
    const errors = () => [...form.querySelectorAll('mat-error')].map((it) => it.textContent.trim());
    expect(errors()).toEqual([]);
    form.querySelector('form')!.dispatchEvent(new Event('submit'));
    await vi.waitFor(() => expect(errors()).toEqual(['You must enter a value', 'Enter your password']));
  });

  it('offer the address of the invitation while another one is typed', async () => {
    const control = new FormControl('dora@home.test', { nonNullable: true });
    const field = await show(EmailFieldComponent, { control, invited: 'dora@firm.test' });
    expect(field.textContent).toContain('Your invitation is for dora@firm.test.');
    field.querySelector('button')!.click();
    expect(control.value).toBe('dora@firm.test');
    await vi.waitFor(() => expect(field.querySelector('button')).toBeNull());
  });

  it('mark the providers that the account uses', async () => {
    const email = new FormControl('anna@sample.test', { nonNullable: true, validators: Validators.email });
    const info = { isRegistered: true, loginVia: 'GOOGLE', providerLoginVia: ['APPLE'] };
    const element = await show(SocialLoginComponent, { email }, { [authApi.info.url]: info });
    const tiles = [...element.querySelectorAll('button')].map(
      (it) => `${it.getAttribute('aria-label')}${it.hasAttribute('aria-describedby') ? ': used' : ''}`,
    );
    expect(tiles).toEqual([
      'Log in with Apple: used',
      'Log in with Linkedin',
      'Log in with Google: used',
      'Log in with Microsoft',
      'Log in with Facebook',
    ]);
  });
});
