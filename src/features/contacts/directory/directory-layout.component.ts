/*
 * Draws the directory from one `DirectoryView` and sends whatever the user does out as a
 * `ContactDirectoryEvent`. It keeps no search text or category itself: a change goes up as an
 * event, through the parent to its view model, and comes back down as a new view. The page and the
 * popup both wrap it and differ in the flags they set.
 */
import { booleanAttribute, ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { MatButton, MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { CardHoverDirective } from '@features/participants/shared/card/card-hover.directive';
import { ChooseByPressDirective } from '@ui-kit/controls/choose-by-press.directive';
import { ButtonToggleModule } from '@ui-kit/material/button-toggle';
import { EmptyStateComponent } from '@ui-kit/list-states/empty-state.component';
import { LoadErrorComponent } from '@ui-kit/list-states/load-error.component';
import { LoadingPeopleComponent } from '@ui-kit/people/loading-people.component';
import { PersonComponent } from '@ui-kit/people/person.component';
import { SearchInputComponent } from '@ui-kit/search-input/search-input.component';
import { VirtualScrollForDirective } from '@ui-kit/virtual-scroll/virtual-scroll-for.directive';
import { LetterListComponent } from '../shared/letters/letter-list.component';
import { addLabels, type ContactDirectoryEvent, type DirectoryRow, type DirectoryView } from './directory.view-model';
import { GroupRowComponent } from './group-row.component';

/** The user's contacts or groups, by letter. Fills its flex parent, which needs a limited height. */
@Component({
  selector: 'kiv-directory-lib-directory-layout',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    CardHoverDirective,
    ButtonToggleModule,
    ChooseByPressDirective,
    EmptyStateComponent,
    GroupRowComponent,
    LetterListComponent,
    LoadErrorComponent,
    LoadingPeopleComponent,
    MatButton,
    MatIcon,
    MatIconButton,
    PersonComponent,
    SearchInputComponent,
    VirtualScrollForDirective,
  ],
  templateUrl: './directory-layout.component.html',
  styleUrl: './directory-layout.component.scss',
})
export class DirectoryLayoutComponent {
  readonly view = input.required<DirectoryView>();
  /** The search field takes the focus when it appears. */
  readonly focusesSearch = input(false, { transform: booleanAttribute });
  /** The list returns to its place when the user comes back. */
  readonly keepsPlace = input(false, { transform: booleanAttribute });
  /**
   * Nothing is carried out here. The parent has to pass each event to its view model's `handle`,
   * or the controls have no effect.
   */
  readonly action = output<ContactDirectoryEvent>();

  /**
   * A template reaches only members of its class, so the module's constant needs this field.
   */
  protected readonly addLabels = addLabels;
  /**
   * Contacts and groups both have a chat id, so one function identifies the rows even when a
   * search puts both kinds into one array.
   */
  protected readonly idOf = (row: DirectoryRow) => row.chatId;
}
