/*
 * Sends made-up clicks through the document and records which parts of a freshly opened overlay
 * they reach. Each case presses the button, the backdrop and the action in turn, with time, place,
 * click count and pointer type as parameters. The listener is installed once and remembers its
 * last press from case to case, so the shared clock `now` moves each case 10 seconds away from the
 * one before.
 */
import { ignoreDoublePresses } from './double-press';

ignoreDoublePresses();

let now = 0;

/** Presses a button that opens a sheet, and then the sheet. Returns what the second press has reached. */
function pressTwice({ pause = 200, distance = 5, detail = 1, isOpen = false, pointerType = 'touch' }): readonly string[] {
  document.body.innerHTML = '<button></button>';
  const reached: string[] = [];
  const open = () => {
    document.body.insertAdjacentHTML('beforeend', '<div class="cdk-overlay-backdrop"></div><i></i>');
    document.querySelector('.cdk-overlay-backdrop')!.addEventListener('click', () => reached.push('backdrop'));
    document.querySelector('i')!.addEventListener('click', () => reached.push('action'));
  };
  const press = (selector: string, time: number, clientX: number, detail: number) => {
    const event = new MouseEvent('click', { bubbles: true, cancelable: true, clientX, clientY: 800, detail });
    // An event sets its own `timeStamp`, and a `MouseEvent` has no `pointerType`, so both are
    // defined on the object itself.
    Object.defineProperties(event, { timeStamp: { value: time }, pointerType: { value: pointerType } });
    document.querySelector(selector)!.dispatchEvent(event);
  };
  // If the overlay is open beforehand, the first press already finds its backdrop, and the later
  // ones see nothing new.
  if (isOpen) open();
  else document.querySelector('button')!.addEventListener('click', open);
  now += 10_000;
  press('button', now, 50, 1);
  press('.cdk-overlay-backdrop', now + pause, 50 + distance, detail);
  // By default this comes 100 ms and 5 pixels after a suppressed press. It is suppressed too, as
  // repeated presses are compared with the backdrops from before the first one. After a pause of
  // 600 ms the second press has renewed that list, so this one passes despite its count of 2. A
  // `detail` of 0 stays 0, as for keys.
  press('i', now + pause + 100, 50, detail && detail + 1); // who is nervous presses once more
  return reached;
}

it.each([
  ['a double press', {}, []],
  ['a slow one, as the user has set it', { pause: 800, detail: 2 }, []],
  ['a press on the backdrop later on', { pause: 600 }, ['backdrop', 'action']],
  ['what a mouse calls two single presses', { pointerType: 'mouse' }, ['backdrop', 'action']],
  ['a press elsewhere', { distance: 100 }, ['backdrop', 'action']],
  ['keys', { detail: 0 }, ['backdrop', 'action']],
  ['a double press on what was open before', { isOpen: true }, ['backdrop', 'action']],
])('of what a press opens, %s reaches the right parts', (_, presses, reached) => {
  expect(pressTwice(presses)).toEqual(reached);
});
