/*
 * Lists the products of the chosen catalogues in a table that works in memory, and opens the forms
 * to add or edit one. The event gives the catalogues, the remembered choice narrows them, and the
 * result feeds productRows. The stream of rows is kept apart from the table definition, so a
 * change of columns does not read the products again.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { takeUntilDestroyed, toObservable, toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { MatSelectModule } from '@angular/material/select';
import type { OrgCatalogId } from '@core/ids/org-ids';
import { ClockService } from '@core/time/clock.service';
import { FormEditProductLibRouteService } from '@features/products/shared/form/form-edit-product-lib-route.service';
import { ProductService } from '@repositories/product/product.service';
import { FormFieldModule } from '@ui-kit/material/form-field';
import { MenuModule } from '@ui-kit/material/menu';
import { TagComponent } from '@ui-kit/tags/tag.component';
import { BehaviorSubject, combineLatest, map, shareReplay } from 'rxjs';
import { adminEvent } from '../frame/admin-event';
import { adminOrgId } from '../frame/admin-org-id';
import { AdminTableComponent, TableCellDirective } from '../table/admin-table.component';
import { RowEdits } from '../table/row-edits';
import { RowNameComponent } from '../table/row-name.component';
import { inMemory } from '../table/table-rows';
import { ChosenCatalogsService } from './chosen-catalogs.service';
import { NoCatalogComponent } from './no-catalog.component';
import { type Catalog, type ProductRow, productRows } from './product-rows';
import { productsTable } from './products.table';

/** The products of the chosen catalogues. */
@Component({
  selector: 'kiv-org-admin-product-lib-product-grid-view',
  imports: [
    AdminTableComponent,
    FormFieldModule,
    MatButton,
    MatIcon,
    MatSelectModule,
    MenuModule,
    NoCatalogComponent,
    RowNameComponent,
    TableCellDirective,
    TagComponent,
  ],
  templateUrl: './products-page.component.html',
  styleUrl: './products-page.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductsPageComponent {
  private readonly forms = inject(FormEditProductLibRouteService);
  private readonly choice = inject(ChosenCatalogsService);
  private readonly clocks = inject(ClockService);
  private readonly orgId = adminOrgId();

  protected readonly event = adminEvent();
  /**
   * The comparison keeps the old array when an event update leaves ids and names as they were.
   * Without it, any such update would restart the reading of all products.
   */
  protected readonly catalogs = computed(() => this.event()?.products.catalogs ?? [], { equal: isSame });
  private readonly wanted = toSignal(this.choice.of(this.orgId));
  /** All, until the user chooses some. */
  protected readonly chosen = computed(() => {
    const wanted = this.wanted();
    // Filtering keeps the event's order and drops remembered ids that no longer exist. A single
    // catalogue is shown whatever was chosen before, since otherwise an outdated choice could
    // leave the page empty.
    return this.catalogs().filter(({ orgCatalogId }, _, all) => !wanted || all.length === 1 || wanted.includes(orgCatalogId));
  });
  protected readonly chosenIds = computed(() => this.chosen().map((it) => it.orgCatalogId));

  /**
   * Starts with a value, as combineLatest would otherwise wait for a first retry before emitting.
   * Later values repeat the same choice, which makes productRows subscribe again and go on after a
   * failure.
   */
  private readonly attempts = new BehaviorSubject(undefined);
  /**
   * The order matters: shareReplay(1) holds on to its source even without subscribers, so
   * takeUntilDestroyed has to stand before it to end the reading with the page.
   */
  private readonly products = productRows(combineLatest([toObservable(this.chosen), this.attempts]).pipe(map(([chosen]) => chosen))).pipe(
    takeUntilDestroyed(),
    shareReplay(1),
  );
  private readonly isNewMarked = computed(() => this.event()?.products.newCutoff === 'MANUAL');
  private readonly timezone = computed(() => this.event()?.timezone);
  protected readonly table = computed(() => productsTable(this.isNewMarked(), this.clocks.of({ timezone: this.timezone() })));
  /**
   * A new table definition makes new rows over the same shared products. The callback is what
   * triggers another attempt.
   */
  protected readonly rows = computed(() => inMemory(this.products, this.table(), () => this.attempts.next(undefined)));
  protected readonly edits = new RowEdits(inject(ProductService).inProgress(this.orgId));

  protected choose(catalogs: readonly OrgCatalogId[]): void {
    this.choice.choose(this.orgId, catalogs);
  }

  protected add(orgCatalogId: OrgCatalogId): void {
    this.edits.forget();
    void this.forms.showAdminCreateProductForm(orgCatalogId);
  }

  protected edit({ product: { orgProductId } }: ProductRow): void {
    // Does nothing while the product is still being saved, so the form does not open in the middle
    // of a change.
    if (!this.edits.isSaving(orgProductId)) void this.forms.showEditProductForm(orgProductId);
  }
}

function isSame(a: readonly Catalog[], b: readonly Catalog[]): boolean {
  // Compares by position, so a new order counts as a change. The lengths are checked first, which
  // is what makes the assertions on b[i] hold.
  return a.length === b.length && a.every(({ orgCatalogId, name }, i) => orgCatalogId === b[i]!.orgCatalogId && name === b[i]!.name);
}
