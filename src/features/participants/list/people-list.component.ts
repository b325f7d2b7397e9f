import { ChangeDetectionStrategy, Component, computed, ElementRef, inject, input, output, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { ParticipantListFilter } from '@navigation/screens/participant-lib-route.service';
import { contentSize } from '@ui-kit/layout/content-size';
import { EmptyStateComponent } from '@ui-kit/list-states/empty-state.component';
import { LoadErrorComponent } from '@ui-kit/list-states/load-error.component';
import { VirtualScrollForDirective } from '@ui-kit/virtual-scroll/virtual-scroll-for.directive';
import { type PositionQuery, VirtualScrollViewportComponent } from '@ui-kit/virtual-scroll/virtual-scroll-viewport.component';
import { map, type Observable } from 'rxjs';
import type { FoundPerson } from '../data/participant-search.service';
import { ParticipantCardComponent } from './participant-card.component';
import type { ParticipantListEvent, ParticipantListView } from './participant-list.view-model';
import { ParticipantRowComponent } from './participant-row.component';
import { inRows } from './in-rows';

const CARD_WIDTH = 220;
const GAP = 16;

const emptyTexts = {
  NO_FAVORITES: {
    heading: $localize`:@@participant_lib.list.no_favorites:No favourites yet`,
    text: $localize`:@@participant_lib.list.no_favorites_text:Press the star beside a person to find them here.`,
  },
  NO_MATCH: {
    heading: $localize`:@@participant_lib.list.no_match:Nobody found`,
    text: $localize`:@@participant_lib.list.no_match_text:Try other words, or fewer of them.`,
  },
  [ParticipantListFilter.ALL]: {
    heading: $localize`:@@participant_lib.list.nobody:Nobody here yet`,
    text: $localize`:@@participant_lib.list.nobody_text:People show here as soon as they join the event.`,
  },
  [ParticipantListFilter.BEST_MATCHES]: {
    heading: $localize`:@@participant_lib.list.no_matches:No matches yet`,
    text: $localize`:@@participant_lib.list.no_matches_text:Say in your profile what you offer and what you are looking for, and you find people here who fit.`,
  },
  [ParticipantListFilter.SPEAKERS_MODERATORS]: {
    heading: $localize`:@@participant_lib.list.no_speakers:No speakers yet`,
    text: $localize`:@@participant_lib.list.no_speakers_text:They show here as soon as the organisers publish them.`,
  },
};

/** The list itself, as the pages of both devices show it: cards on a desktop, rows on a phone. */
@Component({
  selector: 'kiv-participant-lib-people-list',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    EmptyStateComponent,
    LoadErrorComponent,
    MatButton,
    ParticipantCardComponent,
    ParticipantRowComponent,
    VirtualScrollForDirective,
    VirtualScrollViewportComponent,
  ],
  templateUrl: './people-list.component.html',
  styleUrl: './people-list.component.scss',
  host: { '[style.--columns]': 'columns()' },
})
export class PeopleListComponent {
  readonly view = input.required<ParticipantListView>();
  /** The part of the page that scrolls. */
  readonly scroller = input.required<HTMLElement>();
  readonly scrollPosition = input.required<Observable<PositionQuery<readonly FoundPerson[]>>>();
  readonly action = output<ParticipantListEvent>();

  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  protected readonly isPhone = inject(DeviceDetectService).isPhone;
  private readonly width = toSignal(contentSize(this.element).pipe(map(() => this.element.clientWidth)), { initialValue: 0 });

  protected readonly emptyTexts = emptyTexts;
  protected readonly columns = computed(() => (this.isPhone ? 1 : Math.max(1, Math.floor((this.width() + GAP) / (CARD_WIDTH + GAP)))));
  private readonly found = computed(() => this.view().people.found);
  protected readonly rows = computed(() => (this.isPhone || this.width() ? inRows(this.found(), this.columns()) : []));
  protected readonly id = ([first]: readonly FoundPerson[]) => first?.profile.orgProfileId;

  /** The last rows are in the page, so that the next ones are wanted. */
  protected readonly isNearEnd = signal(false);

  protected draw(end: number): void {
    const count = this.rows().length;
    this.isNearEnd.set(end > count - 8);
    if (count && this.isNearEnd()) this.action.emit({ type: 'LOAD_MORE' });
  }
}
