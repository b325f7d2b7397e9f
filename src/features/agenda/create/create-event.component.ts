import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { MimeType } from '@core/values/mime-type';
import { LONGEST_CALL } from '@repositories/event/meeting-rules';
import { TempFileType } from '@repositories/file/temp-file.api';
import { FileFormControlComponent, type UploadOptions } from '@ui-kit/file-upload/form-control.component';
import { FormFieldModule } from '@ui-kit/material/form-field';
import { SlideToggleModule } from '@ui-kit/material/slide-toggle';
import { TabsModule } from '@ui-kit/material/tabs';
import { TagComponent } from '@ui-kit/tags/tag.component';
import { OwnDayComponent } from '../own-day/own-day.component';
import { LONGEST_PLACE, MAX_EVENT_NAME } from '../shared/event-limits';
import { DayTimeInputComponent } from '../shared/period-input/day-time-input.component';
import { PeriodInputComponent } from '../shared/period-input/period-input.component';
import { ZoneTimesComponent } from '../zones/zone-times.component';
import { ZonesButtonComponent } from '../zones/zones-button.component';
import { CommonTimeComponent } from './common-time.component';
import { InviteesComponent } from './invitees.component';
import type { CreateEventEvent, CreateEventView } from './create-event.view-model';
import { EventDraftService } from './event-draft.service';

/** The form of a new meeting or video call. The frame around it has the buttons. */
@Component({
  selector: 'kiv-create-event-lib-tab',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    CommonTimeComponent,
    InviteesComponent,
    DayTimeInputComponent,
    FileFormControlComponent,
    FormFieldModule,
    MatButton,
    MatIcon,
    OwnDayComponent,
    PeriodInputComponent,
    ReactiveFormsModule,
    SlideToggleModule,
    TabsModule,
    TagComponent,
    ZonesButtonComponent,
    ZoneTimesComponent,
  ],
  templateUrl: './create-event.component.html',
  styleUrl: './create-event.component.scss',
})
export class CreateEventComponent {
  protected readonly draft = inject(EventDraftService);

  readonly view = input.required<CreateEventView>();
  readonly action = output<CreateEventEvent>();

  protected readonly longestName = MAX_EVENT_NAME;
  protected readonly longestPlace = LONGEST_PLACE;
  protected readonly longestCall = LONGEST_CALL;
  protected readonly photoOptions: UploadOptions = {
    tempFileType: TempFileType.GENERIC,
    constraints: { mimeType: [MimeType.JPG, MimeType.PNG, MimeType.GIF] },
  };

  /** To leave the form would end the upload of the photo. */
  protected isUploading(): boolean {
    return this.draft.form.controls.photo.invalid;
  }
}
