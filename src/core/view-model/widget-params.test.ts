/*
 * Drives a signal through three values and checks which of them get through an effect and the
 * comparison of parameters to the subscriber.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { WidgetParams } from './widget-params';

it('follows the inputs, and emits only when a parameter differs', () => {
  const params = new WidgetParams<{ readonly orgId: string }>();
  const event = signal({ orgId: 'expo', name: 'Expo' });
  const seen: string[] = [];
  params.changes.subscribe(({ orgId }) => seen.push(orgId));
  TestBed.runInInjectionContext(() => params.bind(() => ({ orgId: event().orgId })));
  // `bind` only registers the effect, which first runs in `tick`, so nothing is set yet.
  expect(() => params.value).toThrow();

  for (const next of [event(), { orgId: 'expo', name: 'Renamed' }, { orgId: 'summit', name: 'Summit' }]) {
    event.set(next);
    TestBed.tick();
  }
  expect(seen).toEqual(['expo', 'summit']);
  expect(params.value).toEqual({ orgId: 'summit' });
});
