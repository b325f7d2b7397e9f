import { ChangeDetectionStrategy, Component, inject, Injector, input } from '@angular/core';
import type { FormControl } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { loadPressed } from '@core/lazy-load/load-pressed';

/** Below a select of speakers: enters one who is not in the event yet, and chooses them. */
@Component({
  selector: 'mv-new-speaker-button',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatButton, MatIcon],
  template: `
    <button matButton type="button" (click)="add()">
      <mat-icon svgIcon="kiv-plus" />
      <ng-container i18n="@@org_admin.person_form.new_speaker">New speaker</ng-container>
    </button>
  `,
})
export class NewSpeakerButtonComponent {
  private readonly injector = inject(Injector);

  readonly orgId = input.required<string>();
  /** Its value has the profile ids of the chosen speakers. */
  readonly control = input.required<FormControl<ReadonlySet<string>>>();

  protected async add(): Promise<void> {
    // The speaker's form can open the one of a session, which has this button.
    const code = await loadPressed(() => import('./form/person-form.service'));
    const id = code && (await this.injector.get(code.PersonFormService).addSpeaker(this.orgId()));
    if (!id) return;
    const control = this.control();
    control.setValue(new Set([...control.value, id.profileId]));
    control.markAsDirty();
  }
}
