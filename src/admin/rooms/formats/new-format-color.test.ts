/*
 * Checks which colour a new format is offered, from the event's own colour to a palette that is
 * used up.
 */
import type { EventSource } from '../../frame/console-page';
import { newFormatColor } from './new-format-color';

const event = (isEnabled: boolean, primaryColor?: string) =>
  ({ colorTheme: { isEnabled, color: { primary: '#123456' } }, primaryColor }) as EventSource;

it('gives the first format the colour of the event, and the others one that no format has', () => {
  expect(newFormatColor(event(true, '#654321'), [])).toBe('#123456');
  // Neither undefined nor a colour name counts as taken, so the event's colour still wins.
  expect(newFormatColor(event(false, '#654321'), [undefined, 'tomato'])).toBe('#654321');
  const colors: string[] = [];
  // Each round passes on the colours chosen so far.
  for (let i = 0; i < 10; i++) colors.push(newFormatColor(event(false), colors));
  expect(colors[0]).toBe('#0b6e75');
  expect(new Set(colors).size).toBe(10);
});
