import { ChangeDetectionStrategy, Component, effect, inject, input, output } from '@angular/core';
import { outputFromObservable, toSignal } from '@angular/core/rxjs-interop';
import { FormGroup, ReactiveFormsModule } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { GroupEditViewModel } from './group-edit.view-model';
import { GroupFieldsComponent, groupTextControls } from './group-fields.component';

/** Changes the name and the description of a group. */
@Component({
  selector: 'kiv-inbox-lib-group-edit',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [GroupFieldsComponent, MatButton, ReactiveFormsModule],
  providers: [GroupEditViewModel],
  template: `
    <form [formGroup]="form" (ngSubmit)="submit()">
      <kiv-group-lib-fields [inert]="!view()?.group" [controls]="form.controls" />
      @if (view()?.error; as error) {
        <p class="mv-error-note" role="alert">{{ error }}</p>
      }
      <div class="buttons">
        <button matButton type="button" (click)="canceled.emit()" i18n="@@cancel">Cancel</button>
        <button matButton="filled" [disabled]="!view()?.group" [attr.aria-busy]="view()?.inProgress" i18n="@@save">Save</button>
      </div>
    </form>
  `,
  styles: `
    form {
      display: grid;
      gap: var(--mv-4);
    }

    .buttons {
      display: flex;
      justify-content: end;
      gap: var(--mv-2);
    }
  `,
})
export class GroupEditComponent {
  protected readonly viewModel = inject(GroupEditViewModel);
  protected readonly view = toSignal(this.viewModel.view);
  protected readonly form = new FormGroup(groupTextControls());

  readonly groupId = input.required<string>();
  readonly saved = outputFromObservable(this.viewModel.saved);
  readonly canceled = output();

  constructor() {
    this.viewModel.params.bind(() => ({ groupId: this.groupId() }));
    effect(() => {
      const group = this.view()?.group;
      // A change by others must not replace what the user has typed.
      if (group && this.form.pristine) this.form.reset({ name: group.name, description: group.description });
    });
  }

  protected submit(): void {
    this.form.markAllAsTouched();
    if (this.form.valid) this.viewModel.handle({ type: 'SAVE', ...this.form.getRawValue() });
  }
}
