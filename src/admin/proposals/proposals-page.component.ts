/*
 * Shows the proposals of an event in a table and opens the dialog for the one that is clicked.
 * `list` starts from the service's short entries and puts the whole record in place of each one
 * that is usable, matching the two arrays by index, so rows are there before their ratings are.
 * `table` depends on the event's topic labels, and `rows` on that table. Nothing is changed here:
 * edits happen in the dialog, which works with the service itself.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { StatusArray } from '@core/store/status-array';
import { type AdminProposalModel, AdminProposalService } from '@repositories/proposal/proposal.service';
import { DialogService } from '@ui-kit/dialogs/dialog.service';
import { map, type Observable, switchMap } from 'rxjs';
import { shortFormDialog } from '../card/dialog-form.component';
import { adminEvent } from '../frame/admin-event';
import { adminOrgId } from '../frame/admin-org-id';
import { AdminTableComponent } from '../table/admin-table.component';
import { inMemory } from '../table/table-rows';
import { ProposalDialogComponent } from './proposal-dialog.component';
import { proposalsTable } from './proposals.table';

/** What participants have proposed for the programme, published or not. */
@Component({
  selector: 'mv-proposals-page',
  imports: [AdminTableComponent],
  template: `<mv-admin-table
    emptyText="Proposals are handed in outside the app. They appear here, and you choose which to publish."
    i18n-emptyText="@@org_admin.proposals.empty"
    [table]="table()"
    [rows]="rows()"
    [isBusy]="isBusy()"
    (open)="edit($event)"
  />`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProposalsPageComponent {
  private readonly proposals = inject(AdminProposalService);
  private readonly dialogs = inject(DialogService);
  private readonly orgId = adminOrgId();
  private readonly event = adminEvent();

  protected readonly isBusy = toSignal(this.proposals.isAnyInProgress(this.orgId), { initialValue: false });
  /**
   * Until the event is there, the map is empty and topics appear under their keys. The table is
   * built again when the labels arrive.
   */
  protected readonly table = computed(() => proposalsTable(this.event()?.topicLabels ?? new Map()));
  /**
   * `list` is initialised further down, which works because `computed` runs its function at the
   * first read and not at once. Reading `rows` in a field initialiser above `list` would pass on
   * `undefined`.
   */
  protected readonly rows = computed(() => inMemory(this.list, this.table(), () => this.proposals.retryList(this.orgId)));

  /** The list has no ratings: they come with the whole records. */
  private readonly list: Observable<StatusArray<AdminProposalModel>> = this.proposals.list(this.orgId, true).pipe(
    switchMap(({ array, status }) =>
      this.proposals
        .proposalModelArray(
          array.map(({ orgProposalId }) => orgProposalId),
          true,
        )
        .pipe(
          map(
            (whole) =>
              new StatusArray(
                array.map((it, i) => (whole[i]?.isNormal() ? whole[i] : it) as AdminProposalModel),
                status,
              ),
          ),
        ),
    ),
  );

  /**
   * Hands over the id alone. The row may be a short entry of the list, so the dialog reads the
   * record itself.
   */
  protected edit({ orgProposalId }: AdminProposalModel): void {
    this.dialogs.open(ProposalDialogComponent, { ...shortFormDialog, isModal: 'CLICKS', autoFocus: 'dialog', data: orgProposalId });
  }
}
