/*
 * Connects the ticket category service to a table, a form dialog and a deletion dialog for one
 * organisation. The rows come from that service, and adding, editing, removing and reordering go
 * back through it. Adding and editing share the definitions from `categoryFields`; they differ in
 * the values the form starts from and in what saving calls. Both need the event to be there, while
 * removing and reordering work without it.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { numberText } from '@core/locale/number-text';
import { ConfigService } from '@core/config/config.service';
import { NewRecord } from '@core/forms/new-record';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import type { TicketCategoryFields } from '@repositories/ticket-category/ticket-category.api';
import { TicketCategoryService, type TicketCategorySource } from '@repositories/ticket-category/ticket-category.service';
import { DeletionService } from '@ui-kit/dialogs/deletion.service';
import { TagComponent } from '@ui-kit/tags/tag.component';
import { CardFrameComponent } from '../../card/card-frame.component';
import { DeleteButtonComponent } from '../../card/delete-button.component';
import { FormDialogService } from '../../card/form-dialog.component';
import { refusedChange } from '../../card/refused-change';
import { adminEvent } from '../../frame/admin-event';
import { adminOrgId } from '../../frame/admin-org-id';
import { PageLinkDirective } from '../../frame/page-link.directive';
import type { RowOrder } from '../../table/admin-table';
import { AdminTableComponent, TableCellDirective } from '../../table/admin-table.component';
import { TagCardComponent } from '../../tags/tag-card.component';
import { ticketTagsCard } from '../../tags/tag.cards';
import { recordRows } from '../../table/record-rows';
import { categoriesTable, shopStatus } from './categories.table';
import { categoryFields, newDraft } from './category-form';

/** The kinds of tickets that the event sells, in the order of the shop. */
@Component({
  selector: 'kiv-org-admin-ticketing-lib-configuration-view',
  imports: [
    AdminTableComponent,
    CardFrameComponent,
    DeleteButtonComponent,
    MatButton,
    MatIcon,
    PageLinkDirective,
    TableCellDirective,
    TagCardComponent,
    TagComponent,
  ],
  templateUrl: './categories-page.component.html',
  styleUrl: '../../general/cards-page.scss',
  styles: `
    p {
      padding: var(--mv-4) 20px 0;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CategoriesPageComponent {
  private readonly categories = inject(TicketCategoryService);
  private readonly forms = inject(FormDialogService);
  private readonly deletion = inject(DeletionService);
  private readonly orgId = adminOrgId();
  private readonly time = inject(CurrentTimeFacade);
  /**
   * Passed on to `categoryFields`, whose price hints tell organisers to write to this address.
   */
  private readonly pricedBy = inject(ConfigService).supportEmail;

  protected readonly event = adminEvent();
  /**
   * The initial value makes this a plain boolean before the service has emitted anything.
   */
  protected readonly isBusy = toSignal(this.categories.isAnyInProgress(this.orgId), { initialValue: false });
  protected readonly table = categoriesTable;
  protected readonly kindsCard = ticketTagsCard;
  /**
   * Takes the same `categoriesTable` as the field `table`, so that row ids and order come from one
   * definition.
   */
  protected readonly rows = recordRows(
    this.categories,
    this.orgId,
    (ids) => this.categories.ticketCategorySourceArray(ids, true),
    categoriesTable,
  );

  /**
   * Reads the clock at each call instead of keeping a date, so a sale that starts or ends while
   * the page is open gets its new label the next time this is called.
   */
  protected readonly statusOf = (category: TicketCategorySource) => shopStatus(category, this.time.now);

  /**
   * Each emission of `referenceDate` reloads the categories of this organisation only, which
   * brings in new counts of sold tickets. `takeUntilDestroyed()` without an argument needs an
   * injection context, so it has to be called here and not in a later hook.
   */
  constructor() {
    // Others buy tickets meanwhile.
    this.time.referenceDate.pipe(takeUntilDestroyed()).subscribe(() => this.categories.reload(({ orgId }) => orgId === this.orgId));
  }

  /**
   * Sends all moves in one call, as pairs of category id and new order. Two rows that swap places
   * 1 and 2 arrive as two changes and leave as [[a, 2], [b, 1]].
   */
  protected readonly reorder = (changes: readonly RowOrder<TicketCategorySource>[]) =>
    this.categories.permute(
      this.orgId,
      changes.map(({ row, order }) => [row.orgTicketCategoryId, order]),
    );

  protected add(): void {
    const event = this.event();
    // Without the event there are no participant categories to choose from and no end for the sale
    // period, so the press does nothing.
    if (!event) return;
    // Made once per dialog and outside `save`, so that repeated saves go to the same instance.
    // `create` sends a category that does not exist yet, and `change` updates the one that was
    // made, by its id.
    const category = new NewRecord({
      // `categoryFields` is typed to send parts of a category. The cast to the full type relies on
      // the form sending each field when `isNew` is set.
      create: (fields: Partial<TicketCategoryFields>, progressId) =>
        this.categories.create({ orgId: this.orgId, ...(fields as TicketCategoryFields) }, progressId), // a new one is sent whole
      change: (made, changes) => this.categories.update(made.orgTicketCategoryId, changes),
    });
    this.forms.open({
      title: $localize`:@@org_admin.ticket_category.new:New ticket category`,
      fields: categoryFields(event, this.pricedBy),
      from: newDraft(event, this.time.now),
      isNew: true,
      save: (fields) => category.save(fields),
    });
  }

  /**
   * Starts from the stored category, so `save` gets only the differences and can send them
   * straight to `update`.
   */
  protected edit(category: TicketCategorySource): void {
    const event = this.event();
    if (!event) return;
    this.forms.open({
      title: $localize`:@@org_admin.ticket_category.edit:Edit ticket category`,
      fields: categoryFields(event, this.pricedBy),
      from: category,
      isNew: false,
      save: (changes) => this.categories.update(category.orgTicketCategoryId, changes),
    });
  }

  protected remove({ orgTicketCategoryId, name, quantitySource: { sold } }: TicketCategorySource): void {
    const stays = $localize`:@@org_admin.ticket_category.remove.sold:Tickets sold: ${numberText(sold)}:count:. They stay valid.`;
    // With 3 tickets sold, the text also says that 3 are sold and stay valid. With 0, `sold` is
    // falsy and that sentence is left out.
    void this.deletion.ask({
      title: $localize`:@@org_admin.ticket_category.remove.title:Remove “${name}:name:”?`,
      text: `${$localize`:@@org_admin.ticket_category.remove.text:After that, nobody can buy these tickets.`} ${sold ? stays : ''}`,
      // Handed over as a callback: opening the dialog removes nothing by itself.
      run: () => this.categories.remove(orgTicketCategoryId),
      refused: refusedChange,
      answers: [$localize`:@@cancel:Cancel`, $localize`:@@org_admin.ticket_category.remove.submit:Remove`],
    });
  }
}
