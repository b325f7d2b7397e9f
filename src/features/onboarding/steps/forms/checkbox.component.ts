import { ChangeDetectionStrategy, Component } from '@angular/core';
import { StepFrameComponent } from '../../frame/step-frame.component';
import { ChoicesComponent } from './choices.component';
import { KeywordStep } from './keyword-step';
import { OwnKeywordComponent } from './own-keyword.component';

/** Asks for keywords among a few. */
@Component({
  selector: 'kiv-onboard-lib-step-form-checkbox',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ChoicesComponent, OwnKeywordComponent, StepFrameComponent],
  template: `
    <kiv-onboard-lib-step-frame
      [view]="view()"
      [isSkipDisabled]="isIncomplete()"
      [isNextDisabled]="isIncomplete()"
      (action)="action.emit($event)"
      (next)="submit()"
    >
      <h1>{{ form().title }}</h1>
      <p class="hint" aria-live="polite">{{ hint() }}</p>
      <kiv-onboard-lib-choices
        [isMultiple]="true"
        [choices]="choices()"
        [chosen]="chosen()"
        [isFull]="isFull()"
        [label]="form().title"
        (choose)="toggle($event)"
      />
      @if (ownKey()) {
        <kiv-onboard-lib-own-keyword [word]="ownWord()" [isDisabled]="isFull() && !ownWord()" (wordChange)="ownWord.set($event)" />
      }
    </kiv-onboard-lib-step-frame>
  `,
  styleUrl: './keywords.scss',
})
export class OnboardStepCheckboxComponent extends KeywordStep {}
