import { ChangeDetectionStrategy, Component, computed } from '@angular/core';
import { MatExpansionModule } from '@angular/material/expansion';
import { MatIcon } from '@angular/material/icon';
import { ChipsModule } from '@ui-kit/material/chips';
import { StepFrameComponent } from '../../frame/step-frame.component';
import { KeywordStep } from './keyword-step';
import { OwnKeywordComponent } from './own-keyword.component';

/** Asks for keywords in sections. */
@Component({
  selector: 'kiv-onboard-lib-step-form-hierarchical',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ChipsModule, MatExpansionModule, MatIcon, OwnKeywordComponent, StepFrameComponent],
  templateUrl: './hierarchical.component.html',
  styleUrls: ['./keywords.scss', './hierarchical.component.scss'],
})
export class OnboardStepHierarchicalComponent extends KeywordStep {
  protected readonly sections = computed(() => {
    const form = this.form();
    const sections = form.kind === 'OnboardFormHierarchicalKeyword' ? form.sections : [];
    return sections.map(({ title, keywords }) => {
      const offered = keywords.length ? keywords : [title];
      return { title, offered, isChosen: offered.some((it) => this.chosen().includes(it)) };
    });
  });
}
