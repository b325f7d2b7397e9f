/** In milliseconds. What comes later is meant for what shows by then. */
const PAUSE = 500;
/** In pixels. No hand hits the same place twice. */
const REACH = 30;

const backdrops = () => [...document.querySelectorAll('.cdk-overlay-backdrop')];

/**
 * Many people press everything twice. The second press would close what the first has opened, or choose what happens to be there. So of presses that
 * follow each other at one place, none counts once a menu, a sheet or a dialog has opened. To be called once.
 */
export function ignoreDoublePresses(): void {
  let last = { time: -PAUSE, x: 0, y: 0, open: backdrops() };
  const check = (event: MouseEvent) => {
    const { clientX: x, clientY: y, detail, timeStamp: time } = event;
    if (!detail) return; // a key, or code of ours
    // The presses of a mouse are counted at the pace that the user has set. Phones call each of them the first.
    const isQuick = time - last.time < PAUSE && Math.hypot(x - last.x, y - last.y) < REACH;
    const isRepeated = detail > 1 || (isQuick && (event as PointerEvent).pointerType !== 'mouse');
    const open = backdrops();
    const hasOpened = isRepeated && open.some((it) => !last.open.includes(it));
    last = { time, x, y, open: isRepeated ? last.open : open };
    if (!hasOpened) return;
    event.preventDefault();
    event.stopImmediatePropagation();
  };
  addEventListener('click', check, { capture: true });
}
