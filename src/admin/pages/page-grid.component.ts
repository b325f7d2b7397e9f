import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import type { OrgPageId } from '@core/ids/org-ids';
import { ClockService } from '@core/time/clock.service';
import { DialogService } from '@ui-kit/dialogs/dialog.service';
import { longFormDialog } from '@ui-kit/segmented-form/segmented-form.component';
import { CardFrameComponent } from '../card/card-frame.component';
import { adminEvent } from '../frame/admin-event';
import { adminOrgId } from '../frame/admin-org-id';
import type { RowOrder } from '../table/admin-table';
import { AdminTableComponent, TableCellDirective } from '../table/admin-table.component';
import type { RowEdits } from '../table/row-edits';
import { RowNameComponent } from '../table/row-name.component';
import { inMemory } from '../table/table-rows';
import { PageFormDialogComponent } from './form/page-form-dialog.component';
import type { PageFormParams } from './form/page-form.view-model';
import type { PageGroup, PageSource } from './page-groups';
import { withOrder } from './page-menu';
import { PageMenuService } from './page-menu.service';
import { pagesTable } from './pages.table';

/** The pages that one tab lists, which are dragged into order, or those that none does. */
@Component({
  selector: 'kiv-org-admin-page-lib-org-page-grid',
  imports: [AdminTableComponent, CardFrameComponent, MatButton, MatIcon, RowNameComponent, TableCellDirective],
  templateUrl: './page-grid.component.html',
  styles: `
    p {
      max-width: 62ch;
      margin: 20px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PageGridComponent {
  readonly group = input.required<PageGroup>();
  readonly edits = input.required<RowEdits<OrgPageId>>();
  /** Reads the pages again that could not be read. */
  readonly retry = input.required<() => void>();

  private readonly menus = inject(PageMenuService);
  private readonly dialogs = inject(DialogService);
  private readonly clocks = inject(ClockService);
  private readonly orgId = adminOrgId();
  private readonly event = adminEvent();

  protected readonly locales = computed(() => this.event()?.locales ?? []);
  private readonly pages = computed(() => this.group().pages);
  protected readonly table = computed(() =>
    pagesTable(this.clocks.of(this.event()), this.group().tabId === undefined ? undefined : this.pages().array),
  );
  /** No tab lists them, and yet not only organisers can read them. */
  protected readonly isStillOpen = computed(
    () => this.group().tabId === undefined && this.pages().array.some(({ isPublished }) => isPublished),
  );
  protected readonly rows = inMemory(toObservable(this.pages), pagesTable(this.clocks.here), () => this.retry()());

  protected readonly reorder = (changes: readonly RowOrder<PageSource>[]) => {
    const order = this.pages().array.map(({ orgPageId }) => orgPageId.pageId);
    for (const { row, order: place } of changes) order[place] = row.orgPageId.pageId;
    return this.menus.change(this.orgId, (menu) => withOrder(menu, this.group().tabId!, order));
  };

  protected add(): void {
    this.edits().forget();
    this.open({ orgId: this.orgId, tabId: this.group().tabId });
  }

  protected edit({ orgPageId }: PageSource): void {
    this.open(orgPageId);
  }

  private open(data: PageFormParams): void {
    this.dialogs.open(PageFormDialogComponent, { ...longFormDialog, isModal: true, data });
  }
}
