/*
 * Runs `nextToSend` on queues written as words: a state, then "held" if an outage or a restart has
 * delayed the message. Each sample becomes a small object, and the result is compared by its
 * index.
 */
import { nextToSend, type SendState } from './next-to-send';

/** The messages stand in the order of writing: the first one is of 0, the next of 10, and so on. */
it.each<[what: string, messages: string, awaited: readonly number[], next: number]>([
  ['the first that waits', 'WAITING, WAITING', [], 0],
  ['none while another one is on its way', 'RUNNING, WAITING', [], -1],
  ['what comes after a refusal', 'REFUSED, LOST, WAITING', [], 2],
  ['what was written while files are uploaded', 'PREPARING, WAITING', [], 1],
  ['it also if only the files were held up', 'PREPARING held, WAITING', [], 1],
  ['it also if only the text was held up', 'PREPARING, WAITING held', [], 1],
  ['no text past files that were held up with it', 'PREPARING held, WAITING held', [], -1],
  ['what stands before them', 'WAITING held, PREPARING held, WAITING held', [], 0],
  ['new texts past them', 'PREPARING held, WAITING held, WAITING', [], 2],
  ['no text past files that the device has yet to hand out', 'WAITING held', [-5], -1],
  ['what stands before those', 'WAITING held, WAITING held', [5], 0],
])('sends %s: %s', (_, samples, awaited, next) => {
  // The awaited times fit between these: files of -5 come before the message of 0 and stop it,
  // while files of 5 stop the held one of 10 but not that of 0.
  const messages = samples.split(', ').map((it, i) => {
    const [state, held] = it.split(' ') as [SendState, string?];
    return { state, wasHeld: !!held, blurb: { firstSentAt: new Date(10 * i) } };
  });
  // Where nothing may be sent, `indexOf(undefined)` gives the -1 of the table.
  expect(messages.indexOf(nextToSend(messages, awaited)!)).toBe(next);
});
