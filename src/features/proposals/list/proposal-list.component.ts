/*
 * Lays out the list of proposals for phone or desktop and connects it to its view model. Both
 * layouts render the same inner template, and differ in the element that scrolls: the phone passes
 * its own `div`, the desktop the element inside the content container. The directory list gets
 * that element as its scroller, along with the state, the rows and the text for an empty list.
 * Events of the cards and the retry button go to `handle`.
 */
import { CdkScrollable } from '@angular/cdk/scrolling';
import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ScreenVisits } from '@navigation/history/screen-visits.service';
import { showMobileHeader } from '@navigation/mobile/show-mobile-header';
import { DirectoryCardsDirective } from '@ui-kit/directory/directory-cards.directive';
import { DirectoryListComponent } from '@ui-kit/directory/directory-list.component';
import { CenterContainerComponent } from '@ui-kit/layout/center-container.component';
import { ContentContainerComponent } from '@ui-kit/layout/content-container.component';
import { ScrollRestoreDirective } from '@ui-kit/layout/scroll-restore.directive';
import { NEVER } from 'rxjs';
import { ProposalCardComponent } from './proposal-card.component';
import { ProposalListViewModel, type ProposalRow } from './proposal-list.view-model';

/** The proposals of an event: cards on a desktop, rows on a phone. */
@Component({
  selector: 'mv-proposal-list',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    CdkScrollable,
    CenterContainerComponent,
    ContentContainerComponent,
    DirectoryCardsDirective,
    DirectoryListComponent,
    NgTemplateOutlet,
    ProposalCardComponent,
    ScrollRestoreDirective,
  ],
  providers: [ProposalListViewModel],
  template: `
    @if (viewModel.isPhone) {
      <div #page class="phone" cdkScrollable [kivScrollRestore]="place">
        <ng-container [ngTemplateOutlet]="list" [ngTemplateOutletContext]="{ $implicit: page }" />
      </div>
    } @else {
      <layout-lib-content-container #page [kivScrollRestore]="place">
        <layout-lib-center-container>
          <h1>{{ view()?.title }}</h1>
          <ng-container [ngTemplateOutlet]="list" [ngTemplateOutletContext]="{ $implicit: page.element }" />
        </layout-lib-center-container>
      </layout-lib-content-container>
    }

    <ng-template #list let-scroller>
      @if (view(); as view) {
        <mv-directory-list
          [label]="view.title"
          [cardWidth]="300"
          [itemSize]="viewModel.isPhone ? 104 : 168"
          [state]="view"
          [empty]="view.empty"
          [scroller]="scroller"
          [scrollPosition]="never"
          (retry)="viewModel.handle({ type: 'RETRY' })"
        >
          <mv-proposal-card *mvDirectoryCards="let row of view.rows; trackBy: id" [proposal]="row" (action)="viewModel.handle($event)" />
          <span count i18n="@@proposal_lib.list.count">{view.rows.length, plural,
            =1 {1 proposal}
            other {{{ view.rows.length }} proposals}
          }</span>
        </mv-directory-list>
      }
    </ng-template>
  `,
  styles: `
    :host {
      display: block;
      height: 100%;
    }

    .phone {
      box-sizing: border-box;
      height: 100%;
      overflow: hidden auto;
      background: var(--mv-sheet);
    }

    h1 {
      padding: var(--mv-5) 0 var(--mv-4);
      color: var(--mv-ink);
      font: var(--mv-title-l);
      overflow-wrap: anywhere;
    }
  `,
})
export class ProposalListComponent {
  /**
   * Provided by this component, so a new visit that creates the component anew also starts with a
   * new view model.
   */
  protected readonly viewModel = inject(ProposalListViewModel);
  protected readonly view = toSignal(this.viewModel.view);
  /**
   * Tells `kivScrollRestore` which position belongs to this list in this visit; the suffix keeps
   * it apart from other places of the same visit.
   */
  protected readonly place = `${inject(ScreenVisits).start()}proposals`;
  /**
   * The directory list is given a stream of scroll positions that never emits, so nothing moves it
   * from here.
   */
  protected readonly never = NEVER;
  /**
   * The view model builds new row objects whenever it emits. Tracking by the id of the proposal,
   * not by the object, lets a row be recognised after an update.
   */
  protected readonly id = ({ orgProposalId }: ProposalRow) => orgProposalId;

  constructor() {
    // Passed as a function, so the header follows the signal; it is undefined until the first
    // view. No event handler is needed, because the header built by the view model carries no
    // event.
    showMobileHeader(() => this.view()?.header);
  }
}
