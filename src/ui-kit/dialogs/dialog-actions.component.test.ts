/*
 * Renders a row of two dialog buttons and checks their captions, theme classes and the emitted
 * type, then sets equal actions again and expects equal buttons.
 */
import { TestBed } from '@angular/core/testing';
import { DialogActionsComponent, type DialogActionType } from './dialog-actions.component';

it('shows each action with its own or its default caption and theme, and tells which was pressed', async () => {
  const fixture = TestBed.createComponent(DialogActionsComponent);
  const pressed: DialogActionType[] = [];
  fixture.componentInstance.actionClick.subscribe((type) => pressed.push(type));
  fixture.componentRef.setInput('actions', [{ type: 'yes' }, { type: 'no', theme: 'warn', label: 'Never' }]);
  await fixture.whenStable();

  const buttons = () => [...(fixture.nativeElement as HTMLElement).querySelectorAll('button')];
  const before = buttons();
  expect(before.map((button) => button.textContent?.trim())).toEqual(['Yes', 'Never']);
  // Of the two class names, `filter` leaves those that a button has. So 'yes' got `primary` from
  // the defaults, while the own theme of 'no' replaced its default `secondary`.
  expect(before.map((button) => ['primary', 'warn'].filter((theme) => button.classList.contains(theme)))).toEqual([['primary'], ['warn']]);
  before[1]!.click();
  expect(pressed).toEqual(['no']);

  fixture.componentRef.setInput('actions', [{ type: 'yes' }, { type: 'no', theme: 'warn', label: 'Never' }]);
  await fixture.whenStable();
  expect(buttons()).toEqual(before);
});
