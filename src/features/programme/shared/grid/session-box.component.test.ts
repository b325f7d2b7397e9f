/*
 * Draws one session box and checks that its place has an id made from `trackBy`, and that its
 * button refers to that id as its description.
 */
import { TestBed } from '@angular/core/testing';
import { makeUpcomingProgramItemView } from '../card/lecture-card-view';
import { programItemOf } from '../card/program-item.testing';
import { SessionBoxComponent } from './session-box.component';

it('A session on the grid can be found by its place as soon as it is drawn, as organisers move it from there', () => {
  const { item, org, now } = programItemOf({});
  const box = TestBed.createComponent(SessionBoxComponent);
  // A height of 0.3 puts the box in its `low` form, so the place has to be there even in a short
  // box.
  box.componentRef.setInput('item', { trackBy: 'a', height: 0.3, card: makeUpcomingProgramItemView(item, { org, referenceDate: now }) });
  // An id that appeared only on a second pass would fail here.
  box.changeDetectorRef.detectChanges(); // only once

  const element: HTMLElement = box.nativeElement;
  const place = element.querySelector('p')!;
  expect([place.id, element.querySelector('button')?.getAttribute('aria-describedby')]).toEqual(['place-a', 'place-a']);
});
