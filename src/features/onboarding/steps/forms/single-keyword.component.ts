/*
 * Lets a listed keyword and the user's own word replace each other. Both are signals of the
 * KeywordStep base class, which also does the submitting; this class only decides what a new
 * choice clears.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { StepFrameComponent } from '../../frame/step-frame.component';
import { ChoicesComponent } from './choices.component';
import { KeywordStep } from './keyword-step';
import { OwnKeywordComponent } from './own-keyword.component';

/** Asks for one keyword, or one of the user's own in its place. */
@Component({
  selector: 'kiv-onboard-lib-step-form-single-keyword',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ChoicesComponent, OwnKeywordComponent, StepFrameComponent],
  template: `
    <kiv-onboard-lib-step-frame [view]="view()" (action)="action.emit($event)" (next)="submit()">
      <h1>{{ form().title }}</h1>
      <kiv-onboard-lib-choices [choices]="choices()" [chosen]="chosen()" [label]="form().title" (choose)="setOnly($event)" />
      @if (ownKey()) {
        <kiv-onboard-lib-own-keyword [word]="ownWord()" (wordChange)="setOwnWord($event)" />
      }
    </kiv-onboard-lib-step-frame>
  `,
})
export class OnboardStepSingleKeywordComponent extends KeywordStep {
  /**
   * Sets a list of one instead of adding to it, and drops the own word, so one answer remains.
   */
  protected setOnly(keyword: string): void {
    this.chosen.set([keyword]);
    this.ownWord.set('');
  }

  protected setOwnWord(word: string): void {
    this.ownWord.set(word);
    // Saving an empty own word only removes that word; a keyword chosen from the list stays.
    if (word) this.chosen.set([]);
  }
}
