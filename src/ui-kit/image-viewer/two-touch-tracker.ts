/** Follows the first two fingers, or the mouse. Each method returns whether the touch is one of them. */
export class TwoTouchTracker {
  identifier0 = NaN;
  x0 = 0;
  y0 = 0;
  identifier1 = NaN;
  x1 = 0;
  y1 = 0;
  /** Touches that are down. */
  n: 0 | 1 | 2 = 0;
  /** The most touches that were down since there was none: 2 during and after a pinch. */
  nMax: 0 | 1 | 2 = 0;

  start(identifier: number, x: number, y: number): boolean {
    if (this.n === 2) return false;
    if (this.n === 1) {
      if (identifier === this.identifier0) throw new Error('the touch is already down');
      [this.identifier1, this.x1, this.y1] = [identifier, x, y];
      this.n = this.nMax = 2;
    } else {
      [this.identifier0, this.x0, this.y0] = [identifier, x, y];
      this.n = this.nMax = 1;
    }
    return true;
  }

  move(identifier: number, x: number, y: number): boolean {
    if (identifier === this.identifier0) [this.x0, this.y0] = [x, y];
    else if (identifier === this.identifier1) [this.x1, this.y1] = [x, y];
    else return false;
    return true;
  }

  stop(identifier: number): boolean {
    if (identifier !== this.identifier0 && identifier !== this.identifier1) return false;
    if (identifier === this.identifier0) [this.identifier0, this.x0, this.y0] = [this.identifier1, this.x1, this.y1];
    this.identifier1 = NaN;
    this.n = this.n === 2 ? 1 : 0;
    if (!this.n) this.nMax = 0;
    return true;
  }
}
