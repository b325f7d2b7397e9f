/*
 * Lets the user edit documents, and sees to it that a title still being typed is saved before the
 * step is left. Edits go to SavedMedia as they come. On next, the editor's content is compared
 * with the saved list: if they differ, it is saved first, and an effect emits SUBMIT when that
 * save has ended without an error.
 */
import { ChangeDetectionStrategy, Component, computed, effect, inject, input, output, signal, untracked, viewChild } from '@angular/core';
import { LocaleService } from '@core/locale/locale.service';
import { isSameMedia } from '@repositories/media/media-list';
import { PortfolioEditableComponent } from '@ui-kit/media-edit/portfolio-editable.component';
import type { StepEvent, StepView } from '../../flow/onboard-step';
import { StepFrameComponent } from '../../frame/step-frame.component';
import { NotSavedComponent } from '@ui-kit/error-notification/not-saved.component';
import { SavedMedia } from './saved-media';

/** The documents that the user shows in every event. */
@Component({
  selector: 'kiv-onboard-lib-step-form-portfolio',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [NotSavedComponent, PortfolioEditableComponent, StepFrameComponent],
  template: `
    <kiv-onboard-lib-step-frame
      [view]="view()"
      [isNextDisabled]="isBusy()"
      [isWaiting]="wantsNext()"
      (action)="action.emit($event)"
      (next)="next()"
    >
      <h1>{{ view().step.form.title }}</h1>
      <p>{{ view().step.form.text }}</p>
      @if (documents.list(); as portfolio) {
        <!-- The form for a title is inside the form of the step. -->
        <kiv-media-gallery-display-lib-portfolio-editable
          [view]="{ portfolio, locales: locales() }"
          (portfolioEdit)="documents.save($event)"
          (submit)="$event.stopPropagation()"
        />
      }
      @if (documents.error(); as error) {
        <mv-not-saved class="mv-unsaved" [error]="error" (retry)="documents.tryAgain()" />
      }
    </kiv-onboard-lib-step-frame>
  `,
})
export class OnboardStepPortfolioComponent {
  private readonly userLocale = inject(LocaleService).locale;

  readonly view = input.required<StepView<'OnboardFormPortfolio'>>();
  readonly action = output<StepEvent>();

  private readonly editor = viewChild(PortfolioEditableComponent);
  protected readonly documents = new SavedMedia('portfolio');
  /**
   * Without an organization, titles are written in the user's own locale.
   */
  protected readonly locales = computed(() => this.view().organization?.locales ?? [this.userLocale]);
  /**
   * A missing editor, as before the list is there, does not count as incomplete.
   */
  protected readonly isBusy = computed(() => !!this.editor()?.isIncomplete() || this.documents.isSaving());
  /** The step goes on once a title is saved that was being typed. */
  protected readonly wantsNext = signal(false);

  constructor() {
    effect(() => {
      // Reads both signals, so the effect runs again when the save ends. While nobody waits,
      // isSaving is not even read.
      if (!this.wantsNext() || this.documents.isSaving()) return;
      // Lowered before the result is looked at, so a failed save also ends the waiting. A later
      // retry that succeeds then does not move the user on by surprise.
      this.wantsNext.set(false);
      // Signals read by listeners of the action must not become dependencies of this effect.
      if (!this.documents.error()) untracked(() => this.submit());
    });
  }

  protected next(): void {
    const [typed, stored] = [this.editor()?.current(), this.documents.list()];
    // With no editor, no list or no difference there is nothing to save, and the step goes on
    // directly.
    if (!typed || !stored || isSameMedia(typed, stored)) return this.submit();
    // The effect relies on isSaving being true once this returns; otherwise it would find no save
    // running and go on before the answer.
    this.documents.save(typed);
    this.wantsNext.set(true);
  }

  private submit(): void {
    this.action.emit({ type: 'SUBMIT', answers: {} });
  }
}
