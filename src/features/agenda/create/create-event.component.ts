import { LiveAnnouncer } from '@angular/cdk/a11y';
import { ChangeDetectionStrategy, Component, computed, effect, inject, input, output } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { MimeType } from '@core/values/mime-type';
import { TempFileType } from '@repositories/file/temp-file.api';
import { labelOf } from '@ui-kit/controls/label-of';
import { FileFormControlComponent, type UploadOptions } from '@ui-kit/file-upload/form-control.component';
import { FormFieldModule } from '@ui-kit/material/form-field';
import { SlideToggleModule } from '@ui-kit/material/slide-toggle';
import { TabsModule } from '@ui-kit/material/tabs';
import { TagComponent } from '@ui-kit/tags/tag.component';
import { MAX_EVENT_NAME } from '../shared/event-limits';
import { DayTimeInputComponent } from '../shared/period-input/day-time-input.component';
import { PeriodInputComponent } from '../shared/period-input/period-input.component';
import { ContactMultiSelectComponent } from './contact-multi-select.component';
import type { CreateEventEvent, CreateEventView } from './create-event.view-model';
import { EventDraftService } from './event-draft.service';

/** The form of a new meeting or video call. The frame around it has the buttons. */
@Component({
  selector: 'kiv-create-event-lib-tab',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    ContactMultiSelectComponent,
    DayTimeInputComponent,
    FileFormControlComponent,
    FormFieldModule,
    MatButton,
    MatIcon,
    PeriodInputComponent,
    ReactiveFormsModule,
    SlideToggleModule,
    TabsModule,
    TagComponent,
  ],
  templateUrl: './create-event.component.html',
  styleUrl: './create-event.component.scss',
})
export class CreateEventComponent {
  protected readonly draft = inject(EventDraftService);

  readonly view = input.required<CreateEventView>();
  readonly action = output<CreateEventEvent>();

  protected readonly clashLabel = $localize`:@@create_event_lib.clash:At the same time`;
  protected readonly longestName = MAX_EVENT_NAME;
  protected readonly photoOptions: UploadOptions = {
    tempFileType: TempFileType.GENERIC,
    constraints: { mimeType: [MimeType.JPG, MimeType.PNG, MimeType.GIF] },
  };

  constructor() {
    const announcer = inject(LiveAnnouncer);
    const clashes = computed(() => this.view().neighbours.flatMap(({ isClash, name }) => (isClash ? name : [])));
    const text = computed(() => clashes().join(', '));
    effect(() => text() && void announcer.announce(labelOf(this.clashLabel, text())));
  }

  /** To leave the form would end the upload of the photo. */
  protected isUploading(): boolean {
    return this.draft.form.controls.photo.invalid;
  }
}
