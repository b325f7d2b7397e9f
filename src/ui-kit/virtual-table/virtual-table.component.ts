import { ChangeDetectionStrategy, Component, Directive, inject, input, output, TemplateRef } from '@angular/core';
import { VirtualTableLine, VirtualTableOverlay, VirtualTableView, VirtualTableVisibility } from './virtual-table';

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

/** Draws an overlay, which fills its rectangle. */
@Directive({ selector: '[kivVirtualTableLibOverlay]' })
export class VirtualTableOverlayDirective<Overlay extends VirtualTableOverlay> {
  /** Tells the type of the overlays. */
  readonly of = input.required<VirtualTableView<VirtualTableLine, VirtualTableLine, Overlay>>({ alias: 'kivVirtualTableLibOverlayOf' });
  readonly template = inject<TemplateRef<{ readonly $implicit: Overlay }>>(TemplateRef);

  static ngTemplateContextGuard<Overlay extends VirtualTableOverlay>(
    _directive: VirtualTableOverlayDirective<Overlay>,
    _context: unknown,
  ): _context is { readonly $implicit: Overlay } {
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
 * The element itself scrolls, so listeners on it can turn a pointer's position into a cell.
 */
@Component({
  selector: 'kiv-virtual-table-lib-container',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VirtualTableComponent<Row extends VirtualTableLine, Column extends VirtualTableLine, Overlay extends VirtualTableOverlay> {
  readonly view = input.required<VirtualTableView<Row, Column, Overlay>>();
  /** What is seen, whenever that changes. */
  readonly visibility = output<VirtualTableVisibility<Row, Column>>();
}
