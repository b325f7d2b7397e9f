/*
 * Lists the sessions that belong to one speaker or exhibitor. The owner goes to a view model of
 * this component's own, which sends back rows and a failure flag; cards and the retry button
 * report to it in turn. The heading appears for rows or for a failure, and rows that are there
 * stay listed below the error. The component measures its own width rather than the window's to
 * choose the layout of the cards.
 */
import { ChangeDetectionStrategy, Component, ElementRef, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import type { OrgProfileId, OrgVendorId } from '@core/ids/org-ids';
import { CardTitleComponent } from '@ui-kit/layout/card-title.component';
import { contentSize } from '@ui-kit/layout/content-size';
import { LoadErrorComponent } from '@ui-kit/list-states/load-error.component';
import { map } from 'rxjs';
import { ProgramCardComponent } from '../card/program-card.component';
import { SessionsOfViewModel } from './sessions-of.view-model';

/** In pixels: what a row of the programme needs beside its title. */
const MIN_WIDE = 600;

/** The sessions of a speaker or an exhibitor, on their page, under headings for the days. Takes no space when there are none. */
@Component({
  selector: 'kiv-lecture-list-lib-sessions-of',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CardTitleComponent, LoadErrorComponent, ProgramCardComponent],
  providers: [SessionsOfViewModel],
  template: `
    @let rows = view()?.rows;
    @if (rows?.length || view()?.hasFailed) {
      <layout-lib-card-title title="Sessions" i18n-title="@@participant_lib.lectures_card.title" />
    }
    @if (view()?.hasFailed) {
      <mv-load-error (retry)="viewModel.handle({ type: 'RETRY' })">
        <ng-container i18n="@@program_lib.list.failed">The programme could not be loaded.</ng-container>
      </mv-load-error>
    }
    @for (row of rows; track row.id) {
      @if (row.itemType === 'CARD') {
        <div class="session">
          <kiv-lecture-list-lib-program-small-card
            [item]="row.card"
            [isNarrow]="isNarrow()"
            (action)="viewModel.handle({ type: 'CARD', action: $event })"
          />
        </div>
      } @else {
        <p class="day">{{ row.clock.heading(row.day) }}</p>
      }
    }
  `,
  styles: `
    :host {
      display: block;
    }

    .day {
      padding: var(--mv-4) 0 var(--mv-1);
      color: var(--mv-muted);
      font: var(--mv-label);
    }

    .session {
      border-bottom: 1px solid var(--mv-line);
    }

    // The text lines up with that of the page; the background extends beyond it.
    kiv-lecture-list-lib-program-small-card {
      margin-inline: -20px;

      &.narrow {
        margin-inline: calc(-1 * var(--mv-4));
      }
    }
  `,
})
export class SessionsOfComponent {
  /**
   * May change while the component lives; the view model then switches to the new owner's
   * sessions.
   */
  readonly owner = input.required<OrgProfileId | OrgVendorId>();

  /**
   * Has to stand above isNarrow, whose initializer reads it. A clientWidth of 599 is narrow, one
   * of 600 is not.
   */
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  protected readonly viewModel = inject(SessionsOfViewModel);
  /**
   * Undefined until the view model first emits, hence the ?. in the template.
   */
  protected readonly view = toSignal(this.viewModel.view);
  /** Also on a tablet, and beside the map. */
  protected readonly isNarrow = toSignal(contentSize(this.element).pipe(map(() => this.element.clientWidth < MIN_WIDE)), {
    initialValue: false,
  });

  /**
   * Passed as a function because a required input has no value yet while the constructor runs, and
   * reading it here would throw.
   */
  constructor() {
    this.viewModel.params.bind(() => ({ owner: this.owner() }));
  }
}
