/*
 * Edits the assets of a session as one form value, shared by the nested file control and up to two
 * checkboxes. Nothing is shown until there is a value. The file control is given the whole value,
 * but only its three file fields are taken from what it reports; each checkbox likewise passes
 * just its own field to `change`.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { MatCheckbox } from '@angular/material/checkbox';
import { CompositeControl, provideComposite } from '@ui-kit/controls/composite-control';
import type { LectureFormContext, LectureFormValue } from '../lecture-fields';
import { LectureFilesComponent } from './lecture-files.component';

/** The files of the session as a whole. */
@Component({
  selector: 'kiv-org-admin-lecture-lib-subform-assets',
  imports: [FormsModule, LectureFilesComponent, MatCheckbox],
  providers: provideComposite(() => LectureAssetsComponent),
  template: `
    @if (value(); as value) {
      <kiv-org-admin-lecture-lib-lecture-file-upload
        [context]="context()"
        [ngModel]="value"
        (ngModelChange)="change({ deck: $event.deck, adminDeck: $event.adminDeck, files: $event.files })"
      />
      @if (context().event.isLectureFilesEnabled) {
        <mat-checkbox
          i18n="@@org_admin.lecture_form.is_deck_enabled"
          [ngModel]="value.isDeckEnabled"
          (ngModelChange)="change({ isDeckEnabled: $event })"
          >Speakers can upload original slide deck (internal use only)</mat-checkbox
        >
      }
      @if (context().event.customFields.groups.hasTech) {
        <mat-checkbox
          i18n="@@org_admin.lecture_form.is_tech_enabled"
          [ngModel]="value.isCustomDataEnabled"
          (ngModelChange)="change({ isCustomDataEnabled: $event })"
          >Speakers are asked for their technical requirements</mat-checkbox
        >
      }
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
  /**
   * Its event decides which checkboxes appear: the one for the original slide deck needs lecture
   * files to be enabled, the one for technical requirements needs a group of custom fields for
   * them. A hidden checkbox reports nothing, so its field is not changed from here.
   */
  readonly context = input.required<LectureFormContext>();
}
