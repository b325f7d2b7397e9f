/*
 * Shows the form in which a session is created or edited beside the grid. The dialog data says
 * which: an OrgEventId opens that session, anything else gives the room and period of a new one.
 * The constructor hands this to the view model, whose view and form values are combined into the
 * choices on offer. A successful save records format and type per event, and the next new session
 * starts with them. Deleting closes the dialog with true.
 */
import {
  afterRenderEffect,
  ChangeDetectionStrategy,
  Component,
  computed,
  ElementRef,
  inject,
  InjectionToken,
  viewChild,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { MatIcon } from '@angular/material/icon';
import { MatSelectModule } from '@angular/material/select';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { OrgEventId } from '@core/ids/org-ids';
import { LocaleService } from '@core/locale/locale.service';
import { outcomeError } from '@core/view-model/user-action';
import type { SessionPanelParams } from '@features/programme/shared/grid/session-panel';
import { lectureTypes, lectureTypesOf } from '@features/programme/shared/lecture-type/lecture-type';
import { ProfileMultiSelectComponent } from '@features/participants/shared/select/profile-multi-select.component';
import { constrainedCourse } from '@repositories/lecture/read-lecture';
import { Course } from '@repositories/organization/course';
import { DeletionService } from '@ui-kit/dialogs/deletion.service';
import { FormFieldModule } from '@ui-kit/material/form-field';
import { PeriodSelectComponent } from '@ui-kit/period-select/period-select.component';
import { SegmentedFormComponent } from '@ui-kit/segmented-form/segmented-form.component';
import { TranslatedTextInputComponent } from '@ui-kit/translated-text/translated-text-inputs';
import { DeleteButtonComponent } from '../../../card/delete-button.component';
import { FormAbsenceComponent } from '../../../card/form-absence.component';
import { refusedChange } from '../../../card/refused-change';
import { selectableDays } from '../../../card/selectable-days';
import { NewSpeakerButtonComponent } from '../../../people/new-speaker-button.component';
import type { LectureFormValue } from '../../form/lecture-fields';
import { LectureFormViewModel } from '../../form/lecture-form.view-model';
import { SessionLossesService } from '../../session-losses.service';

/** What the next session of an event begins with: the format and type that were saved last, and whether the last new one was published. */
const LAST_CHOICES = new InjectionToken('LastChoices', {
  providedIn: 'root',
  // Keyed by orgId. It lives in the root injector and so outlasts each panel, but not a reload of
  // the page.
  factory: () => new Map<string, Partial<Pick<LectureFormValue, 'format' | 'type' | 'isPublished'>>>(),
});

/** What organisers need of a session while they plan many, in a form beside its place on the grid. */
@Component({
  selector: 'kiv-lecture-table-lib-new-lecture-form-dialog',
  imports: [
    DeleteButtonComponent,
    FormAbsenceComponent,
    FormFieldModule,
    MatButton,
    MatIcon,
    MatSelectModule,
    NewSpeakerButtonComponent,
    PeriodSelectComponent,
    ProfileMultiSelectComponent,
    ReactiveFormsModule,
    SegmentedFormComponent,
    TranslatedTextInputComponent,
  ],
  providers: [LectureFormViewModel],
  templateUrl: './session-panel.component.html',
  styleUrl: './session-panel.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SessionPanelComponent {
  /**
   * Provided by this component, so each panel has its own form and its own state.
   */
  private readonly viewModel = inject(LectureFormViewModel);
  private readonly deletion = inject(DeletionService);
  private readonly losses = inject(SessionLossesService);
  private readonly lastChoices = inject(LAST_CHOICES);
  private readonly userLocale = inject(LocaleService).locale;
  /**
   * Closed with true here once the session has been deleted.
   */
  private readonly dialog = inject<MatDialogRef<unknown, boolean>>(MatDialogRef);
  protected readonly params = inject<SessionPanelParams>(MAT_DIALOG_DATA);
  /**
   * Settled when the panel opens and not changed by saving. It reads params, so it has to be
   * declared after it.
   */
  protected readonly isNew = !(this.params.session instanceof OrgEventId);

  protected readonly types = lectureTypes;
  protected readonly title = this.isNew
    ? $localize`:@@org_admin.lectures.new:New Session`
    : $localize`:@@org_admin.lecture_form.edit:Session`;

  protected readonly form = this.viewModel.form;
  /**
   * Starts as loading, so offered is undefined until the view model delivers a session.
   */
  protected readonly view = toSignal(this.viewModel.view, { initialValue: { absence: 'LOADING' } as const });
  /**
   * Reads the host element instead of the component instance, because the focus has to go to the
   * input inside it.
   */
  private readonly titleField = viewChild<unknown, ElementRef<HTMLElement>>('titleField', { read: ElementRef });
  /**
   * With requireSync, toSignal throws unless edits emits as soon as it is subscribed to; in
   * return, the values are never undefined.
   */
  protected readonly values = toSignal(this.form.edits, { requireSync: true });
  /**
   * Follows the typing. Before the event has loaded there are no locales to pass, and without a
   * name the result is an empty string.
   */
  protected readonly name = computed(() => this.values().name?.forReader(this.userLocale, this.offered()?.locales ?? []) ?? '');
  /** What can be chosen. */
  protected readonly offered = computed(() => {
    const view = this.view();
    // Narrows the type too: event, lecture and rooms can be read only from a view without an
    // absence.
    if (view.absence) return undefined;
    const { event, lecture } = view;
    const types = lectureTypesOf(event);
    // The current values are needed because a choice that is no longer on offer must still be
    // shown.
    const { type: own, roomId } = this.values();
    const rooms = view.rooms.map((room) => ({ roomId: room.getId().roomId, name: room.name }));
    // A room counts as gone only when all rooms are loaded; before that, it may just not have
    // arrived yet. If the rooms are loft and hall and the session is in attic, attic becomes a
    // third entry marked as not available.
    const isRoomGone = view.hasAllRooms && !!roomId && !rooms.some((it) => it.roomId === roomId);
    // Keeps the current type and a vanished room among the choices, so the selects do not turn
    // blank for a value that is still set. An event without locales falls back to that of the
    // user, and formats without an extId are left out, as chooseFormat finds them by it.
    return {
      locales: event.locales.length ? event.locales : [this.userLocale],
      formats: view.formats.filter(({ extId }) => extId),
      types: types.includes(own) ? types : [...types, own],
      rooms: isRoomGone ? [...rooms, { roomId, name: $localize`:@@paged_select_lib.not_available:Not available` }] : rooms,
      timezone: event.timezone,
      limits: selectableDays(event, lecture.period),
    };
  });

  protected readonly clashes = this.viewModel.clashes;

  constructor() {
    const hasScreenKeyboard = inject(DeviceDetectService).hasScreenKeyboard;
    // Reads the titleField signal, so it runs again when the field appears after loading; on the
    // first render there may be nothing to focus. It leaves out devices with a screen keyboard,
    // which would open over the form, and existing sessions.
    afterRenderEffect(() => {
      if (this.isNew && !hasScreenKeyboard) this.titleField()?.nativeElement.querySelector('input')!.focus();
    });

    this.viewModel.versions.show(false); // what speakers propose is decided on in the long form
    const { orgId, session } = this.params;
    // For a new session there is no id yet. The view model gets a start function instead, which
    // needs the event and its formats and so cannot be evaluated here.
    this.viewModel.params.set(
      session instanceof OrgEventId
        ? { orgId, eventId: session.eventId }
        : {
            orgId,
            start: (event, formats) => {
              // The default applies to undefined alone. If the last session was saved with null
              // for no format, null is kept and the first format of the event is not used; an
              // event without any remembered choice gets that first format.
              const { format = event.formats[0], type, isPublished: orgIsPublished = false } = this.lastChoices.get(orgId) ?? {};
              const orgFormat = format ?? undefined;
              // Without the check of extId, a format lacking one would match when no format is
              // chosen, since both sides would be undefined.
              const config = formats.find(({ extId }) => extId && extId === orgFormat)?.lectureCreateConfig;
              // The remembered type goes before the course of the format, except for SPEED_DATE,
              // where the course of the format is used if it has one.
              const course = type && type !== 'SPEED_DATE' ? Course.fromJson(type) : config?.course;
              // A part whose condition fails spreads to nothing, so course and tags are absent
              // rather than empty. The course is fitted to that of the event before it is used.
              return {
                ...{ orgRoomId: session.orgRoomId, period: session.period, orgFormat, orgIsPublished },
                ...(course && { course: constrainedCourse({ course }, event.course) }),
                ...(config?.tags.length && { orgTags: config.tags }),
              };
            },
          },
    );
  }

  /**
   * An arrow function in a field, so it keeps its this when it is handed on as a callback.
   */
  protected readonly save = async () => {
    const outcome = await this.viewModel.save();
    // A failed save goes back to the caller as it is and leaves the remembered choices alone.
    if (outcomeError(outcome) !== undefined) return outcome;
    const { format, type, isPublished } = this.form.values;
    const { orgId } = this.params;
    // Merged into the earlier entry, because an edit must not touch isPublished. If the last new
    // session was published and an unpublished one is then edited, the next new one takes over its
    // format and type but still starts as published.
    this.lastChoices.set(orgId, { ...this.lastChoices.get(orgId), format, type, ...(this.isNew && { isPublished }) });
    return outcome;
  };

  protected readonly saveAndOpen = async () => {
    const outcome = await this.save();
    // The long form is opened after this dialog has closed, so the two are not open together. The
    // id is read at that moment; a new session has one by then, as this is reached only after a
    // successful save.
    if (outcomeError(outcome) === undefined) this.dialog.afterClosed().subscribe(() => this.params.open(this.viewModel.id!));
    return outcome;
  };

  protected chooseFormat(extId: string | null): void {
    // Needs a loaded view, as offered is undefined before. Choosing no format finds nothing here,
    // so the values already in the form stay.
    const format = this.offered()!.formats.find((it) => it.extId === extId);
    if (format) this.viewModel.takeDefaults(format);
  }

  protected retry(): void {
    this.viewModel.retry();
  }

  protected async remove(isCancellable: boolean): Promise<void> {
    // The losses are handed over as the text of the question, and the deletion as a function, so
    // nothing is removed before the answer.
    const isDeleted = await this.deletion.ask({
      title: $localize`:@@org_admin.lecture_form.delete.title:Are you sure you want to delete the session?`,
      text: this.losses.ofDeletion(this.viewModel.id!, isCancellable),
      run: () => this.viewModel.remove(),
      refused: refusedChange,
    });
    // If the organiser declines or the deletion is refused, the panel stays open with its form.
    if (isDeleted) this.dialog.close(true);
  }
}
