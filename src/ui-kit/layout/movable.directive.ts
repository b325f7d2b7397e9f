import { afterNextRender, booleanAttribute, computed, DestroyRef, Directive, ElementRef, inject, input, linkedSignal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { fromEvent, merge, takeUntil } from 'rxjs';
import { contentSize } from './content-size';

/** How far a window is from the right and the lower edge of the screen, in pixels. A window that grows then stays on the screen. */
export interface WindowPlace {
  readonly right: number;
  readonly bottom: number;
}

interface Size {
  readonly width: number;
  readonly height: number;
}

/** How far an arrow key moves the window, in pixels. */
const STEP = 24;
const steps: Readonly<Record<string, WindowPlace>> = {
  ArrowLeft: { right: STEP, bottom: 0 },
  ArrowRight: { right: -STEP, bottom: 0 },
  ArrowUp: { right: 0, bottom: STEP },
  ArrowDown: { right: 0, bottom: -STEP },
};

/** A window over the page that the user can move, by `drag` on its bars and by an `mv-move-handle` in it. */
@Directive({
  selector: '[mvMovable]',
  exportAs: 'mvMovable',
  host: {
    '[style.left]': "moved() && 'auto'",
    '[style.right.px]': 'moved()?.right',
    '[style.bottom.px]': 'moved()?.bottom',
  },
})
export class MovableDirective {
  /** Whether it can be moved now. Otherwise its styles place it, also after it was moved. */
  readonly mvMovable = input.required<boolean>();
  /** What the window is about. For anything else it starts at its usual place again. */
  readonly movedFor = input<string>();
  /** The usual place is at the lower edge: a window that is moved there is put back into it. */
  readonly isDockedBelow = input(false, { transform: booleanAttribute });

  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly place = linkedSignal<string | undefined, WindowPlace | undefined>({
    source: this.movedFor,
    computation: () => undefined,
  });
  /** Where the user has moved it to. */
  readonly moved = computed(() => (this.mvMovable() ? this.place() : undefined));

  constructor() {
    const destroyRef = inject(DestroyRef);
    afterNextRender(() =>
      merge(fromEvent(window, 'resize'), contentSize(this.element))
        .pipe(takeUntilDestroyed(destroyRef))
        .subscribe(() => {
          const place = this.moved();
          if (place) this.putAt(place);
        }),
    );
  }

  /** Follows a finger or the mouse. */
  drag(start: PointerEvent): void {
    const bar = start.currentTarget as HTMLElement;
    if (!this.mvMovable() || start.button || (start.target as Element).closest('button:not(mv-move-handle > *)')) return;
    const from = this.currentPlace();
    bar.setPointerCapture(start.pointerId);
    fromEvent<PointerEvent>(bar, 'pointermove')
      .pipe(takeUntil(fromEvent(bar, 'lostpointercapture')))
      .subscribe(({ clientX, clientY }) =>
        this.putAt({ right: from.right + start.clientX - clientX, bottom: from.bottom + start.clientY - clientY }),
      );
  }

  press(event: KeyboardEvent): void {
    const step = steps[event.key];
    if (!step) return;
    event.preventDefault();
    const { right, bottom } = this.currentPlace();
    this.putAt({ right: right + step.right, bottom: bottom + step.bottom });
  }

  private currentPlace(): WindowPlace {
    const { right, bottom } = this.element.getBoundingClientRect();
    return { right: innerWidth - right, bottom: innerHeight - bottom };
  }

  private putAt(place: WindowPlace): void {
    const { offsetWidth: width, offsetHeight: height } = this.element;
    const within = placeWithin(place, { width, height }, { width: innerWidth, height: innerHeight });
    this.place.set(this.isDockedBelow() && within.bottom < STEP ? undefined : within);
  }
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
