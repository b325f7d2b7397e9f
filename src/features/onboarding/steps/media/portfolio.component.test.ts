import { provideHttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { By } from '@angular/platform-browser';
import { AccountService } from '@repositories/account/account.service';
import { portfolio } from '@repositories/media/media-gallery';
import { PortfolioEditableComponent } from '@ui-kit/media-edit/portfolio-editable.component';
import { provideIcons } from '@ui-kit/icons/icon-registry.service';
import { BehaviorSubject, of } from 'rxjs';
import type { StepView } from '../../flow/onboard-step';
import { OnboardStepPortfolioComponent } from './portfolio.component';

it('saves the title of a document without going on to the next step', async () => {
  const documents = portfolio(
    { config: {}, items: [{ portfolioItemType: 'DOCUMENT', preview: { fileId: 'plan', name: 'plan.pdf' } }] },
    '',
  );
  const update = vi.fn(() => of({ status: 'SUCCESS' }));
  const account = new BehaviorSubject({ portfolio: documents });
  TestBed.configureTestingModule({
    providers: [provideHttpClient(), provideIcons(), { provide: AccountService, useValue: { account, update } }],
  });
  const fixture = TestBed.createComponent(OnboardStepPortfolioComponent);
  const form = { title: 'Documents', text: '' };
  fixture.componentRef.setInput('view', {
    progress: { count: 1, total: 3 },
    step: { form },
  } as unknown as StepView<'OnboardFormPortfolio'>);
  const goOn = vi.fn();
  fixture.componentInstance.action.subscribe(goOn);
  await fixture.whenStable();
  const editor: HTMLElement = fixture.debugElement.query(By.directive(PortfolioEditableComponent)).nativeElement;
  editor.querySelector<HTMLElement>('[aria-expanded]')!.click();
  await fixture.whenStable();
  editor.querySelector('form')!.requestSubmit();
  expect([update.mock.calls.length, goOn.mock.calls.length]).toEqual([1, 0]);
});
