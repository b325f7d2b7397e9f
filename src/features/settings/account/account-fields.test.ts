/*
 * Runs the component with its real view model and form against a fake account service, whose
 * account and answers the tests control. show() builds a form of two fields and returns helpers
 * for typing, answering a save and reading the texts. The helpers wait for the fixture to be
 * stable, since the effect that fills the form runs with change detection.
 */
import { TestBed } from '@angular/core/testing';
import type { Mutation } from '@core/store/mutation';
import { type AccountModel, readAccount } from '@repositories/account/account-model';
import type { AccountJson } from '@repositories/account/account.api';
import { AccountService } from '@repositories/account/account.service';
import { ToastService } from '@ui-kit/toasts/toast.service';
import { BehaviorSubject, Subject } from 'rxjs';
import { AccountFieldsComponent } from './account-fields.component';

describe('the fields of the account', () => {
  const model = (json: AccountJson) => readAccount(json, '');
  // Shared by the tests, so show() resets its calls each time.
  const update = vi.fn();
  let account: BehaviorSubject<AccountModel>;
  let answer: Subject<Mutation>;

  async function show() {
    // A BehaviorSubject, because the component needs a view that emits on subscription.
    account = new BehaviorSubject(model({ jobTitle: 'Planner', companyName: 'Elmsund' }));
    // Each save gets a fresh subject, as end() completes the former one; `answer` is that of the
    // latest save.
    update.mockReset().mockImplementation(() => (answer = new Subject()));
    TestBed.configureTestingModule({
      providers: [
        { provide: AccountService, useValue: { account, update } },
        { provide: ToastService, useValue: { simple: vi.fn() } },
      ],
    });
    const fixture = TestBed.createComponent(AccountFieldsComponent);
    fixture.componentRef.setInput('fields', [
      { name: 'jobTitle', label: 'Job title' },
      { name: 'companyName', label: 'Company' },
    ]);
    await fixture.whenStable();
    const element: HTMLElement = fixture.nativeElement;
    // In the order of the `fields` input: first the job title, then the company.
    const fields = [...element.querySelectorAll('input')] as [HTMLInputElement, HTMLInputElement];
    const save = element.querySelector('button')!;
    const isOff = () => save.getAttribute('aria-disabled') === 'true';
    const type = async (text: string) => {
      // Setting the value fires no event, so the form learns of the text only through the
      // dispatched one.
      fields[0].value = text;
      fields[0].dispatchEvent(new Event('input'));
      await fixture.whenStable();
    };
    const end = async (state: Mutation) => {
      answer.next(state);
      answer.complete();
      await fixture.whenStable();
    };
    const texts = () => fields.map(({ value }) => value);
    return { element, fixture, save, isOff, type, end, texts };
  }

  it('keep what is typed when the account changes elsewhere, and show the rest of the change', async () => {
    const { fixture, type, texts } = await show();
    await type('Mayor');
    // Both values change, but the job title has been typed in, so only the company is replaced.
    account.next(model({ jobTitle: 'Clerk', companyName: 'Varnholm' }));
    await fixture.whenStable();
    expect(texts()).toEqual(['Mayor', 'Varnholm']);
  });

  it('can be saved once something is changed, and again after a refusal', async () => {
    const { element, save, isOff, type, end, texts } = await show();
    expect(isOff()).toBe(true);
    await type('Mayor');
    // The stored text typed again makes the form clean, so there is nothing to save.
    await type('Planner');
    expect([isOff(), !!element.querySelector('.ng-dirty')]).toEqual([true, false]);
    await type(' Mayor ');
    save.click();
    expect(update).toHaveBeenCalledExactlyOnceWith({ jobTitle: 'Mayor' });
    await end({ status: 'ERROR', message: 'Not now' });
    // After a refusal the typed text stays as it was, spaces included, and the button is on for
    // another try.
    expect([element.querySelector('[role=alert]')?.textContent, isOff(), texts()[0]]).toEqual(['Not now', false, ' Mayor ']);

    save.click();
    // The account changes before the save succeeds, and the field ends with the stored 'Mayor' in
    // place of ' Mayor '.
    account.next(model({ jobTitle: 'Mayor', companyName: 'Elmsund' }));
    await end({ status: 'SUCCESS', model: undefined });
    expect([isOff(), texts()[0]]).toEqual([true, 'Mayor']);
  });
});
