import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { MatCheckbox } from '@angular/material/checkbox';
import { OrgAdminHelpBoxComponent } from '@ui-kit/help/org-admin-help-box.component';
import { CompositeControl, provideComposite } from '../composite-control';
import type { LectureFormContext, LectureFormValue } from '../lecture-fields';
import { LectureFilesComponent } from './lecture-files.component';

/** The files of the session as a whole. */
@Component({
  selector: 'kiv-org-admin-lecture-lib-subform-assets',
  imports: [FormsModule, LectureFilesComponent, MatCheckbox, OrgAdminHelpBoxComponent],
  providers: provideComposite(() => LectureAssetsComponent),
  template: `
    <kiv-help-lib-org-admin-help-box help="LECTURE_FORM_ASSETS" />
    @if (value(); as value) {
      <kiv-org-admin-lecture-lib-lecture-file-upload
        [context]="context()"
        [ngModel]="value"
        (ngModelChange)="change({ deck: $event.deck, adminDeck: $event.adminDeck, files: $event.files })"
      />
      <mat-checkbox
        i18n="@@org_admin.lecture_form.is_deck_enabled"
        [disabled]="!context().event.isLectureFilesEnabled"
        [ngModel]="value.isDeckEnabled"
        (ngModelChange)="change({ isDeckEnabled: $event })"
        >Speakers can upload original slide deck (internal use only)</mat-checkbox
      >
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--mv-4);
    }

    /* Its box begins where the fields do. */
    mat-checkbox {
      margin-inline-start: calc((18px - var(--mat-checkbox-state-layer-size, 40px)) / 2);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LectureAssetsComponent extends CompositeControl<LectureFormValue['assets']> {
  readonly context = input.required<LectureFormContext>();
}
