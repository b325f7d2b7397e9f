/*
 * Connects the template of the attendee selection to its view model, for use in the dialog and on
 * the phone page alike. The choice goes in through params, the view comes back as a signal, and
 * applied passes on the view model's success so that the surroundings can close. The host has the
 * class mv-unsaved while there are unsaved changes.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { outputFromObservable, toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { EmptyStateComponent } from '@ui-kit/list-states/empty-state.component';
import { LoadErrorComponent } from '@ui-kit/list-states/load-error.component';
import { LoadingPeopleComponent } from '@ui-kit/people/loading-people.component';
import { PersonCheckboxComponent } from '@ui-kit/people/person-checkbox.component';
import { SearchInputComponent } from '@ui-kit/search-input/search-input.component';
import { TagComponent } from '@ui-kit/tags/tag.component';
import type { RowRange } from '@ui-kit/virtual-scroll/row-layout';
import { VirtualScrollForDirective } from '@ui-kit/virtual-scroll/virtual-scroll-for.directive';
import { VirtualScrollViewportComponent } from '@ui-kit/virtual-scroll/virtual-scroll-viewport.component';
import { type AttendeeChoice, attendeeChoiceTitle } from './attendee-choice';
import { type AttendeeSelectRow, AttendeeSelectViewModel } from './attendee-select.view-model';

/** The event's participants, from which an organiser selects the session's attendees. */
@Component({
  selector: 'kiv-lecture-participant-lib-attendee-select',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    EmptyStateComponent,
    LoadErrorComponent,
    LoadingPeopleComponent,
    MatButton,
    PersonCheckboxComponent,
    SearchInputComponent,
    TagComponent,
    VirtualScrollForDirective,
    VirtualScrollViewportComponent,
  ],
  providers: [AttendeeSelectViewModel],
  templateUrl: './attendee-select.component.html',
  styleUrl: './attendee-select.component.scss',
  host: { '[class.mv-unsaved]': 'view()?.change' },
})
export class AttendeeSelectComponent {
  readonly choice = input.required<AttendeeChoice>();
  /** Emits when the backend has saved all changes. */
  readonly applied = outputFromObservable(inject(AttendeeSelectViewModel).applied);

  /**
   * The same instance that applied uses; applied is initialised first and therefore has to inject
   * it itself.
   */
  protected readonly viewModel = inject(AttendeeSelectViewModel);
  protected readonly view = toSignal(this.viewModel.view);
  /**
   * Rows are rebuilt for each view, so they are recognised by profile id.
   */
  protected readonly idOf = (row: AttendeeSelectRow) => row.profileId;
  protected readonly title = computed(() => attendeeChoiceTitle(this.choice()));

  constructor() {
    this.viewModel.params.bind(() => this.choice());
  }

  /**
   * Asks for more once the last loaded row is in range. With 40 rows, an end of 40 loads more and
   * an end of 38 does not. If isLoading is false, there is nothing left to load and the end of the
   * list is ignored.
   */
  protected loadMoreAtEnd({ end }: RowRange): void {
    const view = this.view();
    if (view?.isLoading && end === view.rows.length) this.viewModel.handle({ type: 'LOAD_MORE' });
  }
}
