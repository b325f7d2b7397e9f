/*
 * Narrows a long list of keywords to those that match a search, and takes a word of the user's
 * own. The filter signal drives the found list, while the choices and the own word come from the
 * KeywordStep base class.
 */
import { ChangeDetectionStrategy, Component, computed, signal } from '@angular/core';
import { searchText } from '@core/values/search-text';
import { SearchInputComponent } from '@ui-kit/search-input/search-input.component';
import { StepFrameComponent } from '../../frame/step-frame.component';
import { KeywordChipsComponent } from './keyword-chips.component';
import { KeywordStep } from './keyword-step';
import { OwnKeywordComponent } from './own-keyword.component';

/** Asks for keywords or topics among many. */
@Component({
  selector: 'kiv-onboard-lib-step-form-multiselect',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [KeywordChipsComponent, OwnKeywordComponent, SearchInputComponent, StepFrameComponent],
  templateUrl: './multiselect.component.html',
  styleUrl: './keywords.scss',
})
export class OnboardStepMultiselectComponent extends KeywordStep {
  protected readonly filter = signal('');
  protected readonly found = computed(() => {
    const text = searchText(this.filter());
    // Both sides go through searchText, so they are compared in the same form. An empty text is
    // part of every label and keeps all choices.
    return this.choices().filter(({ label }) => searchText(label).includes(text));
  });

  protected setOwnWord(word: string): void {
    this.ownWord.set(word);
    // Ends the search, so that the list is no longer narrowed by it.
    this.filter.set('');
  }
}
