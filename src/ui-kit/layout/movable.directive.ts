import {
  afterNextRender,
  afterRenderEffect,
  booleanAttribute,
  computed,
  DestroyRef,
  Directive,
  ElementRef,
  inject,
  input,
  linkedSignal,
  signal,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { fromEvent, merge, Subject, takeUntil } from 'rxjs';
import { contentSize } from './content-size';

/** How far a window is from the right and the lower edge of the screen, in pixels. A window that grows then stays on the screen. */
export interface WindowPlace {
  readonly right: number;
  readonly bottom: number;
}

/** A list with an end that has to stay in sight. */
interface MessageList {
  readonly element: Element;
  readonly newestAt: 'TOP' | 'BOTTOM';
}

interface Size {
  readonly width: number;
  readonly height: number;
}

type Box = Pick<DOMRect, 'left' | 'top' | 'right' | 'bottom'>;

/** Between a window that gives way and the edge of the screen, in pixels. */
const GAP = 4;
/** The edge of a dialog, in pixels, where it has nothing to see or press. */
const MARGIN = 20;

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
    '[style.left]': "shown() && 'auto'",
    '[style.right.px]': 'shown()?.right',
    '[style.bottom.px]': 'shown()?.bottom',
  },
})
export class MovableDirective {
  /** Whether it can be moved now. Otherwise its styles place it, also after it was moved. */
  readonly mvMovable = input.required<boolean>();
  /** What the window is about. For anything else it starts at its usual place again. */
  readonly movedFor = input<string>();
  /** The usual place is at the lower edge: a window that is moved there is put back into it. */
  readonly isDockedBelow = input(false, { transform: booleanAttribute });
  /** What the window gives way to for as long as it is there, if there is room beside it, and unless the user moves the window. */
  readonly movedBeside = input<Element | null>();
  /** What it covers if there is no room beside that element. */
  readonly movedOver = input<MessageList>();

  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly place = linkedSignal<string | undefined, WindowPlace | undefined>({
    source: this.movedFor,
    computation: () => undefined,
  });
  /** Where the user has moved it to. */
  readonly moved = computed(() => (this.mvMovable() ? this.place() : undefined));
  private readonly placeBeside = signal<WindowPlace | undefined>(undefined);
  private readonly moves = new Subject<void>();
  protected readonly shown = computed(() => (this.mvMovable() && this.placeBeside()) || this.moved());

  constructor() {
    const destroyRef = inject(DestroyRef);
    afterNextRender(() =>
      merge(fromEvent(window, 'resize'), contentSize(this.element))
        .pipe(takeUntilDestroyed(destroyRef))
        .subscribe(() => this.mvMovable() && this.place.update((it) => it && this.withinScreen(it))),
    );
    afterRenderEffect((onCleanup) => {
      const other = this.movedBeside();
      const list = this.movedOver();
      if (!other || !this.mvMovable()) return;
      const changes = merge(fromEvent(window, 'resize'), contentSize(other, this.element)).pipe(takeUntil(this.moves));
      const following = changes.subscribe(() => {
        if (!this.element.offsetWidth) return; // hidden, with its page
        const screen = { width: innerWidth, height: innerHeight };
        const box = this.element.getBoundingClientRect();
        const place =
          freePlace(box, other.getBoundingClientRect(), screen) ??
          (list && placeOver(box, list.element.getBoundingClientRect(), list.newestAt, screen));
        if (place) this.placeBeside.set(place);
      });
      onCleanup(() => {
        following.unsubscribe();
        this.placeBeside.set(undefined);
      });
    });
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

  /** Also when the last step is not drawn yet. */
  private currentPlace(): WindowPlace {
    const shown = this.shown();
    if (shown) return shown;
    const { right, bottom } = this.element.getBoundingClientRect();
    return { right: innerWidth - right, bottom: innerHeight - bottom };
  }

  private putAt(place: WindowPlace): void {
    this.moves.next();
    this.placeBeside.set(undefined);
    this.place.set(this.withinScreen(place));
  }

  private withinScreen(place: WindowPlace): WindowPlace | undefined {
    const { offsetWidth: width, offsetHeight: height } = this.element;
    const within = placeWithin(place, { width, height }, { width: innerWidth, height: innerHeight });
    return this.isDockedBelow() && within.bottom < STEP ? undefined : within;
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

/**
 * The nearest place where a window covers nothing of a dialog but its margin: its own, or one beside the dialog or at an edge. Undefined if
 * there is no room.
 */
export function freePlace(window: Box, dialog: Box, screen: Size): WindowPlace | undefined {
  const width = window.right - window.left;
  const height = window.bottom - window.top;
  const own = { right: screen.width - window.right, bottom: screen.height - window.bottom };
  const above = Math.min(screen.height - dialog.top + GAP, screen.height - height - GAP);
  const before = Math.min(screen.width - dialog.left + GAP, screen.width - width - GAP);
  const places = [own, { ...own, bottom: GAP }, { ...own, right: GAP }, { ...own, bottom: above }, { ...own, right: before }];
  return places.find(({ right, bottom }) => {
    const [x, y] = [screen.width - right, screen.height - bottom];
    const isBeside = x <= dialog.left + MARGIN || x - width >= dialog.right - MARGIN;
    return isBeside || y <= dialog.top + MARGIN || y - height >= dialog.bottom - MARGIN;
  });
}

/** The end of a list where a window covers the oldest entries. */
export function placeOver(window: Box, list: Box, newestAt: MessageList['newestAt'], screen: Size): WindowPlace {
  const size = { width: window.right - window.left, height: window.bottom - window.top };
  const bottom = newestAt === 'TOP' ? list.bottom - GAP : list.top + GAP + size.height;
  return placeWithin({ right: screen.width - window.right, bottom: screen.height - bottom }, size, screen);
}
