/*
 * Holds what the template of a card needs: the person, what the list knows about everybody, and
 * the tags derived from both. Events leave through `action`, and the card changes nothing itself.
 */
import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { percentText } from '@core/locale/number-text';
import { FavoriteButtonComponent } from '@ui-kit/controls/favorite-button.component';
import { completeCard } from '@ui-kit/directory/complete-card';
import { PortraitComponent } from '@ui-kit/images/portrait.component';
import { MarkedTextComponent } from '@ui-kit/marked-text/marked-text.component';
import { TagComponent } from '@ui-kit/tags/tag.component';
import type { FoundPerson } from '../data/participant-search.service';
import { CardHoverDirective } from '../shared/card/card-hover.directive';
import { KeywordTagsComponent } from '../shared/matching/keyword-tags.component';
import type { CardContext, ParticipantCardEvent } from './participant-list.view-model';

/** A person in the list of a desktop. Without a person, a loading skeleton. */
@Component({
  selector: 'kiv-participant-lib-participant-list-card',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CardHoverDirective, FavoriteButtonComponent, KeywordTagsComponent, MarkedTextComponent, PortraitComponent, TagComponent],
  templateUrl: './participant-card.component.html',
  styleUrl: './participant-card.component.scss',
})
export class ParticipantCardComponent {
  readonly participant = input<FoundPerson>();
  /**
   * Shared by the cards of a list. Without it, a person has no keyword tags.
   */
  readonly context = input<CardContext>();
  /** The user is jumping through the list: the star and the tags are drawn only once it stops. */
  readonly isPassing = input(false);
  readonly action = output<ParticipantCardEvent>();

  protected readonly percent = percentText;
  protected readonly isComplete = completeCard(this.isPassing);
  /**
   * Empty for a skeleton, without a context, or before the card is complete, so that a fast jump
   * does not split and sort keywords for people who are merely passing. A new context, as after a
   * change of the query, computes the tags anew.
   */
  protected readonly keywords = computed(() => {
    const [participant, context] = [this.participant(), this.context()];
    return participant && context && this.isComplete() ? context.keywordsOf(participant) : [];
  });
}
