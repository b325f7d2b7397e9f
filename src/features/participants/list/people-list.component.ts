/*
 * Supplies the template with the people, the choice between the two layouts, and the text and
 * button for an empty list. The page passes in the view and the element that scrolls, and gets the
 * events back through `action`. Which text shows depends on the reason that the results give, the
 * current filter and what is known about keywords. The event of the button is then derived from
 * the chosen text, so the two have to be changed together.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { ParticipantListFilter } from '@navigation/screens/participant-lib-route.service';
import { DirectoryCardsDirective } from '@ui-kit/directory/directory-cards.directive';
import { DirectoryListComponent, type EmptyText } from '@ui-kit/directory/directory-list.component';
import { FavoriteMemoComponent } from '@ui-kit/favorites/favorite-memo.component';
import type { PositionQuery } from '@ui-kit/virtual-scroll/virtual-scroll-viewport.component';
import type { Observable } from 'rxjs';
import type { FoundPerson } from '../data/participant-search.service';
import { RegisterToMeetComponent } from '../shared/register-to-meet.component';
import { ParticipantCardComponent } from './participant-card.component';
import type { ParticipantListEvent, ParticipantListView } from './participant-list.view-model';
import { ParticipantRowComponent } from './participant-row.component';

/**
 * The type demands an entry for each filter, so a new filter does not compile until it has a text.
 * The entry for the best matches is also recognised by identity further down.
 */
const emptyTexts: Readonly<Record<ParticipantListFilter | 'NO_FAVORITES' | 'NO_KEYWORDS' | 'NO_MATCH', EmptyText>> = {
  NO_FAVORITES: {
    heading: $localize`:@@participant_lib.list.no_favorites:No favourites yet`,
    text: $localize`:@@participant_lib.list.no_favorites_text:Press the star beside a person to find them here.`,
  },
  NO_MATCH: {
    heading: $localize`:@@participant_lib.list.no_match:Nobody found`,
    text: $localize`:@@participant_lib.list.no_match_text:Try other words, or fewer of them.`,
    button: $localize`:@@participant_lib.list.show_all:Show everybody`,
  },
  [ParticipantListFilter.ALL]: {
    heading: $localize`:@@participant_lib.list.nobody:Nobody here yet`,
    text: $localize`:@@participant_lib.list.nobody_text:People appear here as soon as they join the event.`,
  },
  [ParticipantListFilter.BEST_MATCHES]: {
    heading: $localize`:@@participant_lib.list.no_matches:No matches yet`,
    text: $localize`:@@participant_lib.list.no_matches_text:Say in your profile what you offer and what you are looking for, and we will find people who match.`,
    button: $localize`:@@participant_lib.contact.edit:Edit profile`,
  },
  NO_KEYWORDS: {
    heading: $localize`:@@participant_lib.list.no_keywords:No matches`,
    text: $localize`:@@participant_lib.list.no_keywords_text:The profiles of this event do not say what people offer and what they are looking for.`,
  },
  [ParticipantListFilter.SPEAKERS_MODERATORS]: {
    heading: $localize`:@@participant_lib.list.no_speakers:No speakers yet`,
    text: $localize`:@@participant_lib.list.no_speakers_text:They appear here as soon as the organisers publish them.`,
  },
};

/**
 * Takes the place of the button label of NO_MATCH outside the list of everybody.
 */
const clearSearch = $localize`:@@participant_lib.list.clear_search:Clear search`;

/** The list itself, as the pages of both devices show it: cards on a desktop, rows on a phone. */
@Component({
  selector: 'kiv-participant-lib-people-list',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    DirectoryCardsDirective,
    DirectoryListComponent,
    FavoriteMemoComponent,
    ParticipantCardComponent,
    ParticipantRowComponent,
    RegisterToMeetComponent,
  ],
  templateUrl: './people-list.component.html',
  styles: `
    .sheet {
      border-radius: var(--mv-r-l);
      background: var(--mv-sheet);
    }
  `,
})
export class PeopleListComponent {
  readonly view = input.required<ParticipantListView>();
  /** The part of the page that scrolls. */
  readonly scroller = input.required<HTMLElement>();
  /**
   * Handed through from the view model, whose search provides it.
   */
  readonly scrollPosition = input.required<Observable<PositionQuery<readonly FoundPerson[]>>>();
  readonly action = output<ParticipantListEvent>();

  protected readonly isPhone = inject(DeviceDetectService).isPhone;
  /**
   * The order of the checks matters, from the most specific reason to the general one. For the
   * best matches, an event without keywords gives NO_KEYWORDS, which has no button, as editing the
   * profile would not help. If there are keywords but the user has said nothing, the text with
   * "Edit profile" shows, even when a search is active.
   */
  protected readonly empty = computed((): EmptyText | undefined => {
    const { people, query, hasKeywords, hasSaidNothing } = this.view();
    // Without a reason the list is not empty, and the result is undefined. Missing favourites come
    // before any check of the filter, which does not matter while they show.
    if (!people.empty || people.empty === 'NO_FAVORITES') return people.empty && emptyTexts[people.empty];
    // Other words would find nobody either.
    if (query.filter === ParticipantListFilter.BEST_MATCHES && (!hasKeywords || hasSaidNothing))
      return emptyTexts[hasKeywords ? query.filter : 'NO_KEYWORDS'];
    // NONE stands for a list without people, so the text of the filter fits; what remains is a
    // search that found nobody.
    if (people.empty === 'NONE') return emptyTexts[query.filter];
    // In the other lists, there may be nobody without the search either.
    return query.filter === ParticipantListFilter.ALL ? emptyTexts.NO_MATCH : { ...emptyTexts.NO_MATCH, button: clearSearch };
  });
  /**
   * Compares objects, not contents, so `empty` must return the entry of the best matches itself.
   * With a copy, the button "Edit profile" would send SHOW_ALL.
   */
  protected readonly emptyEvent = computed((): ParticipantListEvent =>
    this.empty() === emptyTexts[ParticipantListFilter.BEST_MATCHES]
      ? { type: 'EDIT_PROFILE' }
      : { type: 'DIRECTORY', action: { type: 'SHOW_ALL' } },
  );
  /**
   * The same id that a click or a change of a favourite carries.
   */
  protected readonly id = ({ profile }: FoundPerson) => profile.orgProfileId;
}
