/*
 * Shows the programme as a virtual list beside an open session and keeps that session in sight.
 * Inputs flow into the view model, and its view returns as rows, a time and the selected id. After
 * rendering, one effect scrolls to the selected session when the time or selection changes, and
 * another follows the first visible row to name its time zone. A click on a card is remembered
 * until the next such change, so that the list does not move when the user has picked the session
 * in it.
 */
import {
  afterRenderEffect,
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  input,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton, MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import type { OrgEventId, OrgRoomId } from '@core/ids/org-ids';
import { ClockService } from '@core/time/clock.service';
import { LoadErrorComponent } from '@ui-kit/list-states/load-error.component';
import { VirtualScrollForDirective } from '@ui-kit/virtual-scroll/virtual-scroll-for.directive';
import { type PositionQuery, VirtualScrollViewportComponent } from '@ui-kit/virtual-scroll/virtual-scroll-viewport.component';
import { Subject } from 'rxjs';
import { ProgramCardSkeletonComponent } from '../card/program-card-skeleton.component';
import { ProgramCardComponent } from '../card/program-card.component';
import type { ProgramItemEvent } from '../card/lecture-card-view';
import type { ProgramListRow } from '../data/program-list-rows';
import { ProgramSidebarViewModel } from './program-sidebar.view-model';

/** The programme in a narrow column, to go from session to session. */
@Component({
  selector: 'kiv-program-lib-program-sidebar',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    LoadErrorComponent,
    MatButton,
    MatIcon,
    MatIconButton,
    ProgramCardComponent,
    ProgramCardSkeletonComponent,
    VirtualScrollForDirective,
    VirtualScrollViewportComponent,
  ],
  providers: [ProgramSidebarViewModel],
  templateUrl: './program-sidebar.component.html',
  styleUrl: './program-sidebar.component.scss',
})
export class ProgramSidebarComponent {
  readonly orgId = input.required<string>();
  /** The session whose page is open. */
  readonly selected = input<OrgEventId>();
  readonly isBackButtonVisible = input(true);
  /** Lists only the sessions of this room. */
  readonly orgRoomId = input<OrgRoomId>();

  protected readonly viewModel = inject(ProgramSidebarViewModel);
  protected readonly view = toSignal(this.viewModel.view);
  private readonly here = inject(ClockService).here;
  /** Once the heading of the day, which names it too, is out of sight. */
  protected readonly zoneInView = signal<string | undefined>(undefined);
  /**
   * Carries requests to scroll; each is a function that is asked about rows.
   */
  protected readonly positions = new Subject<PositionQuery<ProgramListRow>>();
  protected readonly id = (row: ProgramListRow) => row.id;
  protected readonly kind = (row: ProgramListRow) => row.itemType;

  /** The session that the user has just opened from this list. */
  private pressed?: OrgEventId;

  /**
   * Undefined while no viewport is rendered, so readers must allow for that.
   */
  private readonly viewport = viewChild<VirtualScrollViewportComponent<ProgramListRow>>(VirtualScrollViewportComponent);

  constructor() {
    this.viewModel.params.bind(() => ({ orgId: this.orgId(), selected: this.selected(), orgRoomId: this.orgRoomId() }));
    // A string, so that new rows with the same time and selection compare as equal and cause no
    // scrolling. It stays undefined until there are rows.
    const shown = computed(() => this.view()?.rows && `${this.view()?.time} ${this.view()?.selectedId}`);
    // Runs after rendering, when the viewport can tell what is visible. Without untracked the
    // effect would also depend on that visibility and run again as the user scrolls.
    afterRenderEffect(() => shown() && untracked(() => this.revealSelected()));
    afterRenderEffect(() => {
      const first = this.viewport()?.visibility().first;
      // A heading in first place, or no row at all, clears the zone.
      this.zoneInView.set(first?.itemType === 'CARD' ? first.clock.zoneUnlike(this.here, first.day) : undefined);
    });
  }

  protected handle(action: ProgramItemEvent): void {
    // Noted before the click is passed on, as the new selection may follow from it.
    if (action.type === 'LECTURE_CLICK') this.pressed = action.orgEventId;
    this.viewModel.handle({ type: 'CARD', action });
  }

  /** Scrolls the list only if the open session is not visible, and not under the user's finger. */
  private revealSelected(): void {
    const { rows = [], selectedId } = this.view() ?? {};
    const { pressed } = this;
    // Cleared at the first look, so choosing the same session elsewhere later can scroll the list
    // again.
    this.pressed = undefined;
    // Also ends here when nothing was pressed and nothing is selected, both being undefined.
    if (pressed?.toString() === selectedId) return;
    const { first, last } = this.viewport()?.visibility() ?? {};
    const isSelected = (row: ProgramListRow) => row.itemType === 'CARD' && row.sessionId === selectedId;
    // The + 1 includes the last visible row, since slice leaves out its end: rows 4 to 9 need
    // slice(4, 10).
    if (first && last && rows.slice(rows.indexOf(first), rows.indexOf(last) + 1).some(isSelected)) return;
    // Asks only if the session is listed, as a room's list may lack it. The query gives false for
    // other rows and, in a window 900 pixels high, -300 for the selected one.
    if (rows.some(isSelected)) this.positions.next((row) => isSelected(row) && -innerHeight / 3);
  }
}
