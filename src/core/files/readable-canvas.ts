const color = [18, 121, 205, 255] as const;
/** By how much browsers change a shade that only blur what they give. */
const BLUR = 8;

/** Whether this page can read what it draws. Against tracking, some browsers give noise instead. */
export function canReadCanvas(): boolean {
  const context = Object.assign(document.createElement('canvas'), { width: 1, height: 1 }).getContext('2d');
  if (!context) return false;
  context.fillStyle = `rgb(${color.slice(0, 3).join()})`;
  context.fillRect(0, 0, 1, 1);
  const { data } = context.getImageData(0, 0, 1, 1);
  return color.every((value, i) => Math.abs(value - data[i]!) < BLUR);
}
