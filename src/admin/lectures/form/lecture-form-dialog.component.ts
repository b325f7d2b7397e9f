import { ChangeDetectionStrategy, Component, computed, effect, inject, signal, untracked } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule } from '@angular/forms';
import { MatIconButton } from '@angular/material/button';
import { MatCheckbox } from '@angular/material/checkbox';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { MatIcon } from '@angular/material/icon';
import { LectureLanguageLabelService } from '@core/locale/lecture-language-label.service';
import { LectureLanguage } from '@core/locale/lecture-language.api';
import { LocaleService } from '@core/locale/locale.service';
import { VendorMultiSelectComponent } from '@features/exhibitors/shared/select/vendor-multi-select.component';
import { ProfileMultiSelectComponent } from '@features/participants/shared/select/profile-multi-select.component';
import type { FormatModel } from '@repositories/format/format.service';
import { Course } from '@repositories/organization/course';
import type { CustomDataCollection } from '@repositories/organization/custom-field/custom-data';
import type { CustomFieldForm } from '@repositories/organization/custom-field/custom-field.api';
import { LectureLanguageSupport } from '@repositories/organization/organization-model';
import { OptionsMultiSelectComponent } from '@ui-kit/controls/paged-select/options-multi-select.component';
import { CustomDataCollectionComponent } from '@ui-kit/custom-fields/custom-data-collection.component';
import { GenericDialogService } from '@ui-kit/dialogs/generic-dialog.service';
import { HelpTriggerButtonComponent } from '@ui-kit/help/help-trigger-button.component';
import { OrgAdminHelpBoxComponent } from '@ui-kit/help/org-admin-help-box.component';
import { SlideToggleModule } from '@ui-kit/material/slide-toggle';
import { FormSegmentComponent } from '@ui-kit/segmented-form/form-segment.component';
import { SegmentedFormComponent } from '@ui-kit/segmented-form/segmented-form.component';
import { TranslatedTextareaComponent, TranslatedTextInputComponent } from '@ui-kit/translated-text/translated-text-inputs';
import { DeletionService } from '@ui-kit/dialogs/deletion.service';
import { DeleteButtonComponent } from '../../card/delete-button.component';
import { FormAbsenceComponent } from '../../card/form-absence.component';
import { refusedChange } from '../../card/refused-change';
import { VersionSelectComponent } from '../../card/version-select.component';
import { LectureAccessComponent } from './access/lecture-access.component';
import { LectureAssetsComponent } from './assets/lecture-assets.component';
import { LectureBasicsComponent } from './basics/lecture-basics.component';
import { LectureBookingStatusLabelComponent } from './lecture-booking-status-label.component';
import { LectureInteractionComponent } from './interaction/lecture-interaction.component';
import { LectureForm } from './lecture-form';
import { type LectureFormContext, newValue } from './lecture-form-model';
import { type LectureFormParams, LectureFormViewModel } from './lecture-form.view-model';
import { LecturePartsComponent } from './parts/lecture-parts.component';
import { LectureVideoComponent } from './video/lecture-video.component';

/** The form in which organisers edit a session. */
@Component({
  selector: 'kiv-org-admin-lecture-lib-lecture-form-dialog',
  imports: [
    CustomDataCollectionComponent,
    DeleteButtonComponent,
    FormAbsenceComponent,
    FormSegmentComponent,
    HelpTriggerButtonComponent,
    LectureAccessComponent,
    LectureAssetsComponent,
    LectureBasicsComponent,
    LectureBookingStatusLabelComponent,
    LectureInteractionComponent,
    LecturePartsComponent,
    LectureVideoComponent,
    MatCheckbox,
    MatIcon,
    MatIconButton,
    OptionsMultiSelectComponent,
    OrgAdminHelpBoxComponent,
    ProfileMultiSelectComponent,
    ReactiveFormsModule,
    SegmentedFormComponent,
    SlideToggleModule,
    TranslatedTextareaComponent,
    TranslatedTextInputComponent,
    VendorMultiSelectComponent,
    VersionSelectComponent,
  ],
  providers: [LectureFormViewModel],
  templateUrl: './lecture-form-dialog.component.html',
  styleUrl: './lecture-form-dialog.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LectureFormDialogComponent {
  private readonly viewModel = inject(LectureFormViewModel);
  private readonly deletion = inject(DeletionService);
  private readonly dialogs = inject(GenericDialogService);
  protected readonly dialog = inject<MatDialogRef<unknown, boolean>>(MatDialogRef);
  private readonly languageLabels = inject(LectureLanguageLabelService);
  private readonly userLocale = inject(LocaleService).locale;
  protected readonly params = inject<LectureFormParams>(MAT_DIALOG_DATA);

  protected readonly view = toSignal(this.viewModel.view, { initialValue: { absence: 'LOADING' } as const });
  protected readonly form = new LectureForm(newValue({ orgId: this.params.orgId, course: Course.HYBRID }));
  private readonly value = toSignal(this.form.group.valueChanges, { initialValue: undefined });
  /** The form shows what speakers propose, instead of the official version. */
  protected readonly showsEdit = signal(false);

  /** What speakers propose, while the form shows it. */
  private readonly shownEdit = computed(() => {
    const view = this.view();
    return !view.absence && this.showsEdit() ? view.edit : undefined;
  });

  protected readonly title = this.params.eventId
    ? $localize`:@@org_admin.lecture_form.edit:Session`
    : $localize`:@@org_admin.lectures.new:New Session`;
  protected readonly name = computed(() => {
    this.value();
    return this.form.value.basic.name.getTranslation(this.userLocale);
  });
  private readonly roomId = computed(() => {
    this.value();
    return this.form.value.basic.roomId;
  });
  private readonly isDeckEnabled = computed(() => {
    this.value();
    return this.form.value.assets.isDeckEnabled;
  });
  protected readonly context = computed((): LectureFormContext | undefined => {
    const view = this.view();
    if (view.absence) return undefined;
    const { event, rooms } = view;
    return {
      event,
      rooms,
      locales: event.locales.length ? event.locales : [this.userLocale],
      room: rooms.find((room) => room.getId().roomId === this.roomId()),
      tickets: event.tickets.toArray().map((key) => ({ key, label: event.ticketLabels.get(key) ?? key })),
      isDeckEnabled: this.isDeckEnabled(),
    };
  });
  protected readonly options = computed(() => {
    const event = this.context()?.event;
    const labelled = (labels: ReadonlyMap<string, string> = new Map<string, string>()) => [...labels].map(([id, label]) => ({ id, label }));
    return {
      tags: labelled(event?.tagLabels),
      topics: labelled(event?.topicLabels),
      languages: this.languageLabels.sorted().map((id) => ({ id, label: this.languageLabels.single(id) })),
    };
  });
  protected readonly isOneLanguage = computed(() => this.context()?.event.lectureLanguageSupport === LectureLanguageSupport.SINGLE);
  protected readonly hasLanguages = computed(() => this.context()?.event.lectureLanguageSupport !== LectureLanguageSupport.NONE);
  protected readonly hasOtherLanguage = computed(() => {
    this.value();
    return this.form.value.languages.languages.has(LectureLanguage.OTHER);
  });
  /** The organiser's own fields. */
  protected readonly customFields = computed(() => {
    const fields = this.context()?.event.customFields;
    const initOf = (form: CustomFieldForm) =>
      fields?.filtered(form).length ? (data: CustomDataCollection) => fields.view(form, data) : undefined;
    return { lecture: initOf('lecture'), tech: initOf('tech') };
  });

  constructor() {
    this.viewModel.params.set(this.params);
    effect(() => {
      const view = this.view();
      const edit = this.shownEdit();
      if (view.absence) return;
      untracked(() => {
        if (view.lecture) this.form.show(view.lecture, edit);
        else this.form.start(newValue(view.event));
      });
    });
  }

  protected readonly save = () => {
    const changes = this.form.changes();
    return changes ? this.viewModel.update(changes, !!this.shownEdit()) : this.viewModel.create(this.form.value);
  };

  /** A format says which tags its sessions have. */
  protected takeTags({ lectureCreateConfig: { tags } }: FormatModel): void {
    const control = this.form.group.controls.classification.controls.tags;
    if (!tags.length) return;
    control.setValue(new Set(tags));
    control.markAsDirty();
  }

  protected retry(): void {
    this.viewModel.retry();
  }

  protected cancelSession(): void {
    this.dialogs
      .open({
        title: $localize`:@@org_admin.lecture_form.cancel.title:Mark as canceled?`,
        text: $localize`:@@org_admin.lecture_form.cancel.text:Are you sure you want to cancel the session? Participants will be notified automatically.`,
        cancelButton: { label: $localize`:@@common_lib.dialog_actions.no:No` },
        submitButton: {
          label: $localize`:@@org_admin.lecture_form.cancel:Mark as canceled`,
          kind: 'danger',
          run: () => this.viewModel.cancel(),
          refused: refusedChange,
        },
      })
      .subscribe();
  }

  protected async deleteSession(): Promise<void> {
    const isDeleted = await this.deletion.ask({
      title: $localize`:@@org_admin.lecture_form.delete.title:Are you sure you want to delete the session?`,
      text: $localize`:@@org_admin.lecture_form.delete.text:This cannot be undone.`,
      run: () => this.viewModel.remove(),
    });
    if (isDeleted) this.dialog.close(true);
  }
}
