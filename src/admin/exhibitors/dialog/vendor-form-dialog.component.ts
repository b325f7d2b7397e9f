import { ChangeDetectionStrategy, Component, computed, effect, inject, signal, untracked } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { MatCheckbox } from '@angular/material/checkbox';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { MatIcon } from '@angular/material/icon';
import { MatOption, MatSelect } from '@angular/material/select';
import { LocaleNameService } from '@core/locale/locale-name.service';
import { LocaleService } from '@core/locale/locale.service';
import { FlagSet } from '@core/values/flag-set';
import { MimeType } from '@core/values/mime-type';
import { ContactFieldsComponent } from '@features/exhibitors/shared/contact-form/contact-fields.component';
import { VendorMultiSelectComponent } from '@features/exhibitors/shared/select/vendor-multi-select.component';
import { ProfileMultiSelectComponent } from '@features/participants/shared/select/profile-multi-select.component';
import { VendorMarkSelectComponent } from '@features/tags/shared/vendor-mark-select.component';
import { TempFileType } from '@repositories/file/temp-file.api';
import type { CustomDataCollection } from '@repositories/organization/custom-field/custom-data';
import type { CustomFileField } from '@repositories/organization/custom-field/custom-field';
import { VendorRole } from '@repositories/organization/vendor-role';
import type { VendorSource } from '@repositories/vendor/vendor.service';
import { OptionsMultiSelectComponent } from '@ui-kit/controls/paged-select/options-multi-select.component';
import { CustomDataCollectionComponent } from '@ui-kit/custom-fields/custom-data-collection.component';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { FileFormControlComponent } from '@ui-kit/file-upload/form-control.component';
import { FormFieldModule } from '@ui-kit/material/form-field';
import { MenuModule } from '@ui-kit/material/menu';
import { SlideToggleModule } from '@ui-kit/material/slide-toggle';
import { MediaControlComponent } from '@ui-kit/media-edit/media-control.component';
import { FormSegmentComponent } from '@ui-kit/segmented-form/form-segment.component';
import { SegmentedFormComponent } from '@ui-kit/segmented-form/segmented-form.component';
import { TagComponent } from '@ui-kit/tags/tag.component';
import { TranslatedTextareaComponent, TranslatedTextInputComponent } from '@ui-kit/translated-text/translated-text-inputs';
import { tap } from 'rxjs';
import { DeletionService, noOrYes } from '@ui-kit/dialogs/deletion.service';
import { DeleteButtonComponent } from '../../card/delete-button.component';
import { ContactMultiselectComponent } from '../../card/contact-multiselect.component';
import { categoryChoices, exhibitorChoices, sponsorChoices } from '../../card/event-choices';
import { FormAbsenceComponent } from '../../card/form-absence.component';
import { VersionSelectComponent } from '../../card/version-select.component';
import type { Version } from '../../card/versioned-form';
import { vendorStatus, vendorStatuses } from '../vendor-status';
import { CustomFilesComponent } from './custom-files.component';
import { EditLinkDialogService } from './edit-link-dialog.service';
import { LectureFormEmailDialogService } from './lecture-form-email-dialog.service';
import { VendorForm } from './vendor-form';
import { type VendorFormParams, VendorFormViewModel } from './vendor-form.view-model';

/** The form in which organisers edit an exhibitor or sponsor. */
@Component({
  selector: 'mv-vendor-form-dialog',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    ContactFieldsComponent,
    ContactMultiselectComponent,
    CustomDataCollectionComponent,
    CustomFilesComponent,
    DeleteButtonComponent,
    FileFormControlComponent,
    FormAbsenceComponent,
    FormFieldModule,
    FormSegmentComponent,
    MatButton,
    MatCheckbox,
    MatIcon,
    MatOption,
    MatSelect,
    MediaControlComponent,
    MenuModule,
    OptionsMultiSelectComponent,
    ProfileMultiSelectComponent,
    ReactiveFormsModule,
    SegmentedFormComponent,
    SlideToggleModule,
    TagComponent,
    TranslatedTextareaComponent,
    TranslatedTextInputComponent,
    VendorMarkSelectComponent,
    VendorMultiSelectComponent,
    VersionSelectComponent,
  ],
  providers: [VendorFormViewModel],
  templateUrl: './vendor-form-dialog.component.html',
  styleUrl: './vendor-form-dialog.component.scss',
})
export class VendorFormDialogComponent {
  private readonly viewModel = inject(VendorFormViewModel);
  private readonly dialog = inject<MatDialogRef<unknown, boolean>>(MatDialogRef);
  private readonly deletion = inject(DeletionService);
  private readonly errors = inject(ErrorNotificationService);
  private readonly userLocale = inject(LocaleService).locale;
  private readonly params = inject<VendorFormParams>(MAT_DIALOG_DATA);
  protected readonly editLinks = inject(EditLinkDialogService);
  protected readonly lectureForms = inject(LectureFormEmailDialogService);

  protected readonly title = this.params.orgVendorId
    ? $localize`:@@org_admin.vendor_form.edit:Exhibitor`
    : $localize`:@@org_admin.vendor_form.new:New exhibitor`;
  protected readonly saveLabel = $localize`:@@save:Save`;
  protected readonly approveLabel = $localize`:@@org_admin.vendor_form.approve:Approve`;
  protected readonly contactParts = ['ADDRESS', 'CONTACT', 'NETWORKS'] as const;
  protected readonly pictures = [
    { name: 'photo', label: $localize`:@@form_edit_vendor_lib.header.logo:Logo` },
    { name: 'backgroundImage', label: $localize`:@@form_edit_vendor_lib.header.cover:Cover picture` },
  ];
  protected readonly pictureOptions = {
    tempFileType: TempFileType.GENERIC,
    constraints: { mimeType: [MimeType.JPG, MimeType.PNG, MimeType.GIF] },
  };
  private readonly localeNames = inject(LocaleNameService);
  protected readonly languages = this.localeNames.availableContent().map((value) => ({ value, label: this.localeNames.translated(value) }));

  protected readonly view = toSignal(this.viewModel.view, { initialValue: { absence: 'LOADING' } as const });
  private readonly event = computed(() => {
    const view = this.view();
    return view.absence ? undefined : view.event;
  });
  private readonly vendor = computed(() => {
    const view = this.view();
    return view.absence ? undefined : view.vendor;
  });
  /** What was entered by the edit link, and no organiser has decided on. */
  protected readonly edit = computed(() => (this.vendor()?.needsApproval ? this.vendor()?.form : undefined));
  protected readonly showsEdit = signal(true);
  protected readonly version = computed((): Version => (this.edit() && this.showsEdit() ? 'submitted' : 'official'));
  protected readonly status = computed(() => {
    const vendor = this.vendor();
    return vendor && vendorStatuses[vendorStatus(vendor)];
  });

  protected readonly form = new VendorForm(this.params.orgId);
  private readonly formValue = toSignal(this.form.group.valueChanges);
  protected readonly value = computed(() => {
    this.formValue();
    return this.form.value;
  });
  protected readonly name = computed(() => this.value().basic.adminName.getTranslation(this.userLocale));
  protected readonly roles = computed(() => {
    const { exhibitor, sponsor } = this.value().participation;
    return FlagSet.fromArray([...(sponsor ? [VendorRole.SPONSOR] : []), ...(exhibitor ? [VendorRole.EXHIBITOR] : [])]);
  });

  protected readonly locales = computed(() => this.event()?.locales ?? []);
  protected readonly choices = computed(() => {
    const event = this.event();
    return {
      exhibitor: event ? exhibitorChoices(event) : [],
      sponsor: event ? sponsorChoices(event) : [],
      categories: event ? categoryChoices(event).map(({ value, label }) => ({ id: value, label })) : [],
    };
  });
  protected readonly subjects = computed(() => {
    const event = this.event();
    return event?.subjects.map((id) => ({ id, label: event.subjectLabels.get(id) ?? id })) ?? [];
  });
  /** The organiser's own fields: those that the exhibitor fills in, and those that only organisers see. */
  protected readonly customFields = computed(() => {
    const fields = this.event()?.customFields;
    const answered = [...(fields?.filtered('vendor') ?? []), ...(fields?.filtered('vendorOrgAdmin') ?? [])];
    return {
      answers: answered.length ? (data: CustomDataCollection) => ({ fields: answered, data: data.withDefaults(answered) }) : undefined,
      files: (fields?.filtered('vendorFile') ?? []) as readonly CustomFileField[],
    };
  });

  /** Publishing takes effect at once, without the rest of the form. */
  protected readonly publish = new FormControl(false, { nonNullable: true });

  constructor() {
    this.viewModel.params.set(this.params);
    effect(() => {
      const view = this.view();
      if (view.absence) return;
      untracked(() => {
        if (!view.vendor) return this.form.start(view.event);
        this.form.show(view.vendor);
        this.publish.setValue(view.vendor.isPublished, { emitEvent: false });
      });
    });
    effect(() => {
      const version = this.version();
      untracked(() => this.form.choose(version));
    });
    this.publish.valueChanges.pipe(takeUntilDestroyed()).subscribe((isPublished) => void this.setPublished(isPublished));
  }

  /** The exhibitor, if anything of it was saved. */
  get saved() {
    return this.viewModel.saved;
  }

  protected readonly save = () => {
    if (!this.vendor()) return this.viewModel.create(this.form.creation());
    const version = this.version();
    const changes = this.form.changes(version);
    this.isPartial = !!this.edit() && this.form.hasMoreThan(version);
    return this.viewModel
      .update(version === 'submitted' ? { ...changes, discardForm: true } : changes)
      .pipe(tap((error) => error || this.form.settle(version)));
  };
  /** The last save has left out what was typed in the other version. */
  private isPartial = false;
  protected readonly hasMore = () => this.isPartial;

  protected set<T>(control: FormControl<T>, value: T): void {
    control.setValue(value);
    control.markAsDirty();
  }

  protected retry(): void {
    this.viewModel.retry();
  }

  protected readonly reject = () => this.viewModel.update({ discardForm: true });

  /** The form stays open if something else was typed. */
  protected close(): void {
    if (this.form.group.pristine) this.dialog.close(true);
  }

  protected async remove({ name }: VendorSource): Promise<void> {
    const isDeleted = await this.deletion.ask({
      title: $localize`:@@org_admin.vendor_form.delete.title:Are you sure you want to delete ${name}:name: from the vendors?`,
      text: $localize`:@@org_admin.vendor_form.delete.text:Warning: This cannot be undone.`,
      run: () => this.viewModel.remove(),
      answers: noOrYes,
    });
    if (isDeleted) this.dialog.close(true);
  }

  private async setPublished(isPublished: boolean): Promise<void> {
    this.publish.disable({ emitEvent: false });
    const hasWorked = await this.errors.follow(this.viewModel.update({ isPublished }));
    this.publish.enable({ emitEvent: false });
    if (!hasWorked) this.publish.setValue(!isPublished, { emitEvent: false });
  }
}
