/*
 * Opens real dialogs through `GenericDialogService` and `ConfirmationDialogService`, works them by
 * clicks, keys and form submissions, and checks what they answer, show and tell a screen reader.
 * Lookups go to `document`, as Material renders dialogs in an overlay outside the component that
 * asked for them. Rendering takes a moment, so a short wait comes between opening or pressing
 * something and looking at the outcome. The fakes for device, animations and error handling are
 * shared by all tests and reset before each. Where a test has to decide when a text or an action
 * answers, a subject stands behind it.
 */
import { provideHttpClient } from '@angular/common/http';
import { provideHttpClientTesting } from '@angular/common/http/testing';
import { ChangeDetectionStrategy, Component, ErrorHandler, TemplateRef, viewChild } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { MATERIAL_ANIMATIONS } from '@angular/material/core';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { firstValueFrom, type Observable, Subject } from 'rxjs';
import { provideIcons } from '../icons/icon-registry.service';
import { fakeResizeObserver } from '../layout/content-size.testing';
import { ConfirmationDialogService } from './confirmation-dialog.service';
import { GenericDialogService } from './generic-dialog.service';

const later = { label: 'Later', action: 'later' };
const leave = { label: 'Leave', action: 'leave' };

/**
 * A real timer and not just a resolved promise, so that chains of promises and the rendering they
 * cause have had their turn.
 */
const settled = () => new Promise((resolve) => setTimeout(resolve, 20));
/**
 * Finds the first dialog in the document, which is the older one if two are open.
 */
const dialog = () => document.querySelector<HTMLElement>('mat-dialog-container');

/**
 * Returns a function, so that tables can hold presses that happen later; hence calls such as
 * `press('Leave')()`. The button is looked up at that moment. Its `aria-label` goes before its
 * text, so one without a visible caption is found as well. If there is no such button, nothing
 * happens.
 */
const press = (name: string) => () =>
  [...document.querySelectorAll('button')].find((button) => (button.ariaLabel ?? button.textContent?.trim()) === name)?.click();
/**
 * The Angular CDK recognises Escape by `keyCode`, which is 27, and listens for the keys of its
 * overlays on the body.
 */
const escape = () => document.body.dispatchEvent(new KeyboardEvent('keydown', { keyCode: 27 }));
const clickOutside = () => document.querySelector<HTMLElement>('.cdk-overlay-backdrop')?.click();

describe('GenericDialogService', () => {
  // This object and the next are provided by reference, so a test can change a flag after the
  // injector has been set up.
  const device = { isPhone: false };
  const animations = { animationsDisabled: true };
  const handleError = vi.fn();
  let dialogs: GenericDialogService;

  // Flags are restored here and not by the test that changed them, so that they are right even
  // after one that failed halfway.
  beforeEach(() => {
    device.isPhone = false;
    animations.animationsDisabled = true;
    handleError.mockReset();
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        provideIcons(),
        { provide: MATERIAL_ANIMATIONS, useValue: animations },
        { provide: DeviceDetectService, useValue: device },
        { provide: ErrorHandler, useValue: { handleError } },
      ],
    });
    // Has to come after `configureTestingModule`, as providers can no longer be changed once
    // something has been injected.
    dialogs = TestBed.inject(GenericDialogService);
  });

  // Three kinds of answers: a button gives its `action`, the close button an empty string, and
  // Escape or a click outside undefined.
  it.each([
    { how: 'the submit button', close: press('Leave'), result: 'leave' },
    { how: 'the cancel button', close: press('Later'), result: 'later' },
    { how: 'the close button', close: press('Close'), result: '' },
    { how: 'Escape', close: escape, result: undefined },
    { how: 'a click outside', close: clickOutside, result: undefined },
  ])('closed by $how answers "$result" once', async ({ close, result }) => {
    // An array shows how often something was emitted: [undefined] for Escape differs from [],
    // which would mean no answer at all.
    const results: unknown[] = [];
    // Waits for the completion rather than the first value, so the test also fails if the
    // observable stays open.
    const closed = new Promise<void>((complete) =>
      dialogs
        .open({ closeButton: true, cancelButton: later, submitButton: leave })
        .subscribe({ next: (value) => results.push(value), complete }),
    );
    await settled();
    close();
    await closed;
    expect(results).toEqual([result]);
    expect(dialog()).toBeNull();
  });

  // `show` is a function because this table is built before `beforeEach` has assigned `dialogs`. A
  // submit button alone opens no way out by Escape or a click outside.
  it.each([
    { name: 'open', show: () => dialogs.open({ submitButton: leave }), closes: false },
    { name: 'open with a close button', show: () => dialogs.open({ closeButton: true }), closes: true },
    { name: 'open with clickOutsideToClose', show: () => dialogs.open({ clickOutsideToClose: true }), closes: true },
    { name: 'openTemplate', show: () => dialogs.openTemplate({ submitButton: leave }), closes: false },
    { name: 'openTemplate with a close button', show: () => dialogs.openTemplate({ closeButton: true }), closes: true },
  ])('$name: Escape and a click outside close it: $closes', async ({ show, closes }) => {
    // A dialog for each way of dismissing, as the first way may have closed the one before.
    for (const dismiss of [escape, clickOutside]) {
      show();
      await settled();
      dismiss();
      await settled();
      expect(dialog() === null).toBe(closes);
    }
  });

  // The title names the dialog and the text describes it. Without a title the text becomes the
  // name, and there is no description that would have it read twice.
  it.each([
    { title: 'Leave?', name: 'Leave?', description: 'Your seat is gone.' },
    { title: undefined, name: 'Your seat is gone.', description: undefined },
  ])('has a screen reader say "$name" and "$description"', async ({ title, name, description }) => {
    dialogs.open({ title, text: 'Your seat is gone.' });
    await settled();
    // Follows the id in the attribute to the element it refers to. If the attribute is absent, no
    // element is found and the result is undefined, as the second row expects.
    const textOf = (attribute: string) => document.getElementById(dialog()!.getAttribute(attribute) ?? '')?.textContent?.trim();
    expect([textOf('aria-labelledby'), textOf('aria-describedby')]).toEqual([name, description]);
  });

  it('shows markup without its scripts, and plain text as it is', async () => {
    fakeResizeObserver();
    dialogs.open({ text: { html: 'Line one<br><img src="x" onerror="alert(1)"><b>two</b>' } });
    // Of the image only the `onerror` attribute is gone; the other markup stays. It is polled, so
    // it does not matter how long the rendering takes.
    await expect.poll(() => dialog()?.querySelector('kiv-rendered-markdown > div')?.innerHTML).toBe('Line one<br><img src="x"><b>two</b>');

    dialogs.open({ text: '<b>two</b>' });
    await settled();
    // The dialog with markup is still open, so index 1 is the text of the second. Being a plain
    // string, it shows its tags as characters.
    expect(document.querySelectorAll('.text')[1]?.textContent).toBe('<b>two</b>');
  });

  it('opens before its text is there, and submits nothing until then', async () => {
    const run = vi.fn(() => Promise.resolve());
    const ask = () => {
      // `firstValueFrom` makes a promise of the subject: `next` delivers the text, and `error`
      // rejects it.
      const text = new Subject<string>();
      const answer = firstValueFrom(dialogs.open({ text: firstValueFrom(text), cancelButton: later, submitButton: { ...leave, run } }));
      return { text, answer };
    };
    const first = ask();
    await settled();
    press('Leave')();
    // Submits the form without its button, as Enter in a field can. The lock therefore has to hold
    // for the submission itself and not just for the button.
    dialog()!.querySelector('form')!.requestSubmit();
    await settled();
    expect(run).not.toHaveBeenCalled();
    first.text.next('Seats: 12.');
    await settled();
    expect(dialog()!.querySelector('.text')?.textContent).toBe('Seats: 12.');
    press('Leave')();
    expect(await first.answer).toBe('leave');

    // Here the text never comes. After the error the dialog stays locked, so Leave does nothing
    // and Later is the way out. The single call of `run` counted at the end is that of the first
    // dialog.
    const second = ask();
    await settled();
    second.text.error(new Error('broken'));
    await vi.waitFor(() => expect(dialog()!.querySelector('[role=alert]')).not.toBeNull());
    expect(dialog()!.querySelector('[role=alert]')!.textContent).toContain('something went wrong');
    press('Leave')();
    press('Later')();
    expect(await second.answer).toBe('later');
    expect(run).toHaveBeenCalledTimes(1);
  });

  it('hands form and context to the template, and submits a valid form when the user presses Enter in a field', async () => {
    // Only declares the template. Its content is not rendered here but in the dialog, which gets
    // the `TemplateRef`.
    @Component({
      selector: 'kiv-test-host',
      imports: [ReactiveFormsModule],
      template: `<ng-template let-form let-hint="hint"
        ><div [formGroup]="form"><input formControlName="email" [placeholder]="hint" /></div
      ></ng-template>`,
      changeDetection: ChangeDetectionStrategy.OnPush,
    })
    class HostComponent {
      readonly template = viewChild.required(TemplateRef);
    }
    const host = TestBed.createComponent(HostComponent);
    await host.whenStable();

    const email = new FormControl('a@example.test', Validators.email);
    const form = new FormGroup({ email });
    const result = firstValueFrom(
      dialogs.openTemplate({ template: host.componentInstance.template(), form, context: { hint: 'Email' }, submitButton: leave }),
    );
    await settled();
    const input = dialog()!.querySelector('input')!;
    expect(input).toMatchObject({ value: 'a@example.test', placeholder: 'Email' });
    // Not a valid address, so the submission stops at marking the field as touched and the dialog
    // stays open. The next value is valid and gets through.
    email.setValue('a');
    // The template has a `div` with `formGroup` and no form element, so `input.form` is the one of
    // the dialog around it.
    input.form!.requestSubmit();
    expect(email.touched).toBe(true);
    email.setValue('b@example.test');
    input.form!.requestSubmit();
    expect(await result).toBe('leave');
  });

  describe('with an action to run', () => {
    it('stays open until the action has worked, and says why it did not', async () => {
      const answers = [new Subject<string | void>(), new Subject<string | void>()];
      // A subject for each attempt: a mock records a call before it runs its function, so the
      // first call reads index 0 and the second index 1. The return type is written out because
      // the function refers to `run` itself, which TypeScript could not infer.
      const run = vi.fn((): Observable<string | void> => answers[run.mock.calls.length - 1]!);
      const result = vi.fn();
      dialogs.open({ closeButton: true, cancelButton: later, submitButton: { ...leave, run } }).subscribe(result);
      await settled();

      press('Leave')();
      await settled();
      answers[0]!.next(); // a mutation first emits its in-progress state
      await settled();
      // Neither a second submission nor any way out may have an effect while the action runs. The
      // emission without a value above has not ended it.
      for (const attempt of [press('Leave'), press('Later'), press('Close'), escape, clickOutside]) attempt();
      await settled();
      expect(run).toHaveBeenCalledTimes(1);
      expect(dialog()?.querySelector('[type=submit]')?.ariaBusy).toBe('true');

      // A text as the last value before the completion says why the action was refused. The dialog
      // shows it, stays open and can be submitted again.
      answers[0]!.next('The workshop is over.');
      answers[0]!.complete();
      await settled();
      expect(dialog()?.querySelector('[role=alert]')?.textContent).toBe('The workshop is over.');
      expect(dialog()?.querySelector('[type=submit]')?.ariaBusy).toBe('false');

      press('Leave')();
      await settled();
      // The old message goes as soon as the new attempt starts, before its outcome is known.
      expect(dialog()?.querySelector('[role=alert]')).toBeNull();
      expect(result).not.toHaveBeenCalled();
      // Completing without a text counts as success, which closes the dialog with the button's
      // `action`.
      answers[1]!.complete();
      await settled();
      expect(result).toHaveBeenCalledExactlyOnceWith('leave');
    });

    it('does not run it again while the dialog fades out', async () => {
      // Only with animations does the dialog stay in the document for a while after it has been
      // closed. Its state is no longer OPEN then, which is what makes `submit` ignore the second
      // press.
      animations.animationsDisabled = false;
      const run = vi.fn(() => Promise.resolve());
      const result = firstValueFrom(dialogs.open({ submitButton: { ...leave, run } }));
      await settled();
      press('Leave')();
      await settled();
      press('Leave')();
      expect(await result).toBe('leave');
      expect(run).toHaveBeenCalledTimes(1);
    });

    it('reports an action that breaks, and tells the user', async () => {
      const error = new Error('broken');
      dialogs.open({ submitButton: { ...leave, run: () => Promise.reject(error) } });
      await settled();
      press('Leave')();
      await settled();
      expect(dialog()?.querySelector('[role=alert]')?.textContent).toContain('something went wrong');
      // The handler gets the very error that the action threw, and once, while the user reads a
      // general message.
      expect(handleError).toHaveBeenCalledExactlyOnceWith(error);
    });

    it('survives that a navigation closes the dialog meanwhile', async () => {
      const answer = new Subject<void>();
      const result = firstValueFrom(dialogs.open({ submitButton: { ...leave, run: () => answer } }));
      await settled();
      press('Leave')();
      // What the browser sends on Back. Material closes the dialog on it although the action has
      // not answered.
      window.dispatchEvent(new PopStateEvent('popstate'));
      expect(await result).toBeUndefined();
      // The answer arrives when there is no dialog left to close. If that threw, `handleError`
      // would have been called.
      answer.next();
      await settled();
      expect(handleError).not.toHaveBeenCalled();
    });
  });

  describe('ConfirmationDialogService', () => {
    // Gives a text and nothing else, so OK and Cancel are captions of the service's own. The
    // service is fetched on each call, as each test has a new injector.
    const confirm = () => TestBed.inject(ConfirmationDialogService).open({ text: 'Delete the room?' });

    // The promise carries no value: that it resolves is the consent.
    it('resolves on OK, which has the focus', async () => {
      const confirmed = confirm();
      await settled();
      expect(document.activeElement?.textContent?.trim()).toBe('OK');
      press('OK')();
      await expect(confirmed).resolves.toBeUndefined();
    });

    // Whoever calls the service has to handle the rejection, as saying no in one of these ways is
    // not an error but still rejects, with undefined as the reason.
    it.each([press('Cancel'), escape, clickOutside])('rejects when it closes in another way', async (dismiss) => {
      const confirmed = confirm();
      await settled();
      dismiss();
      await expect(confirmed).rejects.toBeUndefined();
    });
  });
});
