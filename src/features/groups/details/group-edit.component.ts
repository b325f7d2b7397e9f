/*
 * Fills a form from the group in the view model's view and sends it back as a SAVE event. The
 * surrounding frame reads view and canSubmit, calls submit and listens to saved. The fields are
 * inert until there is a group to edit.
 */
import { ChangeDetectionStrategy, Component, computed, effect, inject, input, untracked } from '@angular/core';
import { outputFromObservable, toSignal } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule } from '@angular/forms';
import { GroupEditViewModel, newGroupTextForm } from './group-edit.view-model';
import { GroupFieldsComponent } from './group-fields.component';

/** Changes the name and the description of a group. The frame around it has the button. */
@Component({
  selector: 'kiv-inbox-lib-group-edit',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [GroupFieldsComponent, ReactiveFormsModule],
  providers: [GroupEditViewModel],
  template: `
    <form [formGroup]="form.group" (ngSubmit)="submit()">
      @let controls = form.group.controls;
      <kiv-group-lib-fields [inert]="!view()?.group" [controls]="{ name: controls.name, description: controls.description }" />
    </form>
  `,
})
export class GroupEditComponent {
  private readonly viewModel = inject(GroupEditViewModel);
  readonly view = toSignal(this.viewModel.view);
  protected readonly form = newGroupTextForm();
  /**
   * Treats no two values as equal, so each edit reaches canSubmit.
   */
  private readonly edits = toSignal(this.form.edits, { equal: () => false });
  readonly canSubmit = computed(() => {
    // The dirty flag is no signal; without this read, typing would not update canSubmit.
    this.edits();
    return this.form.group.dirty && !!this.view()?.group && !this.view()?.inProgress;
  });

  readonly groupId = input.required<string>();
  readonly saved = outputFromObservable(this.viewModel.saved);

  constructor() {
    this.viewModel.params.bind(() => ({ groupId: this.groupId() }));
    effect(() => {
      const group = this.view()?.group;
      // Untracked, so that only the view runs this effect and not signals read while the form is
      // filled.
      if (group) untracked(() => this.form.follow(group));
    });
  }

  submit(): void {
    if (!this.canSubmit()) return;
    // Validity is not part of canSubmit: pressing the button on an invalid form marks its fields
    // as touched and sends nothing.
    this.form.group.markAllAsTouched();
    if (this.form.group.valid) this.viewModel.handle({ type: 'SAVE', form: this.form });
  }
}
