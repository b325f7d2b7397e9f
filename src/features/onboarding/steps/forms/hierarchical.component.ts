/*
 * Groups the keywords of a hierarchical question into sections that can be opened, and leaves
 * limits, selection and submission to the base class. Each section carries its own choices, along
 * with whether one of them is chosen now and whether it starts open.
 */
import { ChangeDetectionStrategy, Component, computed } from '@angular/core';
import { MatExpansionModule } from '@angular/material/expansion';
import { MatIcon } from '@angular/material/icon';
import { StepFrameComponent } from '../../frame/step-frame.component';
import { KeywordChipsComponent } from './keyword-chips.component';
import { KeywordStep } from './keyword-step';
import { OwnKeywordComponent } from './own-keyword.component';

/** Asks for keywords in sections. */
@Component({
  selector: 'kiv-onboard-lib-step-form-hierarchical',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [KeywordChipsComponent, MatExpansionModule, MatIcon, OwnKeywordComponent, StepFrameComponent],
  templateUrl: './hierarchical.component.html',
  styleUrls: ['./keywords.scss', './hierarchical.component.scss'],
})
export class OnboardStepHierarchicalComponent extends KeywordStep {
  protected readonly sections = computed(() => {
    const form = this.form();
    // The base class admits other kinds of forms too, and those have no sections.
    const sections = form.kind === 'OnboardFormHierarchicalKeyword' ? form.sections : [];
    return sections.map(({ title, keywords }, index) => {
      // A section without keywords offers its own title as the one keyword.
      const offered = keywords.length ? keywords : [title];
      const hasOneOf = (chosen: readonly string[]) => offered.some((it) => chosen.includes(it));
      return {
        ...this.choiceOf(title),
        choices: offered.map((it) => this.choiceOf(it)),
        isChosen: hasOneOf(this.chosen()),
        isOpenAtFirst: !index || hasOneOf(this.known()),
      };
    });
  });
}
