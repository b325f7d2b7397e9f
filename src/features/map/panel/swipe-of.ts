type Touched = Pick<PointerEvent, 'clientY' | 'timeStamp'>;

/** In pixels. */
const FAR = 64;
const FLICK = 24;
const FLICK_MS = 300;

/** Whether a finger has swiped up or down: far enough, or less far but quickly. */
export function swipeOf(start: Touched, end: Touched): 'UP' | 'DOWN' | undefined {
  const moved = end.clientY - start.clientY;
  const isQuick = end.timeStamp - start.timeStamp < FLICK_MS;
  if (Math.abs(moved) < (isQuick ? FLICK : FAR)) return undefined;
  return moved < 0 ? 'UP' : 'DOWN';
}
