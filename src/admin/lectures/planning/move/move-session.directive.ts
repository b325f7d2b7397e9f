import { afterNextRender, DestroyRef, Directive, ElementRef, inject, Injector, input, output } from '@angular/core';
import { boxOn, placeOn, PressDrag } from '@features/programme/shared/grid/grid-pointer';
import type { GridView, SessionBox } from '@features/programme/shared/grid/grid-layout';

export type MoveEvent =
  /** The session was pressed or chosen by keyboard, and is there in the window. */
  | { readonly type: 'EDIT'; readonly session: SessionBox; readonly box: DOMRect }
  /** Its top is dragged to there, in columns and rows. */
  | { readonly type: 'DRAG'; readonly session: SessionBox; readonly column: number; readonly row: number }
  /** By keyboard: to the next room or time in a direction. */
  | { readonly type: 'STEP'; readonly session: SessionBox; readonly rooms: number; readonly times: number }
  | { readonly type: 'DROP' }
  | { readonly type: 'GIVE_UP' }
  | DayMove;

/** To the same time of another day: by its place among those that are offered, or by keyboard from the one that shows. */
export interface DayMove {
  readonly type: 'DAY_DROP';
  readonly session: SessionBox;
  readonly to: { readonly index: number } | { readonly step: number };
}

/** Near its edges, in pixels, the table scrolls under what is dragged. */
const EDGE = 32;

const steps: Readonly<Record<string, { readonly rooms: number; readonly times: number }>> = {
  ArrowLeft: { rooms: -1, times: 0 },
  ArrowRight: { rooms: 1, times: 0 },
  ArrowUp: { rooms: 0, times: -1 },
  ArrowDown: { rooms: 0, times: 1 },
};
const daySteps: Readonly<Record<string, number>> = { PageUp: -1, PageDown: 1 };

/**
 * Lets organisers open and move the sessions of a grid. They drag a session to a free place or onto a day above; with the focus on it, Shift and
 * an arrow key begin to move it, Enter drops it, and Shift with Page Up or Down takes it to another day.
 */
@Directive({
  selector: '[mvMoveSession]',
  host: { '(click)': 'edit($event)', '(pointerdown)': 'grab($event)', '(keydown)': 'press($event)', '(focusout)': 'leave()' },
})
export class MoveSessionDirective {
  readonly grid = input.required<GridView>({ alias: 'mvMoveSession' });
  readonly moved = output<MoveEvent>();

  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);
  private readonly drag = new PressDrag(this.element);
  private isStepping = false;

  constructor() {
    const end = this.drag.listen();
    inject(DestroyRef).onDestroy(() => {
      this.drag.stop();
      end();
    });
  }

  protected edit({ target }: Event): void {
    const found = this.sessionAt(target);
    if (found) this.moved.emit({ type: 'EDIT', session: found.session, box: found.card.getBoundingClientRect() });
  }

  protected grab(press: PointerEvent): void {
    const found = this.sessionAt(press.target);
    // What began on the day before is moved there.
    if (!found || found.session.isContinued || !press.isPrimary || press.button !== 0) return;
    const { session, card } = found;
    const held = placeOn(this.table, this.grid(), press).row - session.row; // that far below its top
    const end = () => {
      card.style.opacity = '';
      markDay();
    };
    this.drag.follow(press, {
      drag: (event) => {
        card.style.opacity = '0.4';
        markDay(dayAt(event));
        if (!isWithin(this.table.getBoundingClientRect(), event)) return this.moved.emit({ type: 'GIVE_UP' });
        this.reveal(new DOMRect(event.clientX - EDGE, event.clientY - EDGE, 2 * EDGE, 2 * EDGE));
        const { column, row } = placeOn(this.table, this.grid(), event);
        this.moved.emit({ type: 'DRAG', session, column, row: row - held });
      },
      drop: (event, isDragged) => {
        end();
        const day = dayAt(event);
        if (isDragged) this.moved.emit(day ? { type: 'DAY_DROP', session, to: { index: dayButtons().indexOf(day) } } : { type: 'DROP' });
      },
      cancel: () => {
        end();
        this.moved.emit({ type: 'GIVE_UP' });
      },
    });
  }

  protected press(event: KeyboardEvent): void {
    const session = this.sessionAt(event.target)?.session;
    if (!session || session.isContinued) return;
    const { key, shiftKey } = event;
    const step = shiftKey || this.isStepping ? steps[key] : undefined;
    if (step) {
      this.isStepping = true;
      this.moved.emit({ type: 'STEP', session, ...step });
      afterNextRender(() => this.revealPlace(), { injector: this.injector });
    } else if (shiftKey && daySteps[key]) {
      this.isStepping = false;
      this.moved.emit({ type: 'DAY_DROP', session, to: { step: daySteps[key] } });
    } else if (this.isStepping && (key === 'Enter' || key === 'Escape')) {
      this.isStepping = false;
      this.moved.emit({ type: key === 'Enter' ? 'DROP' : 'GIVE_UP' });
    } else return;
    event.preventDefault();
    event.stopPropagation();
  }

  protected leave(): void {
    if (this.isStepping) this.moved.emit({ type: 'GIVE_UP' });
    this.isStepping = false;
  }

  /** The element that scrolls. */
  private get table(): HTMLElement {
    return this.element.firstElementChild as HTMLElement;
  }

  /** Each session has one button, which its place describes. */
  private sessionAt(target: EventTarget | null): { readonly session: SessionBox; readonly card: HTMLElement } | undefined {
    const button = (target as Element).closest('[aria-describedby^=place-]');
    const session = this.grid().overlays.find((it) => `place-${it.trackBy}` === button?.getAttribute('aria-describedby'));
    return session?.itemType === 'LECTURE' ? { session, card: button!.closest('article, [role=article]')! } : undefined;
  }

  private revealPlace(): void {
    const place = this.grid().overlays.find(({ itemType }) => itemType === 'PLACEHOLDER');
    if (place) this.reveal(boxOn(this.table, this.grid(), place));
  }

  private reveal({ left, right, top, bottom }: DOMRect): void {
    const { headerWidth, headerHeight } = this.grid().geometry;
    const view = this.table.getBoundingClientRect();
    this.table.scrollBy(
      beyond(left, right, view.left + headerWidth, view.right),
      beyond(top, bottom, view.top + headerHeight, view.bottom),
    );
  }
}

function beyond(start: number, end: number, first: number, last: number): number {
  return start < first ? start - first : Math.max(0, end - last);
}

function isWithin({ left, right, top, bottom }: DOMRect, { clientX, clientY }: MouseEvent): boolean {
  return clientX >= left && clientX <= right && clientY >= top && clientY <= bottom;
}

/** Those above the table. */
function dayButtons(): readonly HTMLElement[] {
  return [...document.querySelectorAll<HTMLElement>('kiv-lecture-list-lib-program-calendar-days .day')];
}

function dayAt({ clientX, clientY }: MouseEvent): HTMLElement | undefined {
  const element = document.elementFromPoint(clientX, clientY);
  return dayButtons().find((it) => it.contains(element));
}

function markDay(day?: HTMLElement): void {
  for (const button of dayButtons()) button.style.outline = button === day ? '2px solid var(--mv-focus)' : '';
}
