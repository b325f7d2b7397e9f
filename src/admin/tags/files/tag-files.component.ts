/*
 * Lets organisers download sets of tags, choose a changed file for a set and send the chosen files
 * in one go. The input decides which source TagSetsService gives, and its groups become a signal
 * for the template. Chosen files wait in a map by set id; that map decides what is pending and
 * what save sends. Saving runs through one UserAction, whose state the template shows and which is
 * also offered to DialogService, so that a dialog can start the same saving. Choosing another file
 * resets the saved mark and the last error.
 */
import { ChangeDetectionStrategy, Component, computed, DestroyRef, ElementRef, inject, input, signal, viewChildren } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { FormsModule, NgModel } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { SaveFileService } from '@core/files/save-file.service';
import { fileWithTexts } from '@core/files/sheet-text';
import { UserAction } from '@core/view-model/user-action';
import { TempFileType } from '@repositories/file/temp-file.api';
import type { TempFile } from '@repositories/media/files';
import { DialogService } from '@ui-kit/dialogs/dialog.service';
import { spreadsheets } from '@ui-kit/file-transfer/csv-uploads';
import { FileFormControlComponent, type UploadedFile, type UploadOptions } from '@ui-kit/file-upload/form-control.component';
import { LoadErrorComponent } from '@ui-kit/list-states/load-error.component';
import { TagComponent } from '@ui-kit/tags/tag.component';
import { lastValueFrom, switchMap } from 'rxjs';
import { CardFrameComponent } from '../../card/card-frame.component';
import { refusedChange } from '../../card/refused-change';
import { SaveCancelButtonsComponent } from '../../card/save-cancel-buttons.component';
import { adminEvent } from '../../frame/admin-event';
import { adminOrgId } from '../../frame/admin-org-id';
import type { EventSource } from '../../frame/console-page';
import { type TagSet, TagSetsService } from './tag-sets.service';

/** The sets of tags that are kept in files: each is downloaded, changed and uploaded again. The uploads are applied together. */
@Component({
  selector: 'kiv-org-admin-config-lib-mark-config-view',
  imports: [
    CardFrameComponent,
    FileFormControlComponent,
    FormsModule,
    LoadErrorComponent,
    MatButton,
    MatIcon,
    SaveCancelButtonsComponent,
    TagComponent,
  ],
  templateUrl: './tag-files.component.html',
  styleUrl: './tag-files.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TagFilesComponent {
  readonly of = input.required<'EXHIBITORS' | 'PRODUCTS'>();

  private readonly tagSets = inject(TagSetsService);
  private readonly saveFile = inject(SaveFileService);
  private readonly saving = new UserAction();
  private readonly orgId = adminOrgId();
  /**
   * One shared object, so that fileOf returns the same reference for a set without a file however
   * often it is called. A new object at every call would count as a changed value wherever it is
   * bound.
   */
  private readonly noFile: UploadedFile = {};
  /**
   * The keys are the id objects of the sets and are compared by reference. A choice therefore
   * survives when the groups are emitted anew with new TagSet objects, as long as the ids stay the
   * same objects.
   */
  private readonly files = signal<ReadonlyMap<object, UploadedFile>>(new Map());

  protected readonly event = adminEvent();
  protected readonly title = computed(() =>
    this.of() === 'PRODUCTS'
      ? $localize`:@@org_admin.config.marks.header:Product tag taxonomy`
      : $localize`:@@org_admin.tag_files.title:Directory filters`,
  );
  protected readonly source = computed(() =>
    this.of() === 'PRODUCTS' ? this.tagSets.ofProducts(this.orgId) : this.tagSets.ofExhibitors(this.orgId),
  );
  /**
   * When the input changes, switchMap leaves the groups of the former source, so that late values
   * of it cannot replace the new ones. Undefined until the first groups arrive.
   */
  protected readonly groups = toSignal(toObservable(this.source).pipe(switchMap(({ groups }) => groups)));
  protected readonly action = toSignal(this.saving.state, { requireSync: true });
  /**
   * put removes the entry of a set whose file has no id, so any entry in the map stands for a file
   * that can be sent.
   */
  protected readonly isPending = computed(() => this.files().size > 0);
  protected readonly isSaved = signal(false);
  private readonly controls = viewChildren(NgModel);
  protected readonly options: UploadOptions = { tempFileType: TempFileType.GENERIC, constraints: spreadsheets, prepare: fileWithTexts };

  constructor() {
    const offered = inject(DialogService).offerToSave({
      element: inject<ElementRef<Element>>(ElementRef).nativeElement,
      canSave: () => !this.isUploading(),
      // save() starts the action and returns nothing itself, so its end is handed over separately
      // for the dialog to wait for.
      save: () => {
        this.save();
        return this.saving.ended();
      },
    });
    inject(DestroyRef).onDestroy(offered);
  }

  /** Until its end, the file that was chosen before would be sent. */
  protected isUploading(): boolean {
    // A control counts as uploading while its NgModel is invalid. One such control is enough to
    // hold back the saving of the whole card.
    return this.controls().some(({ invalid }) => invalid);
  }

  protected fileOf({ id }: TagSet): UploadedFile {
    return this.files().get(id) ?? this.noFile;
  }

  protected put({ id }: TagSet, file: UploadedFile): void {
    const others = [...this.files()].filter(([it]) => it !== id);
    // A file without an id takes the set out of the map: after choosing one file and clearing it
    // again, the size is 0 and nothing is pending. A new Map is needed because a signal compares
    // by reference and would not notice a change within the old one.
    this.files.set(new Map([...others, ...(file.id ? [[id, file] as const] : [])]));
    this.isSaved.set(false);
    this.saving.clearError();
  }

  protected download({ label, csv }: TagSet, { locales }: Pick<EventSource, 'locales'>): void {
    // The set must have csv; for one without it, such as the first set of each product catalogue,
    // this call would throw. The template has to offer the download accordingly.
    const text = csv!(locales);
    // By the mark at the beginning, Excel knows that it is UTF-8.
    void this.saveFile.save(`${label}.csv`, new Blob(['\ufeff', text], { type: 'text/csv;charset=utf-8' }), 'text/csv');
  }

  protected cancel(): void {
    this.files.set(new Map());
    this.saving.clearError();
  }

  /** One after another, until one is refused. All stay for the next attempt. */
  protected save(): void {
    const sets = (this.groups()?.array ?? []).flatMap((group) => group.sets);
    // Sets that cannot be downloaded go first, and within both halves the order of the groups is
    // kept. With two catalogues, marks A, sub A, marks B, sub B are sent as marks A, marks B, sub
    // A, sub B.
    const ordered = [...sets.filter((it) => !it.csv), ...sets.filter((it) => it.csv)];
    this.saving.run(
      async () => {
        for (const set of ordered) {
          const { fileInfo } = this.fileOf(set);
          // A set without a chosen file yields undefined here and is passed over. For the others,
          // the loop waits until the mutation completes and looks at its last state, so two
          // uploads never run side by side.
          const end = fileInfo && (await lastValueFrom(set.replace(fileInfo as TempFile)));
          // The text returned ends the loop and names the set concerned. If the second of three
          // files is refused, the first has been applied and the third is not sent; the map still
          // holds all three, so the next attempt starts with the first again.
          if (end?.status === 'ERROR') return `${set.label}: ${refusedChange(end)}`;
        }
        return undefined;
      },
      {
        done: () => {
          this.files.set(new Map());
          this.isSaved.set(true);
        },
      },
    );
  }
}
