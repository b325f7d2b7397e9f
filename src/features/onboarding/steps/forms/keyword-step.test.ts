/*
 * Tests the shared behaviour of keyword questions through two of the components built on it. A
 * helper renders a question with earlier answers and returns functions that press controls by
 * their visible text, type into the search field and submit the form. The cases cover the limits
 * on the number of keywords, the order of the answers and the search.
 */
import type { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { onboardForm, type OnboardFormJson } from '@repositories/organization/onboard-form';
import type { StepEvent } from '../../flow/onboard-step';
import { OnboardStepCheckboxComponent } from './checkbox.component';
import type { KeywordStep } from './keyword-step';
import { OnboardStepMultiselectComponent } from './multiselect.component';

const keywords = ['trams', 'ships', 'C++ (night)'];

/** Shows the question, and acts by the names of its controls. */
async function ask(component: Type<KeywordStep>, form: OnboardFormJson, known: readonly string[] = []) {
  // Goes through the real parser, so the form has the id under which its answers are kept.
  const [asked] = onboardForm([form], 'expo').forms;
  const fixture = TestBed.createComponent(component);
  fixture.componentRef.setInput('view', {
    step: { kind: form.kind, stepId: 'question', form: asked },
    progress: { count: 1, total: 2 },
    answers: { keywords: { [asked!.id]: known, other: ['kites'] }, writein: {} },
  });
  const events: StepEvent[] = [];
  fixture.componentInstance.action.subscribe((event) => events.push(event));
  await fixture.whenStable();
  const page = fixture.nativeElement as HTMLElement;
  // Queried anew on every call, because a press or a search can change what is on the page.
  const controls = () => [...page.querySelectorAll<HTMLButtonElement>('button, [role=option], label')];
  const control = (name: string) => controls().find((it) => it.textContent?.trim() === name);
  return {
    isEnabled: (name: string) => !control(name)?.disabled,
    shown: () => keywords.filter(control),
    press: async (...names: readonly string[]) => {
      for (const name of names) {
        control(name)!.click();
        // The next press depends on the state after this one, such as whether the question is
        // full.
        await fixture.whenStable();
      }
    },
    search: async (text: string) => {
      const field = page.querySelector('input')!;
      field.value = text;
      // Setting the value from code fires no event, so the component would not notice the text.
      field.dispatchEvent(new Event('input'));
      await fixture.whenStable();
    },
    submitted: () => {
      page.querySelector('form')!.requestSubmit();
      // The latest event counts, so a submission that emits nothing leaves the result of an
      // earlier one in place.
      const event = events.at(-1);
      return event?.type === 'SUBMIT' ? event.answers.keywords : undefined;
    },
    id: asked!.id,
  };
}

describe('a question for keywords', () => {
  it.each<[OnboardFormJson['kind'], Type<KeywordStep>]>([
    ['OnboardFormMultiKeyword', OnboardStepMultiselectComponent],
    ['OnboardFormCheckbox', OnboardStepCheckboxComponent],
  ])('takes as many as it asks for: %s', async (kind, component) => {
    const form = { kind, keywords, countMin: 1, countMax: 2 } as OnboardFormJson;
    const { press, submitted, isEnabled, id } = await ask(component, form, ['trams']);
    await press('trams');
    // Taking back the one known keyword leaves 0 of at least 1, so both ways on are closed and
    // submitting emits nothing.
    expect([isEnabled('Skip'), isEnabled('Next'), submitted()]).toEqual([false, false, undefined]);
    await press('ships', 'trams', 'C++ (night)');
    // The third press is ignored, as two are chosen already. The answers to the other question
    // have to survive.
    expect(submitted()).toEqual({ [id]: ['ships', 'trams'], other: ['kites'] });
    await press('trams', 'C++ (night)');
    // Once a place is free, the keyword that was refused can be added, at the end.
    expect(submitted()?.[id]).toEqual(['ships', 'C++ (night)']);
  });

  it('finds keywords by any text, and keeps those that are chosen and not shown', async () => {
    const { search, shown, press, submitted, id } = await ask(
      OnboardStepMultiselectComponent,
      { kind: 'OnboardFormMultiKeyword', keywords },
      ['trams'],
    );
    // Part of a keyword in another case, with characters that are special in a regular expression:
    // the text has to be taken literally.
    await search('c++ (N');
    expect(shown()).toEqual(['C++ (night)']);
    await press('C++ (night)');
    expect(submitted()?.[id]).toEqual(['trams', 'C++ (night)']);
  });
});
