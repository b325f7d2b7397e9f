/*
 * Draws the dialog for one session, existing or new, and passes what the user does there to a view
 * model of its own. The dialog's data goes into the view model in the constructor. What comes back
 * are two streams turned into signals: `view`, with the event, the session and the rooms or the
 * reason for their absence, and `values`, with what is typed. `context` joins the two for the
 * segments, and `name` and `questions` build on it. Saving, rejecting and retrying go straight to
 * the view model, while cancelling and deleting first put a question through `DeletionService`.
 */
import { ChangeDetectionStrategy, Component, computed, inject, viewChildren } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule } from '@angular/forms';
import { MatIconButton } from '@angular/material/button';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { MatIcon } from '@angular/material/icon';
import { LocaleService } from '@core/locale/locale.service';
import { VendorMultiSelectComponent } from '@features/exhibitors/shared/select/vendor-multi-select.component';
import { ProfileMultiSelectComponent } from '@features/participants/shared/select/profile-multi-select.component';
import type { FormatModel } from '@repositories/format/format.service';
import type { CustomDataCollection } from '@repositories/organization/custom-field/custom-data';
import type { CustomFieldForm } from '@repositories/organization/custom-field/custom-field.api';
import { CustomDataCollectionComponent } from '@ui-kit/custom-fields/custom-data-collection.component';
import { DeletionService } from '@ui-kit/dialogs/deletion.service';
import { HelpTriggerButtonComponent } from '@ui-kit/help/help-trigger-button.component';
import { FormSegmentComponent } from '@ui-kit/segmented-form/form-segment.component';
import { SegmentedFormComponent } from '@ui-kit/segmented-form/segmented-form.component';
import { CardFieldDirective } from '../../card/card-field.directive';
import { CardFieldsComponent } from '../../card/card-fields.component';
import { segmentsOf } from '../../card/card-layout';
import { DeleteButtonComponent } from '../../card/delete-button.component';
import { FormAbsenceComponent } from '../../card/form-absence.component';
import { refusedChange } from '../../card/refused-change';
import { VersionSelectComponent } from '../../card/version-select.component';
import { NewSpeakerButtonComponent } from '../../people/new-speaker-button.component';
import { SessionLossesService } from '../session-losses.service';
import { LectureAccessComponent } from './access/lecture-access.component';
import { LectureAssetsComponent } from './assets/lecture-assets.component';
import { LectureBasicsComponent } from './basics/lecture-basics.component';
import { LectureTagsComponent } from './classification/lecture-tags.component';
import { LectureInteractionComponent } from './interaction/lecture-interaction.component';
import { FormEmailButtonComponent } from './form-email-button.component';
import { LectureBookingStatusLabelComponent } from './lecture-booking-status-label.component';
import type { LectureFormContext } from './lecture-fields';
import { type LectureFormParams, LectureFormViewModel } from './lecture-form.view-model';
import { LecturePartsComponent } from './parts/lecture-parts.component';
import { LectureVideoComponent } from './video/lecture-video.component';

/** The form in which organisers edit a session. */
@Component({
  selector: 'kiv-org-admin-lecture-lib-lecture-form-dialog',
  imports: [
    CardFieldDirective,
    CardFieldsComponent,
    CustomDataCollectionComponent,
    DeleteButtonComponent,
    FormAbsenceComponent,
    FormEmailButtonComponent,
    FormSegmentComponent,
    HelpTriggerButtonComponent,
    LectureAccessComponent,
    LectureAssetsComponent,
    LectureBasicsComponent,
    LectureBookingStatusLabelComponent,
    LectureInteractionComponent,
    LecturePartsComponent,
    LectureTagsComponent,
    LectureVideoComponent,
    MatIcon,
    MatIconButton,
    NewSpeakerButtonComponent,
    ProfileMultiSelectComponent,
    ReactiveFormsModule,
    SegmentedFormComponent,
    VendorMultiSelectComponent,
    VersionSelectComponent,
  ],
  providers: [LectureFormViewModel],
  templateUrl: './lecture-form-dialog.component.html',
  styleUrl: './lecture-form-dialog.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LectureFormDialogComponent {
  /**
   * Provided by the component itself, so each open dialog has its own instance, which is destroyed
   * with it. Provided in a wider injector, it would make two forms share their state.
   */
  private readonly viewModel = inject(LectureFormViewModel);
  private readonly deletion = inject(DeletionService);
  private readonly losses = inject(SessionLossesService);
  protected readonly dialog = inject<MatDialogRef<unknown, boolean>>(MatDialogRef);
  private readonly userLocale = inject(LocaleService).locale;
  protected readonly params = inject<LectureFormParams>(MAT_DIALOG_DATA);

  /**
   * Chosen once, while the component is built, from the id that came with the dialog. It does not
   * follow later changes of the view model.
   */
  protected readonly title = this.params.eventId
    ? $localize`:@@org_admin.lecture_form.edit:Session`
    : $localize`:@@org_admin.lectures.new:New Session`;

  protected readonly approveLabel = $localize`:@@org_admin.vendor_form.approve:Approve`;

  protected readonly versions = this.viewModel.versions;
  protected readonly form = this.versions.form;
  protected readonly clashes = this.viewModel.clashes;
  /**
   * Until the view model emits, the value is an absence, so `context` is undefined and nothing
   * reads an event that has not arrived.
   */
  protected readonly view = toSignal(this.viewModel.view, { initialValue: { absence: 'LOADING' } as const });
  protected readonly segments = segmentsOf(this.versions);
  /**
   * A signal query: empty until the template has been rendered, then updated as fields appear or
   * vanish.
   */
  protected readonly templates = viewChildren(CardFieldDirective);

  /**
   * `requireSync` keeps undefined out of the type. In return, `edits` has to emit at the moment of
   * subscription, or creating the component throws.
   */
  private readonly values = toSignal(this.versions.edits, { requireSync: true });
  /**
   * Reads `context`, which is declared further down. That works because a computed runs its
   * function when it is first read, not when it is declared. While the view is absent, the list of
   * locales is empty.
   */
  protected readonly name = computed(() => this.values().name?.forReader(this.userLocale, this.context()?.locales ?? []) ?? '');
  /**
   * This and the next three signals pick single values out of `values`. A computed notifies its
   * readers only if its result differs, so typing in the title does not make `context` build a new
   * object for the segments.
   */
  private readonly roomId = computed(() => this.values().roomId);
  private readonly type = computed(() => this.values().type);
  private readonly isDeckEnabled = computed(() => !!this.values().assets?.isDeckEnabled);
  private readonly isTechEnabled = computed(() => !!this.values().assets?.isCustomDataEnabled);
  protected readonly context = computed((): LectureFormContext | undefined => {
    const view = this.view();
    // An absence carries no event or rooms, so this check has to come before the destructuring. It
    // also narrows the type to a loaded view.
    if (view.absence) return undefined;
    const { event, hasAllRooms, lecture, rooms } = view;
    // Gaps are filled here so that the segments need not do it: an event without locales gets the
    // user's, and a ticket `vip` without a label becomes `{ key: 'vip', label: 'vip' }`. `room` is
    // undefined if none is chosen, and also if the chosen id is not among `rooms`.
    return {
      event,
      ...{ rooms, hasAllRooms },
      period: lecture.period,
      locales: event.locales.length ? event.locales : [this.userLocale],
      room: rooms.find((room) => room.getId().roomId === this.roomId()),
      type: this.type(),
      tickets: event.tickets.toArray().map((key) => ({ key, label: event.ticketLabels.get(key) ?? key })),
      isDeckEnabled: this.isDeckEnabled(),
      isTechEnabled: this.isTechEnabled(),
    };
  });
  /** The organiser's own fields. */
  protected readonly questions = computed(() => {
    // Undefined while the view is absent. `questions` can be read even then, but calling one of
    // its functions would fail at `fields!`, so they may be called only once `context` is there.
    const fields = this.context()?.event.customFields;
    const initOf = (form: CustomFieldForm) => (data: CustomDataCollection) => fields!.view(form, data);
    return { lecture: initOf('lecture'), tech: initOf('tech') };
  });

  constructor() {
    // Runs after the field initialisers, so `view` is already subscribed when the parameters
    // arrive.
    this.viewModel.params.set(this.params);
  }

  /**
   * An arrow function in a field can be handed on as a plain value without losing `this`, which a
   * method would lose.
   */
  protected readonly save = () => this.viewModel.save();
  protected readonly reject = () => this.viewModel.reject();
  /** Something was typed in the other version. */
  protected readonly hasMore = () => this.versions.isDirty;

  protected takeDefaults(format: FormatModel): void {
    this.viewModel.takeDefaults(format);
  }

  /** The form stays open if something else was typed. */
  protected close(): void {
    if (!this.versions.isDirty) this.dialog.close(true);
  }

  protected retry(): void {
    this.viewModel.retry();
  }

  /**
   * Does not look at the answer: unlike `deleteSession`, it leaves the dialog open after a
   * cancellation. Both answers get their own labels, since "Cancel" alone could be taken for
   * either.
   */
  protected async cancelSession(): Promise<void> {
    await this.deletion.ask({
      title: $localize`:@@org_admin.lecture_form.cancel.title:Cancel this session?`,
      text: this.losses.ofCancellation(this.viewModel.id!),
      // A function, so the cancellation starts when the service calls it, whereas the text above
      // is worked out before the question is asked. `id!` there presupposes a session that has an
      // id.
      run: () => this.viewModel.cancel(),
      refused: refusedChange,
      answers: [$localize`:@@common_lib.dialog_actions.no:No`, $localize`:@@org_admin.lecture_form.cancel:Cancel session`],
    });
  }

  /**
   * `isCancellable` goes into the text about the losses and has no influence on the deletion
   * itself.
   */
  protected async deleteSession(isCancellable: boolean): Promise<void> {
    const isDeleted = await this.deletion.ask({
      title: $localize`:@@org_admin.lecture_form.delete.title:Are you sure you want to delete the session?`,
      text: this.losses.ofDeletion(this.viewModel.id!, isCancellable),
      run: () => this.viewModel.remove(),
      refused: refusedChange,
    });
    // Closes without looking at `isDirty`, unlike `close`, as typed changes have no session left
    // to go to. Without a deletion the form stays open with what was typed.
    if (isDeleted) this.dialog.close(true);
  }
}
