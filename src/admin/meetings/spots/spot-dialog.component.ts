import { ChangeDetectionStrategy, Component, inject, Injectable, viewChildren } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { MAT_DIALOG_DATA, MatDialog, MatDialogActions, MatDialogContent, MatDialogRef, MatDialogTitle } from '@angular/material/dialog';
import { SpreadsheetFormat } from '@core/files/org-export.api';
import type { OrgSpotId } from '@core/ids/org-ids';
import { type Outcome, UserAction } from '@core/view-model/user-action';
import { SpotService } from '@repositories/spot/spot.service';
import { CloseDialogButtonComponent } from '@ui-kit/dialogs/close-dialog-button.component';
import { GenericDialogService } from '@ui-kit/dialogs/generic-dialog.service';
import { onDismissal } from '@ui-kit/dialogs/on-dismissal';
import { OrgCsvFileDownloadService } from '@ui-kit/file-transfer/org-csv-file-download.service';
import { LoadErrorComponent } from '@ui-kit/list-states/load-error.component';
import { FormPromptService } from '@ui-kit/segmented-form/form-prompt.service';
import { combineLatest, map, type Observable, of, scan } from 'rxjs';
import { CardFieldDirective } from '../../card/card-field.directive';
import { CardFieldsComponent } from '../../card/card-fields.component';
import { CardForm } from '../../card/card-form';
import { refusedChange } from '../../card/refused-change';
import { SaveCancelButtonsComponent } from '../../card/save-cancel-buttons.component';
import { adminEvent } from '../../frame/admin-event';
import { DownloadButtonComponent } from '../../table/download-button.component';
import { newSpot, spotFields } from './spot-fields';
import { SpotOwnersComponent } from './spot-owners.component';

interface SpotDialog {
  readonly orgId: string;
  /** Absent for a new spot. */
  readonly orgSpotId?: OrgSpotId;
}

@Component({
  selector: 'mv-spot-dialog',
  imports: [
    CardFieldDirective,
    CardFieldsComponent,
    CloseDialogButtonComponent,
    DownloadButtonComponent,
    LoadErrorComponent,
    MatButton,
    MatDialogActions,
    MatDialogContent,
    MatDialogTitle,
    ReactiveFormsModule,
    SaveCancelButtonsComponent,
    SpotOwnersComponent,
  ],
  templateUrl: './spot-dialog.component.html',
  styleUrl: './spot-dialog.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SpotDialogComponent {
  private readonly spots = inject(SpotService);
  private readonly dialogs = inject(GenericDialogService);
  private readonly prompts = inject(FormPromptService);
  private readonly downloads = inject(OrgCsvFileDownloadService);
  private readonly saving = new UserAction();
  private readonly data = inject<SpotDialog>(MAT_DIALOG_DATA);

  protected readonly dialog = inject<MatDialogRef<unknown>>(MatDialogRef);
  protected readonly event = adminEvent();
  protected readonly templates = viewChildren(CardFieldDirective);
  protected readonly orgSpotId = this.data.orgSpotId;
  protected readonly title = this.orgSpotId
    ? $localize`:@@org_admin.spots.edit:Edit meeting spot`
    : $localize`:@@org_admin.spots.new:Add meeting spot`;

  protected readonly form = new CardForm(spotFields, this.orgSpotId ? undefined : newSpot);
  protected readonly view = toSignal(
    combineLatest([this.saving.state, this.loaded(), this.form.edits]).pipe(
      map(([state, loading]) => ({
        ...state,
        loading,
        canSave: loading === 'READY' && this.form.group.valid && (!this.orgSpotId || this.form.isChanged),
      })),
    ),
  );

  constructor() {
    this.load();
    onDismissal(this.dialog, () => this.leave(), { byClickOutside: false });
  }

  /** Also reads a spot anew that was opened before: somebody else may have changed it. */
  protected load(): void {
    if (this.orgSpotId) this.spots.reload([this.orgSpotId]);
  }

  protected save(): void {
    if (!this.view()?.canSave) return;
    const { orgSpotId, form } = this;
    const run = (): Observable<Outcome> =>
      orgSpotId
        ? this.spots.update(orgSpotId, form.changes())
        : this.spots.create({ orgId: this.data.orgId, ...form.all() } as Parameters<SpotService['create']>[0]);
    this.saving.run(run, { done: () => this.dialog.close(), refused: refusedChange });
  }

  protected readonly download = () =>
    this.downloads.downloadOrgSpotCsv(this.data.orgId, { mode: 'PICKED', ids: [this.orgSpotId!.spotId] }, SpreadsheetFormat.CSV);

  protected remove(): void {
    const { orgSpotId } = this;
    if (!orgSpotId) return;
    this.dialogs
      .open<'DELETED'>({
        title: $localize`:@@edit_product_lib.delete.title:This action is irreversible`,
        text: $localize`:@@org_admin.spots.delete:Do you want to delete this meeting spot?`,
        cancelButton: { label: $localize`:@@cancel:Cancel` },
        submitButton: {
          label: $localize`:@@delete:Delete`,
          kind: 'danger',
          action: 'DELETED',
          run: () => this.spots.remove(orgSpotId),
          refused: refusedChange,
        },
      })
      .subscribe((result) => result === 'DELETED' && this.dialog.close());
  }

  protected async leave(): Promise<void> {
    if (this.saving.inProgress) return;
    const choice = this.form.isChanged || this.form.isBroken ? await this.prompts.maybeDisplayUnsavedPrompt(this.form.group) : 'DISCARD';
    if (choice === 'SAVE') this.save();
    else if (choice === 'DISCARD') this.dialog.close();
  }

  /** Once the form is filled, it stays, whatever becomes of the spot. */
  private loaded(): Observable<'LOADING' | 'FAILED' | 'READY'> {
    if (!this.orgSpotId) return of('READY' as const);
    return this.spots.spotSource(this.orgSpotId, true).pipe(
      map((spot) => {
        if (!spot?.isNormal()) return spot ? 'FAILED' : 'LOADING';
        this.form.follow(spot);
        return 'READY';
      }),
      scan((before, now) => (before === 'READY' ? before : now)),
    );
  }
}

/** Opens the form of a meeting spot. It stays open until the backend has taken the changes. */
@Injectable({ providedIn: 'root' })
export class SpotDialogService {
  private readonly dialogs = inject(MatDialog);

  add(orgId: string): void {
    this.open({ orgId });
  }

  edit(orgSpotId: OrgSpotId): void {
    this.open({ orgId: orgSpotId.orgId, orgSpotId });
  }

  private open(data: SpotDialog): void {
    this.dialogs.open(SpotDialogComponent, {
      data,
      width: '760px',
      maxWidth: 'calc(100vw - 32px)',
      maxHeight: '90vh',
      panelClass: 'mv-console',
      autoFocus: 'first-tabbable',
      closeOnNavigation: false,
    });
  }
}
