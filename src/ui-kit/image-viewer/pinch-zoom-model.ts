/** Offset in pixels from the middle of the screen, and size as a factor. */
export interface PinchTransform {
  readonly dx: number;
  readonly dy: number;
  readonly scale: number;
}

const smallest = 0.5;
const largest = 5;
const wheelStep = 1.1;
/** In pixels. Between fingers that are closer, the smallest move would multiply the size. */
const leastPinchDistance = 5;

/** Turns the moves of pointers into an offset and a size. */
export class PinchZoomModel implements PinchTransform {
  dx = 0;
  dy = 0;
  scale = 1;
  mode: 'NONE' | 'MOVE' | 'PINCH' = 'NONE';
  private currentX0 = 0;
  private currentY0 = 0;
  private currentX1 = 0;
  private currentY1 = 0;

  copy(): PinchTransform {
    return { dx: this.dx, dy: this.dy, scale: this.scale };
  }

  start(x: number, y: number): void {
    this.mode = 'MOVE';
    this.keep(x, y);
  }

  move(x: number, y: number): void {
    this.expect('MOVE');
    this.shift(x - this.currentX0, y - this.currentY0);
    this.keep(x, y);
  }

  /** Ends any gesture. */
  stop(): void {
    this.mode = 'NONE';
    this.keep(0, 0);
  }

  start2(x0: number, y0: number, x1: number, y1: number): void {
    this.mode = 'PINCH';
    this.keep(x0, y0, x1, y1);
  }

  move2(x0: number, y0: number, x1: number, y1: number): void {
    this.expect('PINCH');
    this.shift((x0 - this.currentX0 + x1 - this.currentX1) / 2, (y0 - this.currentY0 + y1 - this.currentY1) / 2);
    const before = Math.hypot(this.currentX1 - this.currentX0, this.currentY1 - this.currentY0);
    const now = Math.hypot(x1 - x0, y1 - y0);
    if (before > leastPinchDistance && now > leastPinchDistance) this.scale *= now / before;
    this.keep(x0, y0, x1, y1);
  }

  shift(dx: number, dy: number): void {
    this.dx += dx;
    this.dy += dy;
  }

  setScale(scale: number): void {
    this.scale = scale;
  }

  /** One step of the wheel: a positive direction enlarges. */
  zoom(direction: number): void {
    this.scale = direction > 0 ? Math.min(this.scale * wheelStep, largest) : Math.max(this.scale / wheelStep, smallest);
  }

  private keep(x0: number, y0: number, x1 = 0, y1 = 0): void {
    [this.currentX0, this.currentY0, this.currentX1, this.currentY1] = [x0, y0, x1, y1];
  }

  private expect(mode: PinchZoomModel['mode']): void {
    if (this.mode !== mode) throw new Error(`gesture is ${this.mode}, not ${mode}`);
  }
}

export interface Size {
  readonly width: number;
  readonly height: number;
}

/** Where a picture comes to rest after a gesture: its scale is within bounds, and no gap is beside it that it could fill. */
export function restingPlace({ dx, dy, scale }: PinchTransform, picture: Size, screen: Size, smallestScale = smallest): PinchTransform {
  const restingScale = clamp(scale, smallestScale, largest);
  const place = (offset: number, size: number, room: number) => {
    const limit = Math.max(0, (size * restingScale - room) / 2);
    return clamp((offset * restingScale) / scale, -limit, limit);
  };
  return { dx: place(dx, picture.width, screen.width), dy: place(dy, picture.height, screen.height), scale: restingScale };
}

function clamp(value: number, least: number, most: number): number {
  return Math.min(most, Math.max(least, value));
}
