/*
 * Presents the exhibitor form in a dialog and connects its template with VendorFormViewModel,
 * which loads, saves and deletes. The params go to the view model, its view comes back as a
 * signal, and the name, status, roles and questions shown are derived from that view and from the
 * values being typed. Most fields wait for saving, but publishing, rejecting a proposal and
 * deleting are requests of their own. For an exhibitor that exists, the publish control sends its
 * change at once and is set back if that fails.
 */
import { ChangeDetectionStrategy, Component, computed, effect, inject, untracked, viewChildren } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { MatIcon } from '@angular/material/icon';
import { VendorAnswerFileId } from '@core/ids/org-ids';
import { LocaleService } from '@core/locale/locale.service';
import { numberText } from '@core/locale/number-text';
import { FlagSet } from '@core/values/flag-set';
import { ContactFieldsComponent } from '@features/exhibitors/shared/contact-form/contact-fields.component';
import { questionsTo } from '@features/exhibitors/shared/questions/questions';
import { VendorMultiSelectComponent } from '@features/exhibitors/shared/select/vendor-multi-select.component';
import { ProfileMultiSelectComponent } from '@features/participants/shared/select/profile-multi-select.component';
import { VendorMarkSelectComponent } from '@features/tags/shared/vendor-mark-select.component';
import type { CustomDataCollection } from '@repositories/organization/custom-field/custom-data';
import { VendorRole } from '@repositories/organization/vendor-role';
import type { VendorSource } from '@repositories/vendor/vendor.service';
import { CustomDataCollectionComponent } from '@ui-kit/custom-fields/custom-data-collection.component';
import { CustomFilesComponent } from '@ui-kit/custom-fields/custom-files.component';
import { DeletionService, noOrYes } from '@ui-kit/dialogs/deletion.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { MenuModule } from '@ui-kit/material/menu';
import { MediaControlComponent } from '@ui-kit/media-edit/media-control.component';
import { FormSegmentComponent } from '@ui-kit/segmented-form/form-segment.component';
import { SegmentedFormComponent } from '@ui-kit/segmented-form/segmented-form.component';
import { TagComponent } from '@ui-kit/tags/tag.component';
import { TranslatedTextInputComponent } from '@ui-kit/translated-text/translated-text-inputs';
import { CardFieldDirective } from '../../card/card-field.directive';
import { CardFieldsComponent } from '../../card/card-fields.component';
import { segmentsOf } from '../../card/card-layout';
import { ContactMultiselectComponent } from '../../card/contact-multiselect.component';
import { DeleteButtonComponent } from '../../card/delete-button.component';
import { FormAbsenceComponent } from '../../card/form-absence.component';
import { refusedChange } from '../../card/refused-change';
import { countText } from '../../card/loss-of';
import { PictureFieldComponent } from '../../card/picture-field.component';
import { VersionSelectComponent } from '../../card/version-select.component';
import { vendorStatus, vendorStatuses } from '../vendor-status';
import { EditLinkDialogService } from './edit-link-dialog.service';
import { LectureFormEmailDialogService } from './lecture-form-email-dialog.service';
import { type VendorFormParams, VendorFormViewModel } from './vendor-form.view-model';
import { VendorPendingStaffComponent } from './vendor-pending-staff.component';

/** The form in which organisers edit an exhibitor or sponsor. */
@Component({
  selector: 'mv-vendor-form-dialog',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    CardFieldDirective,
    CardFieldsComponent,
    ContactFieldsComponent,
    ContactMultiselectComponent,
    CustomDataCollectionComponent,
    CustomFilesComponent,
    DeleteButtonComponent,
    FormAbsenceComponent,
    FormSegmentComponent,
    MatButton,
    MatIcon,
    MediaControlComponent,
    MenuModule,
    PictureFieldComponent,
    ProfileMultiSelectComponent,
    ReactiveFormsModule,
    SegmentedFormComponent,
    TagComponent,
    TranslatedTextInputComponent,
    VendorMarkSelectComponent,
    VendorMultiSelectComponent,
    VendorPendingStaffComponent,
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
  protected readonly params = inject<VendorFormParams>(MAT_DIALOG_DATA);
  protected readonly editLinks = inject(EditLinkDialogService);
  protected readonly lectureForms = inject(LectureFormEmailDialogService);

  /**
   * The presence of an exhibitor id decides between editing and creating throughout the dialog.
   */
  protected readonly title = this.params.orgVendorId
    ? $localize`:@@org_admin.vendor_form.edit:Exhibitor`
    : $localize`:@@org_admin.vendor_form.new:New exhibitor`;
  protected readonly approveLabel = $localize`:@@org_admin.vendor_form.approve:Approve`;
  protected readonly contactParts = ['ADDRESS', 'CONTACT', 'NETWORKS'] as const;

  protected readonly versions = this.viewModel.versions;
  protected readonly form = this.versions.form;
  /**
   * Starts as loading, so the template and the signals below have an absence to check before the
   * first view arrives.
   */
  protected readonly view = toSignal(this.viewModel.view, { initialValue: { absence: 'LOADING' } as const });
  protected readonly segments = segmentsOf(this.versions);
  protected readonly templates = viewChildren(CardFieldDirective);
  /**
   * Undefined in two cases: while there is no view, and for a new exhibitor, of which nothing is
   * stored yet. Where the difference matters, the absence has to be checked too.
   */
  protected readonly stored = computed(() => {
    const view = this.view();
    return view.absence ? undefined : view.stored;
  });
  protected readonly status = computed(() => {
    const vendor = this.stored();
    return vendor && vendorStatuses[vendorStatus(vendor)];
  });

  /**
   * The edits have to emit as soon as they are subscribed to; with requireSync, toSignal throws
   * otherwise. In return the values are never undefined.
   */
  private readonly values = toSignal(this.versions.edits, { requireSync: true });
  /**
   * Follows the typed name, in the language of the user and with the event's locales to fall back
   * on. It is empty until the view is there, as those locales come with it.
   */
  protected readonly name = computed(() => {
    const view = this.view();
    return view.absence ? '' : (this.values().adminName?.forReader(this.userLocale, view.event.locales) ?? '');
  });
  /**
   * Taken from the categories chosen in the form, so the roles change before saving. An exhibitor
   * can have both, one or none.
   */
  protected readonly roles = computed(() => {
    const { exhibitor, sponsor } = this.values();
    return FlagSet.fromArray([...(sponsor ? [VendorRole.SPONSOR] : []), ...(exhibitor ? [VendorRole.EXHIBITOR] : [])]);
  });
  /** Some questions are only for exhibitors or sponsors of a category. */
  private readonly categories = computed(
    () => {
      // The values change with each edit in any field. The comparison below keeps the old object
      // while both categories are the same, so typing elsewhere does not rebuild the questions.
      const { exhibitor, sponsor } = this.values();
      return { vendor: exhibitor ?? undefined, sponsor: sponsor ?? undefined };
    },
    { equal: (a, b) => a.vendor === b.vendor && a.sponsor === b.sponsor },
  );
  /** The organiser's own fields: those that the exhibitor fills in, and those that only organisers see. */
  protected readonly questions = computed(() => {
    const view = this.view();
    if (view.absence) return undefined;
    const { fields, files } = questionsTo(this.categories(), view.event);
    // The exhibitor's questions were narrowed down by category above; the fields for organisers
    // are added without that test.
    const answered = [...fields, ...view.event.customFields.filtered('vendorOrgAdmin')];
    // The answers are a function because the data is known only where the field is drawn; it gives
    // the fields together with the data, completed by their defaults.
    return { files, answers: (data: CustomDataCollection) => ({ fields: answered, data: data.withDefaults(answered) }) };
  });

  protected readonly answerFile = (customId: string) => {
    const { orgVendorId } = this.params;
    // A new exhibitor has no id yet, so there is no stored file to point to and the result is
    // undefined.
    return orgVendorId && VendorAnswerFileId.make(orgVendorId.orgId, orgVendorId.vendorId, customId);
  };

  /** A new exhibitor is created with one address of a video; the other languages can follow. */
  protected readonly onlyLocale = computed(() => {
    const view = this.view();
    // Undefined means no restriction here, both while the view is absent and for an exhibitor that
    // exists.
    return view.absence || view.stored ? undefined : [view.event.primaryLocale];
  });

  /** Of an exhibitor that exists, this takes effect at once, without the rest of the form. */
  protected readonly publish = new FormControl(true, { nonNullable: true });

  constructor() {
    // Field initialisers run before the constructor body, so the view is already subscribed to
    // when the params arrive.
    this.viewModel.params.set(this.params);
    effect(() => {
      const vendor = this.stored();
      // Copies the stored state into the control without an event, as an event would be taken for
      // the user's switch and sent back as an update. A new exhibitor has nothing stored and keeps
      // the initial true.
      if (vendor) untracked(() => this.publish.setValue(vendor.isPublished, { emitEvent: false }));
    });
    // For a new exhibitor there is nothing to update yet, so the control is just read when the
    // form is saved.
    if (this.params.orgVendorId)
      this.publish.valueChanges.pipe(takeUntilDestroyed()).subscribe((isPublished) => void this.setPublished(isPublished));
  }

  protected readonly save = () => this.viewModel.save(this.publish.value);
  /** Something was typed in the other version. */
  protected readonly hasMore = () => this.versions.isDirty;

  protected chooseMarks(marks: readonly string[]): void {
    // The select gives plain strings, but the control holds a FlagSet, which the field needs for
    // sending.
    this.versions.group.controls.marks.setValue(FlagSet.fromArray(marks));
  }

  protected retry(): void {
    this.viewModel.retry();
  }

  /**
   * The update holds nothing but this flag, so edits in the form are not sent along.
   */
  protected readonly reject = () => this.viewModel.update({ discardForm: true });

  /** The form stays open if something else was typed. */
  protected close(): void {
    if (!this.versions.isDirty) this.dialog.close(true);
  }

  protected async remove({ name }: VendorSource): Promise<void> {
    // The text is handed over as a promise, so counting the losses does not hold up the call. The
    // deletion itself runs inside the question, and the form closes only if it reports success.
    const isDeleted = await this.deletion.ask({
      title: $localize`:@@org_admin.vendor_form.delete.title:Are you sure you want to delete ${name}:name: from the vendors?`,
      text: this.lossOfDeletion(),
      run: () => this.viewModel.remove(),
      refused: refusedChange,
      answers: noOrYes,
    });
    if (isDeleted) this.dialog.close(true);
  }

  private async lossOfDeletion(): Promise<string> {
    const { meetings, people, products } = await this.viewModel.concerned();
    // Entries that do not apply are false and get filtered out. For meetings, 0 says nothing, a
    // number is shown, and an unknown count gets a sentence without one. With no meetings, two
    // people and no products, the text is the sentence about people and the final warning, which
    // is always there.
    const losses = [
      meetings !== 0 &&
        (meetings
          ? $localize`:@@org_admin.vendor_form.delete.meetings:Meetings ahead: ${numberText(meetings)}:count:. They stay in the visitors’ calendars. To let the visitors know, decline the meetings first.`
          : $localize`:@@org_admin.vendor_form.delete.meetings_unknown:Meetings with it stay in the visitors’ calendars.`),
      people > 0 &&
        $localize`:@@org_admin.vendor_form.delete.people:People who stay in the event without it: ${numberText(people)}:count:.`,
      !!products && $localize`:@@org_admin.vendor_form.delete.products:Products that stay without it: ${numberText(products)}:count:.`,
      $localize`:@@org_admin.vendor_form.delete.text:Warning: This cannot be undone.`,
    ];
    return losses.filter(Boolean).join(' ');
  }

  /** Empty if nobody works there, or has booked a meeting. */
  private async lossOfHiding(): Promise<string> {
    const { meetings, people } = await this.viewModel.concerned();
    // An unknown number of meetings is not 0, so it leads to the warning as well; silence needs a
    // certain zero and no people.
    return meetings !== 0 || people
      ? $localize`:@@org_admin.vendor_form.hide:Participants will no longer find this exhibitor. Meetings ahead: ${countText(meetings)}:meetings:. People who work there: ${numberText(people)}:people:.`
      : '';
  }

  private async setPublished(isPublished: boolean): Promise<void> {
    // Locks the switch until the answer is there, so two changes cannot overlap. Disabling and
    // enabling emit a value change by default, which would call this method again, hence emitEvent
    // false.
    this.publish.disable({ emitEvent: false });
    // Publishing goes ahead without a question; hiding first works out what is lost and passes
    // that text to maySave.
    const isAllowed = isPublished || (await this.deletion.maySave(await this.lossOfHiding()));
    // If hiding was declined, no request is made and the outcome counts as not worked.
    const hasWorked = isAllowed && (await this.errors.follow(this.viewModel.update({ isPublished })));
    this.publish.enable({ emitEvent: false });
    this.publish.markAsPristine();
    // Puts the switch back after a refusal or a failed request: a failed hiding sets it to true
    // again. Without emitEvent false, this step would itself send the opposite update.
    if (!hasWorked) this.publish.setValue(!isPublished, { emitEvent: false });
  }
}
