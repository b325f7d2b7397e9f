/*
 * Lets the user pick one of the organization's categories and submits it as an answer. The view
 * supplies the earlier answer and the list to choose from; a press changes a local copy, which
 * leaves the component when the frame asks for the next step.
 */
import { ChangeDetectionStrategy, Component, computed, input, linkedSignal, output } from '@angular/core';
import { categoryLabel } from '@repositories/organization/category-label';
import type { StepEvent, StepView } from '../../flow/onboard-step';
import { StepFrameComponent } from '../../frame/step-frame.component';
import { ChoicesComponent } from './choices.component';

/** Asks for the category of participants, on which further questions can depend. */
@Component({
  selector: 'kiv-onboard-lib-step-form-category',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ChoicesComponent, StepFrameComponent],
  template: `
    <kiv-onboard-lib-step-frame
      [view]="view()"
      (action)="action.emit($event)"
      (next)="action.emit({ type: 'SUBMIT', answers: { category: category() } })"
    >
      <h1>{{ view().step.form.title }}</h1>
      <kiv-onboard-lib-choices
        [choices]="categories()"
        [chosen]="category() ? [category()!] : []"
        [label]="view().step.form.title"
        (choose)="category.set($event)"
      />
    </kiv-onboard-lib-step-frame>
  `,
})
export class OnboardStepCategoryComponent {
  readonly view = input.required<StepView<'OnboardFormCategory'>>();
  readonly action = output<StepEvent>();

  private readonly known = computed(() => this.view().answers.category);
  /**
   * Starts from the known answer and can be overwritten by a press. It falls back to the known
   * answer only when that changes, so a new view with the same category keeps the user's pick.
   */
  protected readonly category = linkedSignal(this.known);
  /**
   * Empty without an organization. A category without a label shows its key.
   */
  protected readonly categories = computed(() => {
    const { organization } = this.view();
    return (organization?.categories.toArray() ?? []).map((key) => ({ key, label: categoryLabel(organization, key) ?? key }));
  });
}
