/*
 * Runs the question for working hours through its real select fields, with a range that crosses
 * midnight. It checks both what the fields show and what is submitted, since the component counts
 * the next day's times past 24 hours but has to hand over plain times of day.
 */
import { TestbedHarnessEnvironment } from '@angular/cdk/testing/testbed';
import { TestBed } from '@angular/core/testing';
import { MatSelectHarness } from '@angular/material/select/testing';
import type { StepEvent } from '../../flow/onboard-step';
import { OnboardStepFreeBusyComponent } from './free-busy.component';

it('lets the hours end on the next day, and marks that', async () => {
  const fixture = TestBed.createComponent(OnboardStepFreeBusyComponent);
  const workingDay = { start: { hour: 22, minute: 0 }, end: { hour: 6, minute: 0 } };
  fixture.componentRef.setInput('view', { step: { form: {} }, progress: { count: 1, total: 2 }, answers: { workingDay } });
  let answer: StepEvent | undefined;
  fixture.componentInstance.action.subscribe((event) => (answer = event));
  const submitted = () => {
    (fixture.nativeElement as HTMLElement).querySelector('form')!.requestSubmit();
    return answer;
  };
  const [from, until] = await TestbedHarnessEnvironment.loader(fixture).getAllHarnesses(MatSelectHarness);
  // The pattern accepts the hour with or without a leading zero.
  expect(await until!.getValueText()).toMatch(/^0?6:00.* \+1$/);
  expect(submitted()).toEqual({ type: 'SUBMIT', answers: { workingDay } });

  // From 5:00 on, an end at 6:00 falls on the same day, so the mark has to go.
  await from!.clickOptions({ text: /^0?5:00/ });
  // The field says so only once it has its new options.
  await vi.waitFor(async () => expect(await until!.getValueText()).toMatch(/^0?6:00(?!.*\+1)/));
  // The same time on the next day is the latest end: a full day, submitted with equal start and
  // end.
  await until!.clickOptions({ text: /^0?5:00.* \+1$/ });
  expect(submitted()).toEqual({ type: 'SUBMIT', answers: { workingDay: { start: { hour: 5, minute: 0 }, end: { hour: 5, minute: 0 } } } });
});
