/*
 * Edits one part of a session: title, speakers, description, files and, where enabled, the
 * technical fields. Each control in the template passes just its own fields to change(), so an
 * edit of one does not have to know the others. The title is required as long as it is empty in
 * all languages, so a single language is enough. Nothing is drawn until a part has been set as the
 * value.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { ProfileMultiSelectComponent } from '@features/participants/shared/select/profile-multi-select.component';
import type { LecturePartEditModel } from '@repositories/lecture-form/edited-parts';
import type { CustomDataCollection } from '@repositories/organization/custom-field/custom-data';
import { CustomDataCollectionComponent } from '@ui-kit/custom-fields/custom-data-collection.component';
import { TranslatedTextareaComponent, TranslatedTextInputComponent } from '@ui-kit/translated-text/translated-text-inputs';
import { LectureFilesComponent } from '../assets/lecture-files.component';
import { CompositeControl, provideComposite } from '@ui-kit/controls/composite-control';
import type { LectureFormContext } from '../lecture-fields';

/** One part of a session. It needs a title in some language. */
@Component({
  selector: 'kiv-org-admin-lecture-lib-part-editor',
  imports: [
    CustomDataCollectionComponent,
    FormsModule,
    LectureFilesComponent,
    ProfileMultiSelectComponent,
    TranslatedTextareaComponent,
    TranslatedTextInputComponent,
  ],
  providers: provideComposite(() => PartEditorComponent),
  template: `
    @if (value(); as part) {
      <kiv-i18n-lib-translated-text-input
        i18n-label="@@unconference_lib.schedule_create.name"
        label="Title"
        [required]="part.nameSource.isEmpty()"
        [locales]="context().locales"
        [ngModel]="part.nameSource"
        (ngModelChange)="change({ nameSource: $event })"
      />
      <kiv-org-admin-profile-select-lib-multi-select
        onlySpeakers
        [orgId]="context().event.orgId"
        [ngModel]="speakerSet()"
        (ngModelChange)="change({ speakers: [...$event] })"
      >
        <ng-container i18n="@@org_admin.lecture_form.speakers">Speakers</ng-container>
      </kiv-org-admin-profile-select-lib-multi-select>
      <kiv-i18n-lib-translated-textarea
        toolbar
        i18n-label="@@org_admin.config_lib.description"
        label="Description"
        [locales]="context().locales"
        [maxlength]="10000"
        [minRows]="6"
        [ngModel]="part.descriptionSource"
        (ngModelChange)="change({ descriptionSource: $event, descriptionIsMarkdown: true })"
      />
      <kiv-org-admin-lecture-lib-lecture-file-upload
        [context]="context()"
        [ngModel]="part"
        (ngModelChange)="change({ deck: $event.deck, adminDeck: $event.adminDeck, files: $event.files })"
      />
      @if (context().isTechEnabled) {
        <kiv-custom-field-lib-custom-data-collection
          ignoreRequired
          [fieldInit]="tech"
          [ngModel]="part.customData"
          (ngModelChange)="change({ customData: $event })"
        />
      }
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--mv-4);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PartEditorComponent extends CompositeControl<LecturePartEditModel> {
  readonly context = input.required<LectureFormContext>();

  /**
   * An arrow function in a field, because the template hands it over as a value and it still has
   * to find this component's context when called elsewhere. Its identity stays the same, so the
   * binding does not change with each drawing.
   */
  protected readonly tech = (data: CustomDataCollection) => this.context().event.customFields.view('tech', data);
  /**
   * Stands between the part and the set on purpose of equality: a computed signal that yields the
   * same array does not notify its readers. Typing a title therefore leaves speakerSet as it is,
   * as long as the speakers array is carried over, and the select does not get a new model with
   * each keystroke.
   */
  private readonly speakers = computed(() => this.value()?.speakers);
  /**
   * Without a part this is an empty set, since new Set(undefined) has no entries. The template
   * spreads the selection back into an array.
   */
  protected readonly speakerSet = computed(() => new Set(this.speakers()));
}
