/*
 * Runs the portfolio step with its real editor and a mocked account service. It checks the two
 * ways of saving a typed title: the inner form only saves, while the form of the step saves and
 * then goes on, unless the save fails.
 */
import { provideHttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { By } from '@angular/platform-browser';
import { AccountService } from '@repositories/account/account.service';
import { portfolio } from '@repositories/media/media-gallery';
import type { MediaChangeJson } from '@repositories/media/media-list';
import { PortfolioEditableComponent } from '@ui-kit/media-edit/portfolio-editable.component';
import { provideIcons } from '@ui-kit/icons/icon-registry.service';
import { BehaviorSubject, of } from 'rxjs';
import type { StepView } from '../../flow/onboard-step';
import { OnboardStepPortfolioComponent } from './portfolio.component';

it('saves the title of a document by its own button, or before it goes on to the next step', async () => {
  const documents = portfolio(
    { config: {}, items: [{ portfolioItemType: 'DOCUMENT', preview: { fileId: 'plan', name: 'plan.pdf' } }] },
    '',
  );
  // Succeeds at once by default. The typed parameter lets the test read the sent portfolio from
  // the recorded calls.
  const update = vi.fn((_: { readonly portfolio: readonly MediaChangeJson[] }) => of({ status: 'SUCCESS' }));
  const account = new BehaviorSubject({ portfolio: documents });
  TestBed.configureTestingModule({
    providers: [provideHttpClient(), provideIcons(), { provide: AccountService, useValue: { account, update } }],
  });
  const fixture = TestBed.createComponent(OnboardStepPortfolioComponent);
  const form = { title: 'Documents', text: '' };
  // Holds only the parts of a view that this test needs, hence the cast.
  fixture.componentRef.setInput('view', {
    progress: { count: 1, total: 3 },
    step: { form },
  } as unknown as StepView<'OnboardFormPortfolio'>);
  const goOn = vi.fn();
  fixture.componentInstance.action.subscribe(goOn);
  await fixture.whenStable();
  const editor: HTMLElement = fixture.debugElement.query(By.directive(PortfolioEditableComponent)).nativeElement;

  // Types a title and submits the form that formOf picks. It returns all titles sent so far and
  // how often the step went on, so the results grow from call to call.
  async function submit(title: string, formOf: (editor: HTMLElement) => HTMLFormElement | null) {
    editor.querySelector<HTMLElement>('[aria-expanded]')!.click();
    await fixture.whenStable();
    const field = editor.querySelector('input')!;
    field.value = title;
    // Setting the value from code fires no event, so Angular's form would not notice the new title
    // without this one.
    field.dispatchEvent(new Event('input'));
    // Fires a submit event as a click on a submit button does; form.submit() would skip it.
    formOf(editor)!.requestSubmit();
    await fixture.whenStable();
    return [update.mock.calls.map(([{ portfolio }]) => Object.values(portfolio[0]!.title!)[0]), goOn.mock.calls.length];
  }
  expect(await submit('Plan', (it) => it.querySelector('form'))).toEqual([['Plan'], 0]);
  // Holds for one call only, so the third submit succeeds again.
  update.mockReturnValueOnce(of({ status: 'ERROR' }));
  // Here closest finds the form of the step around the editor. The title is sent, but the error
  // keeps the step from going on.
  expect(await submit('Floor plan', (it) => it.closest('form'))).toEqual([['Plan', 'Floor plan'], 0]);
  expect(await submit('Way in', (it) => it.closest('form'))).toEqual([['Plan', 'Floor plan', 'Way in'], 1]);
});
