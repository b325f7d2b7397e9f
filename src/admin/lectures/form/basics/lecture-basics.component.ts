/*
 * Presents the basic fields of a session on a form group that its parent owns, and works out what
 * they offer and warn about. The form's changes are turned into the signal `value`, from which the
 * options, the chosen format and the check of the capacity are computed, together with the
 * context. Most input goes straight into the form's controls; a chosen format is only reported to
 * the parent, and the switch for the capacity writes its control from here.
 */
import { ChangeDetectionStrategy, Component, computed, effect, input, output, signal } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule } from '@angular/forms';
import { MatCheckbox } from '@angular/material/checkbox';
import { MatIcon } from '@angular/material/icon';
import { MatSelectModule } from '@angular/material/select';
import { MimeType } from '@core/values/mime-type';
import { lectureTypes, lectureTypesOf } from '@features/programme/shared/lecture-type/lecture-type';
import { TempFileType } from '@repositories/file/temp-file.api';
import type { FormatModel } from '@repositories/format/format.service';
import { FileFormControlComponent } from '@ui-kit/file-upload/form-control.component';
import { FormFieldModule } from '@ui-kit/material/form-field';
import { PeriodSelectComponent } from '@ui-kit/period-select/period-select.component';
import { TranslatedTextInputComponent } from '@ui-kit/translated-text/translated-text-inputs';
import { map, startWith, switchMap } from 'rxjs';
import { selectableDays } from '../../../card/selectable-days';
import { PageLinkDirective } from '../../../frame/page-link.directive';
import type { LectureFormContext, LectureFormGroup } from '../lecture-fields';
import type { LectureClashes } from '../lecture-form.view-model';
import { RoomPickerComponent } from './room-picker.component';

/** What a session is, when and where. */
@Component({
  selector: 'kiv-org-admin-lecture-lib-subform-basic',
  imports: [
    FileFormControlComponent,
    FormFieldModule,
    MatCheckbox,
    MatIcon,
    MatSelectModule,
    PageLinkDirective,
    PeriodSelectComponent,
    ReactiveFormsModule,
    RoomPickerComponent,
    TranslatedTextInputComponent,
  ],
  templateUrl: './lecture-basics.component.html',
  styleUrl: './lecture-basics.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LectureBasicsComponent {
  readonly form = input.required<LectureFormGroup>();
  readonly context = input.required<LectureFormContext>();
  readonly formats = input.required<readonly FormatModel[]>();
  readonly clashes = input.required<LectureClashes>();
  /** The organiser has chosen this one. */
  readonly formatChange = output<FormatModel>();

  protected readonly types = lectureTypes;
  protected readonly pictures = {
    tempFileType: TempFileType.GENERIC,
    constraints: { mimeType: [MimeType.JPG, MimeType.PNG, MimeType.GIF] },
  };

  private readonly controls = computed(() => this.form().controls);
  /**
   * Starts with the form's present value, as `valueChanges` alone would stay silent until the
   * first edit. The raw value also includes disabled controls. When another form is passed in,
   * `switchMap` leaves the old one. Before the first emission the signal is undefined, hence the
   * `?.` wherever it is read.
   */
  protected readonly value = toSignal(
    toObservable(this.form).pipe(
      switchMap((form) =>
        form.valueChanges.pipe(
          startWith(undefined),
          map(() => form.getRawValue()),
        ),
      ),
    ),
  );

  /** Those of the event, and the one that the session has. */
  protected readonly typeOptions = computed(() => {
    const offered = lectureTypesOf(this.context().event);
    const own = this.value()?.type;
    // A type that the event no longer offers is added at the end, so that the select can still
    // show it.
    return !own || offered.includes(own) ? offered : [...offered, own];
  });
  /**
   * Formats without an external id are left out, as that id is what the form stores.
   */
  protected readonly formatOptions = computed(() => this.formats().flatMap(({ extId, ...format }) => (extId ? { ...format, extId } : [])));
  protected readonly chosenFormat = computed(() => this.formatOptions().find(({ extId }) => extId === this.value()?.format));
  /**
   * True only if the context has all rooms and there are none, while the session has no room
   * either. An incomplete list proves nothing.
   */
  protected readonly hasNoRooms = computed(() => {
    const { rooms, hasAllRooms } = this.context();
    return hasAllRooms && !rooms.length && !this.value()?.roomId;
  });
  protected readonly limits = computed(() => selectableDays(this.context().event, this.context().period));

  /** The session has a capacity of its own. */
  protected readonly hasCapacity = signal(false);
  /**
   * In a room for 200, a capacity of 201 is too large and 200 is not. If either number is missing
   * or zero, there is nothing to compare.
   */
  protected readonly isTooLarge = computed(() => {
    const capacity = this.value()?.capacity;
    const ofRoom = this.context().room?.capacity;
    return !!capacity && !!ofRoom && capacity > ofRoom;
  });

  constructor() {
    // Only ever switches on: a capacity in the form, even 0, shows the field, but clearing the
    // number while typing does not hide it again.
    effect(() => {
      if (typeof this.value()?.capacity === 'number') this.hasCapacity.set(true);
    });
  }

  /**
   * Leaves the form untouched and hands the whole format to the parent. Null or an unknown id
   * emits nothing.
   */
  protected chooseFormat(extId: string | null): void {
    const format = this.formats().find((it) => it.extId === extId);
    if (format) this.formatChange.emit(format);
  }

  /**
   * Switching on suggests the room's capacity, if it has one; switching off clears the control.
   * The signal is set here as well, since without a number from the room the value stays null and
   * the effect would not show the field.
   */
  protected switchCapacity(isOn: boolean): void {
    this.hasCapacity.set(isOn);
    this.controls().capacity.setValue(isOn ? (this.context().room?.capacity ?? null) : null);
  }
}
