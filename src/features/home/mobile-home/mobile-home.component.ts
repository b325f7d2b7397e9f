import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatIcon } from '@angular/material/icon';
import { showMobileHeader } from '@navigation/mobile/show-mobile-header';
import { ScrollRestoreDirective } from '@ui-kit/layout/scroll-restore.directive';
import { TilesDirective } from '@ui-kit/layout/tiles.directive';
import { EmptyStateComponent } from '@ui-kit/list-states/empty-state.component';
import { FailureNoteDirective } from '@ui-kit/list-states/failure-note.directive';
import { NagCardsComponent } from '@features/nag/shared/nag-cards.component';
import { HighlightLecturesComponent } from '@features/programme/shared/highlights/highlight-lectures.component';
import { CompaniesComponent } from '../companies/companies.component';
import { FavoritesComponent } from '../favorites/favorites.component';
import { SpeakersComponent } from '../speakers/speakers.component';
import { MobileHomeViewModel } from './mobile-home.view-model';
import { registerTileIcons } from './tile-icons';

/**
 * The home of an event on a phone: current sessions, the user's reminders, a link to each of the event's tabs, the user's favourites, the
 * top speakers, and the logos of its companies.
 */
@Component({
  selector: 'kiv-home-lib-mobile-home-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    CompaniesComponent,
    EmptyStateComponent,
    FailureNoteDirective,
    FavoritesComponent,
    HighlightLecturesComponent,
    MatIcon,
    NagCardsComponent,
    ScrollRestoreDirective,
    SpeakersComponent,
    TilesDirective,
  ],
  providers: [MobileHomeViewModel],
  templateUrl: './mobile-home.component.html',
  styleUrl: './mobile-home.component.scss',
})
export class MobileHomeComponent {
  protected readonly viewModel = inject(MobileHomeViewModel);
  protected readonly view = toSignal(this.viewModel.view, { requireSync: true });

  constructor() {
    registerTileIcons();
    showMobileHeader(() => this.view().header);
  }
}
