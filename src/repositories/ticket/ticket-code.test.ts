import { isTicketCode } from './ticket-code';

it.each([
  ['T1001', true],
  ['t1001', true],
  ['4711-0815', true],
  ['EXPO', false], // an event's join code
  ['T1', false],
  ['T1001 T1002', false],
  ['https://example.test/T1001', false],
  ['x1'.repeat(21) + 'x', false], // the short form of a link's token
])('whether %s is a ticket code: %s', (text, expected) => expect(isTicketCode(text)).toBe(expected));
