/*
 * Connects the table's template to its view model and looks after the keyboard focus. The view
 * arrives as a signal, and the header and the template send their events back to the view model's
 * `handle`. Opening a session first notes the focused element, then selects the session; once the
 * details are rendered, an effect moves the focus into them, and closing gives it back.
 */
import { afterRenderEffect, ChangeDetectionStrategy, Component, computed, type ElementRef, inject, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import type { OrgEventId } from '@core/ids/org-ids';
import { PortalDrawerComponent } from '@navigation/mobile/portal-drawer.component';
import { showMobileHeader } from '@navigation/mobile/show-mobile-header';
import { PickedHintsComponent } from '@ui-kit/directory/picked-hints.component';
import { LoadErrorComponent } from '@ui-kit/list-states/load-error.component';
import { SwitchedOffComponent } from '@ui-kit/list-states/switched-off.component';
import {
  VirtualTableComponent,
  VirtualTableOverlayDirective,
  VirtualTableTopHeaderDirective,
} from '@ui-kit/virtual-table/virtual-table.component';
import { CalendarDaysComponent } from '../shared/days/calendar-days.component';
import { NoSessionsComponent } from '../filters/no-sessions.component';
import { ProgramDisplayToggleComponent } from '../filters/program-display-toggle.component';
import { QuickFilterButtonsComponent } from '../filters/quick-filter-buttons.component';
import { TimezoneSwitcherComponent } from '../filters/timezone-switcher.component';
import { TreeFiltersComponent } from '../filters/tree-filters.component';
import { ProgramCardComponent } from '../shared/card/program-card.component';
import { GridTimeLineComponent } from '../shared/grid/time-line.component';
import { MobileProgramTableViewModel } from './mobile-program-table.view-model';
import { SessionBarComponent } from './session-bar.component';

/** The programme on a phone as a table: the time runs from left to right through all days, and each room has rows of its own. */
@Component({
  selector: 'kiv-program-table-lib-mobile-view',
  imports: [
    CalendarDaysComponent,
    GridTimeLineComponent,
    LoadErrorComponent,
    MatButton,
    NoSessionsComponent,
    PickedHintsComponent,
    PortalDrawerComponent,
    ProgramCardComponent,
    ProgramDisplayToggleComponent,
    QuickFilterButtonsComponent,
    SessionBarComponent,
    SwitchedOffComponent,
    TimezoneSwitcherComponent,
    TreeFiltersComponent,
    VirtualTableComponent,
    VirtualTableOverlayDirective,
    VirtualTableTopHeaderDirective,
  ],
  providers: [MobileProgramTableViewModel],
  templateUrl: './mobile-program-table.component.html',
  styleUrl: './mobile-program-table.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MobileProgramTableComponent {
  protected readonly viewModel = inject(MobileProgramTableViewModel);
  /**
   * Undefined until the view model first emits, so readers need the `?.`.
   */
  protected readonly view = toSignal(this.viewModel.view);
  private readonly details = viewChild<ElementRef<HTMLElement>>('details');
  /**
   * A signal of its own, so that the effect below runs when another session is selected and not on
   * each new view, which would pull the focus back into the details again and again.
   */
  private readonly selectedId = computed(() => this.view()?.selected?.orgEventId);
  /** What had the focus before the details opened. */
  private opener?: HTMLElement;

  constructor() {
    showMobileHeader(
      () => this.view()?.header,
      (event) => this.viewModel.handle(event),
    );
    afterRenderEffect(() => {
      const details = this.details()?.nativeElement;
      // Without an opener the focus stays where it is. That is so when the selection was restored
      // from an earlier visit and nobody has just tapped a session.
      const opener = this.selectedId() && this.opener;
      if (!details || !opener) return;
      details.focus({ preventScroll: true });
      opener.scrollIntoView({ block: 'nearest', inline: 'nearest' }); // as the details take space from the table
    });
  }

  protected open(orgEventId: OrgEventId): void {
    // Has to be read before the event is handled, as the effect moves the focus away once the
    // details are there.
    this.opener = document.activeElement as HTMLElement;
    this.viewModel.handle({ type: 'SELECT', orgEventId });
  }

  protected close(): void {
    this.viewModel.handle({ type: 'SELECT' });
    // Scrolling is prevented so that the table stays where the user left it while the details were
    // open.
    this.opener?.focus({ preventScroll: true });
  }
}
