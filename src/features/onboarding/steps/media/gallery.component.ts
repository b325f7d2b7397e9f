/*
 * Lets the user edit the gallery within the step and saves each edit as it comes. Edits go from
 * the editor to SavedMedia, which provides the list to show, the error and the retry. The pictures
 * thus do not travel with the step, and SUBMIT carries no answers.
 */
import { ChangeDetectionStrategy, Component, computed, input, output, viewChild } from '@angular/core';
import { GalleryEditableComponent } from '@ui-kit/media-edit/gallery-editable.component';
import type { StepEvent, StepView } from '../../flow/onboard-step';
import { StepFrameComponent } from '../../frame/step-frame.component';
import { NotSavedComponent } from '@ui-kit/error-notification/not-saved.component';
import { SavedMedia } from './saved-media';

/** The pictures and recordings that the user shows in every event. */
@Component({
  selector: 'kiv-onboard-lib-step-form-gallery',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [GalleryEditableComponent, NotSavedComponent, StepFrameComponent],
  template: `
    <kiv-onboard-lib-step-frame
      [view]="view()"
      [isNextDisabled]="isBusy()"
      (action)="action.emit($event)"
      (next)="action.emit({ type: 'SUBMIT', answers: {} })"
    >
      <h1>{{ view().step.form.title }}</h1>
      <p>{{ view().step.form.text }}</p>
      @if (pictures.list(); as gallery) {
        <kiv-media-gallery-display-lib-gallery-editable [mediaGallery]="gallery" (galleryEdit)="pictures.save($event)" />
      }
      @if (pictures.error(); as error) {
        <mv-not-saved class="mv-unsaved" [error]="error" (retry)="pictures.tryAgain()" />
      }
    </kiv-onboard-lib-step-frame>
  `,
})
export class OnboardStepGalleryComponent {
  readonly view = input.required<StepView<'OnboardFormGallery'>>();
  readonly action = output<StepEvent>();

  private readonly editor = viewChild(GalleryEditableComponent);
  /**
   * SavedMedia calls inject, so it has to be created here, during construction, and not in a later
   * callback.
   */
  protected readonly pictures = new SavedMedia('gallery');
  /**
   * Holds back the next button while the editor is incomplete or a save runs. A missing editor
   * counts as complete.
   */
  protected readonly isBusy = computed(() => !!this.editor()?.isIncomplete() || this.pictures.isSaving());
}
