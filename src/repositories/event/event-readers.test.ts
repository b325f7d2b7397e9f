/*
 * Checks that the generic type, with or without its prefix, becomes a lecture within an
 * organisation, while a booth stays a booth.
 */
import { EventType } from '../organization/event-type';
import { eventTypeOf } from './event-readers';

it.each([
  [{ eventType: 'EventType.GENERIC', orgId: 'expo' }, EventType.LECTURE],
  [{ eventType: 'GENERIC', orgId: 'expo' }, EventType.LECTURE],
  [{ eventType: 'GENERIC', orgId: '' }, EventType.GENERIC],
  [{ eventType: 'BOOTH', orgId: 'expo' }, EventType.BOOTH],
])('%o is an event of %s', (json, eventType) => {
  expect(eventTypeOf(json)).toBe(eventType);
});
