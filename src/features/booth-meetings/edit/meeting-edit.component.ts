/*
 * Shows a meeting and holds the exhibitor's choice of a staff member and a location in a form; it
 * asks no service itself. The view comes in as an input, an effect carries the stored answer into
 * the form, and `save` emits what the form holds. In place of a meeting the view may have the
 * reason why there is none, and the form is then left as it is.
 */
import { ChangeDetectionStrategy, Component, computed, effect, input, output, untracked } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { MatOption, MatSelect } from '@angular/material/select';
import { EventType } from '@repositories/organization/event-type';
import { PortraitComponent } from '@ui-kit/images/portrait.component';
import { LoadErrorComponent } from '@ui-kit/list-states/load-error.component';
import { FormFieldModule } from '@ui-kit/material/form-field';
import { TagComponent } from '@ui-kit/tags/tag.component';
import { EventZoneComponent } from '../shared/event-zone.component';
import type { MeetingEditEvent, MeetingEditView } from './meeting-edit.view-model';

/** Who wants to meet the exhibitor, when and why, and what the exhibitor answers. */
@Component({
  selector: 'kiv-edit-event-booth-lib-edit-event',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    EventZoneComponent,
    FormFieldModule,
    LoadErrorComponent,
    MatButton,
    MatIcon,
    MatOption,
    MatSelect,
    PortraitComponent,
    ReactiveFormsModule,
    TagComponent,
  ],
  templateUrl: './meeting-edit.component.html',
  styleUrl: './meeting-edit.component.scss',
})
export class MeetingEditComponent {
  readonly view = input.required<MeetingEditView>();
  readonly action = output<MeetingEditEvent>();

  /**
   * A string here is an absence, not a meeting.
   */
  protected readonly meeting = computed(() => {
    const { meeting } = this.view();
    return typeof meeting === 'string' ? undefined : meeting;
  });
  protected readonly isCall = computed(() => this.meeting()?.eventType === EventType.PHONE_BOOTH);
  protected readonly form = new FormGroup({
    staff: new FormControl('', { nonNullable: true }),
    mapFeatureId: new FormControl('', { nonNullable: true }),
  });

  constructor() {
    // When another admin answers the meeting meanwhile, fields that the user has not changed get the new values.
    effect(() => {
      const answer = this.meeting()?.answer;
      // Only a new meeting should run the effect; signals read while the form is being set must
      // not become its dependencies.
      if (answer) untracked(() => this.follow(answer));
    });
  }

  /**
   * Somebody who has left the staff can still be the selected value. If that is "luca", an empty
   * staff id is emitted in its place, while the location goes out unchanged.
   */
  protected save(): void {
    const answer = this.form.getRawValue();
    const isGone = this.meeting()?.availableStaff.some((it) => it.isGone && it.id === answer.staff);
    this.action.emit({ type: 'SAVE', answer: isGone ? { ...answer, staff: '' } : answer });
  }

  /**
   * Setting a value from code leaves a control pristine, so an untouched field goes on following
   * later updates, and one the user has changed stops doing so.
   */
  private follow({ staff, mapFeatureId }: { readonly staff: string; readonly mapFeatureId: string }): void {
    const { controls } = this.form;
    if (controls.staff.pristine) controls.staff.setValue(staff);
    if (controls.mapFeatureId.pristine) controls.mapFeatureId.setValue(mapFeatureId);
  }
}
