import { NgTemplateOutlet } from '@angular/common';
import {
  afterNextRender,
  afterRenderEffect,
  ChangeDetectionStrategy,
  ChangeDetectorRef,
  Component,
  computed,
  contentChild,
  DestroyRef,
  Directive,
  ElementRef,
  inject,
  input,
  linkedSignal,
  signal,
  TemplateRef,
  untracked,
} from '@angular/core';
import { outputFromObservable, takeUntilDestroyed, toObservable, toSignal } from '@angular/core/rxjs-interop';
import { filter, fromEvent, map, merge, startWith, Subject, switchMap, throttleTime, timer } from 'rxjs';
import { contentSize } from '../layout/content-size';
import {
  anchoredOffsets,
  columnsInView,
  overlaysInView,
  rowsInView,
  stretched,
  tableSize,
  type TableWindow,
  type VirtualTableGeometry,
  type VirtualTableLine,
  type VirtualTableOverlay,
  type VirtualTableScrollPosition,
  type VirtualTableView,
  VirtualTableVisibility,
} from './virtual-table';

/** How many overlays are made in one frame, so that costly ones don't hold up the scrolling. */
const NEW_PER_FRAME = 20;
/** After so many milliseconds without a movement, the scrolling counts as over. */
const PAUSE = 120;

interface AnchorSource {
  readonly view: VirtualTableView;
  readonly geometry: VirtualTableGeometry;
  readonly isReady: boolean;
}

interface AnchoredPlace {
  readonly anchor?: VirtualTableScrollPosition;
  readonly top?: number;
  readonly left?: number;
}

/** Draws the header of a column. */
@Directive({ selector: '[kivVirtualTableLibTopHeader]' })
export class VirtualTableTopHeaderDirective<Column extends VirtualTableLine> {
  /** Tells the type of the columns. */
  readonly of = input.required<VirtualTableView<VirtualTableLine, Column>>({ alias: 'kivVirtualTableLibTopHeaderOf' });
  readonly template = inject<TemplateRef<{ readonly $implicit: Column }>>(TemplateRef);

  static ngTemplateContextGuard<Column extends VirtualTableLine>(
    _directive: VirtualTableTopHeaderDirective<Column>,
    _context: unknown,
  ): _context is { readonly $implicit: Column } {
    return true;
  }
}

/** Draws the header of a row. */
@Directive({ selector: '[kivVirtualTableLibLeftHeader]' })
export class VirtualTableLeftHeaderDirective<Row extends VirtualTableLine> {
  /** Tells the type of the rows. */
  readonly of = input.required<VirtualTableView<Row>>({ alias: 'kivVirtualTableLibLeftHeaderOf' });
  readonly template = inject<TemplateRef<{ readonly $implicit: Row }>>(TemplateRef);

  static ngTemplateContextGuard<Row extends VirtualTableLine>(
    _directive: VirtualTableLeftHeaderDirective<Row>,
    _context: unknown,
  ): _context is { readonly $implicit: Row } {
    return true;
  }
}

interface CellContext<Row, Column> {
  readonly $implicit: Row;
  readonly column: Column;
}

/** Draws a cell. */
@Directive({ selector: '[kivVirtualTableLibCell]' })
export class VirtualTableCellDirective<Row extends VirtualTableLine, Column extends VirtualTableLine> {
  /** Tells the type of the rows and columns. */
  readonly of = input.required<VirtualTableView<Row, Column>>({ alias: 'kivVirtualTableLibCellOf' });
  readonly template = inject<TemplateRef<CellContext<Row, Column>>>(TemplateRef);

  static ngTemplateContextGuard<Row extends VirtualTableLine, Column extends VirtualTableLine>(
    _directive: VirtualTableCellDirective<Row, Column>,
    _context: unknown,
  ): _context is CellContext<Row, Column> {
    return true;
  }
}

interface OverlayContext<Overlay> {
  readonly $implicit: Overlay;
  readonly isPassing: boolean;
}

/** Draws an overlay, which fills its rectangle. While `isPassing`, it can leave out what is costly. */
@Directive({ selector: '[kivVirtualTableLibOverlay]' })
export class VirtualTableOverlayDirective<Overlay extends VirtualTableOverlay> {
  /** Tells the type of the overlays. */
  readonly of = input.required<VirtualTableView<VirtualTableLine, VirtualTableLine, Overlay>>({ alias: 'kivVirtualTableLibOverlayOf' });
  readonly template = inject<TemplateRef<OverlayContext<Overlay>>>(TemplateRef);

  static ngTemplateContextGuard<Overlay extends VirtualTableOverlay>(
    _directive: VirtualTableOverlayDirective<Overlay>,
    _context: unknown,
  ): _context is OverlayContext<Overlay> {
    return true;
  }
}

/**
 * A large table of equal cells, of which only those near the window are in the page. It scrolls both ways while its headers stay in view.
 * It fills its flex parent, which needs a limited height. All templates are optional:
 *
 *     <kiv-virtual-table-lib-container aria-label="…" [view]="view" (visibility)="…">
 *       <b *kivVirtualTableLibTopHeader="let column of view">{{ column.name }}</b>
 *       <b *kivVirtualTableLibLeftHeader="let row of view">{{ row.name }}</b>
 *       <p *kivVirtualTableLibCell="let row of view; let column = column">…</p>
 *       <app-session *kivVirtualTableLibOverlay="let session of view" [session]="session" />
 *     </kiv-virtual-table-lib-container>
 *
 * The element itself scrolls, so listeners on it can turn a pointer's position into a cell. Styles inside it may use `--header-width`,
 * `--header-height`, `--cell-width` and `--cell-height`. It draws a line at each row and column: `--row-line` and `--column-line` are the
 * colours. A screen reader hears a table if there are cells; otherwise let each overlay name its row and column.
 */
@Component({
  selector: 'kiv-virtual-table-lib-container',
  imports: [NgTemplateOutlet],
  templateUrl: './virtual-table.component.html',
  styleUrl: './virtual-table.component.scss',
  host: {
    role: 'group',
    tabindex: '0',
    '[style.--header-width.px]': 'geometry().headerWidth',
    '[style.--header-height.px]': 'geometry().headerHeight',
    '[style.--cell-width.px]': 'geometry().cellWidth',
    '[style.--cell-height.px]': 'geometry().cellHeight',
  },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VirtualTableComponent<Row extends VirtualTableLine, Column extends VirtualTableLine, Overlay extends VirtualTableOverlay> {
  readonly view = input.required<VirtualTableView<Row, Column, Overlay>>();

  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly destroyRef = inject(DestroyRef);
  private readonly changeDetector = inject(ChangeDetectorRef);

  protected readonly topHeader = contentChild<VirtualTableTopHeaderDirective<Column>>(VirtualTableTopHeaderDirective);
  protected readonly leftHeader = contentChild<VirtualTableLeftHeaderDirective<Row>>(VirtualTableLeftHeaderDirective);
  protected readonly cell = contentChild<VirtualTableCellDirective<Row, Column>>(VirtualTableCellDirective);
  protected readonly overlay = contentChild<VirtualTableOverlayDirective<Overlay>>(VirtualTableOverlayDirective);

  /** Without cells there are only headings and overlays, which would be an empty table for a screen reader. */
  protected readonly role = (name: string) => (this.cell() ? name : undefined);

  protected readonly size = signal({ width: 0, height: 0 });
  protected readonly content = computed(() => tableSize(this.view(), this.geometry()));
  protected readonly geometry = computed(() => stretched(this.view(), this.size().width), { equal: isSame });

  /** The last anchor of a view that was applied, and where it led. */
  private readonly anchored = linkedSignal<AnchorSource, AnchoredPlace>({
    source: () => ({ view: this.view(), geometry: this.geometry(), isReady: this.size().height > 0 }),
    computation: ({ view, geometry, isReady }, previous) => {
      const last = previous?.value ?? {};
      const anchor = view.scrollPosition;
      if (!isReady || !anchor || anchor === last.anchor || !view.rows.length || !view.columns.length) return last;
      return { anchor, ...anchoredOffsets(view, geometry) };
    },
  });
  private readonly offset = linkedSignal<AnchoredPlace, { readonly top: number; readonly left: number }>({
    source: this.anchored,
    computation: ({ top, left }, previous) => ({ top: top ?? previous?.value.top ?? 0, left: left ?? previous?.value.left ?? 0 }),
  });
  private readonly window = computed(() => this.windowAt(this.offset()));
  private readonly rowRange = computed(() => rowsInView(this.view(), this.geometry(), this.window()), { equal: isSame });
  private readonly columnRange = computed(() => columnsInView(this.view(), this.geometry(), this.window()), { equal: isSame });

  protected readonly rows = computed(() => this.view().rows.slice(this.rowRange().start, this.rowRange().end));
  protected readonly columns = computed(() => this.view().columns.slice(this.columnRange().start, this.columnRange().end));
  protected readonly focused = signal<string | undefined>(undefined);
  private readonly wanted = computed(() => overlaysInView(this.view().overlays, this.rowRange(), this.columnRange(), this.focused()));
  /** Those in the window itself, and those that the keyboard visits next. */
  private readonly urgent = computed(() => {
    const view = { ...this.view(), extraRows: 0, extraColumns: 0 };
    const [rows, columns] = [rowsInView(view, this.geometry(), this.window()), columnsInView(view, this.geometry(), this.window())];
    return new Set(overlaysInView(this.wanted(), rows, columns, this.focused()));
  });
  private readonly frame = signal(0);
  protected readonly overlays = linkedSignal<readonly Overlay[], readonly Overlay[]>({
    source: () => (this.frame(), [...this.wanted()]),
    computation: (wanted, previous) => {
      const drawn = new Set(previous?.value.map(({ trackBy }) => trackBy));
      const missing = wanted.filter(({ trackBy }) => !drawn.has(trackBy));
      if (!missing.length) return wanted;
      const urgent = untracked(this.urgent);
      const next = [...missing.filter((it) => urgent.has(it)), ...missing.filter((it) => !urgent.has(it))].slice(0, NEW_PER_FRAME);
      return wanted.filter((it) => drawn.has(it.trackBy) || next.includes(it));
    },
  });

  private readonly moves = new Subject<void>();
  private readonly isMoving = toSignal(
    this.moves.pipe(
      switchMap(() =>
        timer(PAUSE).pipe(
          map(() => false),
          startWith(true),
        ),
      ),
    ),
  );
  /** Those who use the keyboard get each overlay whole, as they can go to any of its parts next. */
  protected readonly isPassing = computed(
    () => this.focused() === undefined && (!!this.isMoving() || this.overlays().length < this.wanted().length),
  );

  /** What is seen, whenever that changes. */
  readonly visibility = outputFromObservable(
    toObservable(
      computed(() => {
        const { top, left, height } = this.window();
        const place = this.anchored();
        const anchored = this.windowAt({ top: place.top ?? top, left: place.left ?? left });
        const isAnchored = Math.abs(top - anchored.top) < 2 && Math.abs(left - anchored.left) < 2;
        return height ? new VirtualTableVisibility(this.rows(), this.columns(), this.geometry(), top, left, isAnchored) : undefined;
      }),
    ).pipe(
      filter((visibility) => !!visibility),
      throttleTime(100, undefined, { leading: true, trailing: true }),
    ),
  );

  constructor() {
    afterRenderEffect(() => {
      const { top, left } = this.anchored();
      if (top !== undefined) this.element.scrollTop = top;
      if (left !== undefined) this.element.scrollLeft = left;
    });
    afterRenderEffect((onCleanup) => {
      if (this.overlays().length === this.wanted().length) return;
      const request = requestAnimationFrame(() => this.frame.update((frame) => frame + 1));
      onCleanup(() => cancelAnimationFrame(request));
    });
    afterNextRender(() => {
      this.measure();
      merge(contentSize(this.element), fromEvent(this.element, 'scroll', { passive: true }))
        .pipe(takeUntilDestroyed(this.destroyRef))
        .subscribe(() => this.measure());
    });
  }

  protected follow(overlay: Overlay, event: FocusEvent): void {
    this.focused.set(overlay.trackBy);
    const target = event.target as Element;
    // The browser leaves what is partly in view where it is. A press must not move what is under the pointer.
    if (!target.matches(':focus-visible')) return;
    target.scrollIntoView({ block: 'nearest', inline: 'nearest' });
    this.changeDetector.detectChanges(); // the next press of Tab may come before the next frame
  }

  protected x(column: number): number {
    return this.geometry().headerWidth + column * this.geometry().cellWidth;
  }

  protected y(row: number): number {
    return this.geometry().headerHeight + row * this.geometry().cellHeight;
  }

  private windowAt({ top, left }: Pick<TableWindow, 'top' | 'left'>): TableWindow {
    const { width, height } = this.size();
    const content = this.content();
    const clamp = (value: number, end: number) => Math.max(0, Math.min(value, end));
    return { width, height, top: clamp(top, content.height - height), left: clamp(left, content.width - width) };
  }

  private measure(): void {
    const { clientWidth: width, clientHeight: height, scrollTop: top, scrollLeft: left } = this.element;
    if (!height) return; // a hidden element may have lost its scroll position
    const before = this.offset();
    if (Math.abs(top - before.top) >= 1 || Math.abs(left - before.left) >= 1) this.moves.next();
    this.offset.set({ top, left }); // first, as the size may let an anchor apply
    this.size.set({ width, height });
  }
}

function isSame<T extends object>(a: T, b: T): boolean {
  return Object.entries(a).every(([key, value]) => b[key as keyof T] === value);
}
