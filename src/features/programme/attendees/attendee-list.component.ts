/*
 * Connects the attendee list template to its view model. The session id flows in through the view
 * model's params, and the finished view comes back as a signal for the template. The view model is
 * provided here, so each list on screen has its own scroll and search state, which ends with the
 * component. The class itself handles just the keyboard focus after a removal.
 */
import { ChangeDetectionStrategy, Component, ElementRef, inject, input } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import type { OrgEventId } from '@core/ids/org-ids';
import { CardHoverDirective } from '@features/participants/shared/card/card-hover.directive';
import { EmptyStateComponent } from '@ui-kit/list-states/empty-state.component';
import { LoadErrorComponent } from '@ui-kit/list-states/load-error.component';
import { PersonComponent } from '@ui-kit/people/person.component';
import { SearchInputComponent } from '@ui-kit/search-input/search-input.component';
import { TagComponent } from '@ui-kit/tags/tag.component';
import { VirtualScrollForDirective } from '@ui-kit/virtual-scroll/virtual-scroll-for.directive';
import { VirtualScrollViewportComponent } from '@ui-kit/virtual-scroll/virtual-scroll-viewport.component';
import { AttendeeCountComponent } from './attendee-count.component';
import { AttendeeListViewModel, type AttendeeRow } from './attendee-list.view-model';

/** The attendees of a session. The parent must limit its height, so that the rows can scroll. */
@Component({
  selector: 'kiv-lecture-participant-lib-attendee-list',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    CardHoverDirective,
    AttendeeCountComponent,
    EmptyStateComponent,
    LoadErrorComponent,
    MatIcon,
    MatIconButton,
    PersonComponent,
    SearchInputComponent,
    TagComponent,
    VirtualScrollForDirective,
    VirtualScrollViewportComponent,
  ],
  providers: [AttendeeListViewModel],
  templateUrl: './attendee-list.component.html',
  styleUrl: './attendee-list.component.scss',
  host: { tabindex: '-1' },
})
export class AttendeeListComponent {
  readonly orgEventId = input.required<OrgEventId>();

  protected readonly viewModel = inject(AttendeeListViewModel);
  /**
   * Undefined until the view model first emits, so the template has to cope with a missing view.
   */
  protected readonly view = toSignal(this.viewModel.view);
  /**
   * Identifies a row by its person, because the view model builds new row objects for each view.
   */
  protected readonly idOf = (row: AttendeeRow) => row.orgProfileId;

  constructor() {
    this.viewModel.params.bind(() => ({ orgEventId: this.orgEventId() }));
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    // The focused button disappears with its row, so focus moves to the host, which tabindex -1
    // makes focusable from code. Without preventScroll the browser could scroll the list to the
    // host.
    this.viewModel.removed.pipe(takeUntilDestroyed()).subscribe(() => element.focus({ preventScroll: true }));
  }
}
