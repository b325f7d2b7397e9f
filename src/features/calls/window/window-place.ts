/** How far a window is from the right and the lower edge of the screen, in pixels. A window that grows then stays on the screen. */
export interface WindowPlace {
  readonly right: number;
  readonly bottom: number;
}

interface Size {
  readonly width: number;
  readonly height: number;
}

/** Keeps the whole window on the screen. */
export function placeWithin({ right, bottom }: WindowPlace, window: Size, screen: Size): WindowPlace {
  return {
    right: clamp(right, screen.width - window.width),
    bottom: clamp(bottom, screen.height - window.height),
  };
}

function clamp(distance: number, limit: number): number {
  return Math.max(0, Math.min(distance, limit));
}
