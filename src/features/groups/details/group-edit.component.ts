import { ChangeDetectionStrategy, Component, computed, effect, inject, input } from '@angular/core';
import { outputFromObservable, toSignal } from '@angular/core/rxjs-interop';
import { FormGroup, ReactiveFormsModule } from '@angular/forms';
import { GroupEditViewModel } from './group-edit.view-model';
import { GroupFieldsComponent, groupTextControls } from './group-fields.component';

/** Changes the name and the description of a group. The frame around it has the button. */
@Component({
  selector: 'kiv-inbox-lib-group-edit',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [GroupFieldsComponent, ReactiveFormsModule],
  providers: [GroupEditViewModel],
  template: `
    <form [formGroup]="form" (ngSubmit)="submit()">
      <kiv-group-lib-fields [inert]="!view()?.group" [controls]="form.controls" />
    </form>
  `,
})
export class GroupEditComponent {
  private readonly viewModel = inject(GroupEditViewModel);
  readonly view = toSignal(this.viewModel.view);
  readonly canSubmit = computed(() => !!this.view()?.group && !this.view()?.inProgress);
  protected readonly form = new FormGroup(groupTextControls());

  readonly groupId = input.required<string>();
  readonly saved = outputFromObservable(this.viewModel.saved);

  constructor() {
    this.viewModel.params.bind(() => ({ groupId: this.groupId() }));
    effect(() => {
      const group = this.view()?.group;
      // A change by others must not replace what the user has typed.
      if (group && this.form.pristine) this.form.reset({ name: group.name, description: group.description });
    });
  }

  submit(): void {
    this.form.markAllAsTouched();
    if (this.form.valid) this.viewModel.handle({ type: 'SAVE', ...this.form.getRawValue() });
  }
}
