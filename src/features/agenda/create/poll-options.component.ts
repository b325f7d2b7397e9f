import { ChangeDetectionStrategy, Component, computed, inject, output } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule } from '@angular/forms';
import { isVideocall } from '@repositories/organization/event-type';
import { TimeListComponent } from '../times/time-list.component';
import { EventDraftService } from './event-draft.service';

/** The times on which the participants of a new meeting can vote. The frame around it has the buttons. */
@Component({
  selector: 'kiv-create-event-lib-make-suggestions',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ReactiveFormsModule, TimeListComponent],
  template: `
    <form [formGroup]="form">
      <kiv-period-collection-editor formControlName="times" [isVideoCall]="isVideoCall" [name]="name" />
    </form>
  `,
})
export class PollOptionsComponent {
  private readonly draft = inject(EventDraftService);
  readonly saved = output();

  protected readonly form = new FormGroup({ times: new FormControl(this.draft.optionsToChange(), { nonNullable: true }) });
  protected readonly isVideoCall = isVideocall(this.draft.state.value.eventType);
  protected readonly name = this.draft.form.controls.name.value;
  private readonly changes = toSignal(this.form.events);
  /** For the frame's button. */
  readonly canSave = computed(() => {
    this.changes();
    return this.form.valid;
  });

  save(): void {
    if (this.form.invalid) return;
    this.draft.setOptions(this.form.getRawValue().times);
    this.saved.emit();
  }
}
