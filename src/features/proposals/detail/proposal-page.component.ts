/*
 * Shows one proposal or its ratings, depending on the screen it was opened for. The component
 * holds no logic of its own: it turns the streams of its view model into signals for the template,
 * and passes header events back to `handle`. Because the view model is read by the field
 * initialisers that follow it, the order of the fields matters.
 */
import { CdkScrollable } from '@angular/cdk/scrolling';
import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { ImageUrlService } from '@core/config/image-url.service';
import { StaffItemComponent } from '@features/participants/shared/contact/staff-item.component';
import { ScreenVisits } from '@navigation/history/screen-visits.service';
import { showMobileHeader } from '@navigation/mobile/show-mobile-header';
import { CardTitleComponent } from '@ui-kit/layout/card-title.component';
import { CenterContainerComponent } from '@ui-kit/layout/center-container.component';
import { ContentContainerComponent } from '@ui-kit/layout/content-container.component';
import { ScrollRestoreDirective } from '@ui-kit/layout/scroll-restore.directive';
import { EmptyStateComponent } from '@ui-kit/list-states/empty-state.component';
import { LoadErrorComponent } from '@ui-kit/list-states/load-error.component';
import { RenderedMarkdownComponent } from '@ui-kit/markdown/rendered-markdown.component';
import { TabsModule } from '@ui-kit/material/tabs';
import { FilePreviewComponent } from '@ui-kit/media/file-preview.component';
import { FiveStarRatingComponent } from '@ui-kit/rating/five-star-rating.component';
import { TagComponent } from '@ui-kit/tags/tag.component';
import { NEVER } from 'rxjs';
import { switchedOff } from '../list/proposal-list.view-model';
import { ProposalPageViewModel } from './proposal-page.view-model';
import { ProposalRatingsComponent } from './proposal-ratings.component';

/**
 * Looked up by the string that stands in `ProposalPageView.proposal` when there is no proposal to
 * show. LOADING and FAILED have no entry, so a lookup by them gives undefined.
 */
const absenceTexts = {
  OFF: switchedOff,
  MISSING: {
    heading: $localize`:@@proposal_lib.detail.missing.title:This proposal does not exist`,
    text: $localize`:@@proposal_lib.detail.missing.text:The organisers may have deleted it.`,
  },
  FORBIDDEN: {
    heading: $localize`:@@proposal_lib.detail.forbidden.title:You do not have access to this proposal`,
    text: $localize`:@@proposal_lib.detail.forbidden.text:The organisers may not have published it yet.`,
  },
};

/**
 * The view model is provided here and not in the root, so each page gets its own, with its own
 * screen parameters and star choices, and it goes away with the page.
 */
@Component({
  selector: 'mv-proposal-page',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    CardTitleComponent,
    CdkScrollable,
    CenterContainerComponent,
    ContentContainerComponent,
    EmptyStateComponent,
    FilePreviewComponent,
    FiveStarRatingComponent,
    LoadErrorComponent,
    MatButton,
    MatIcon,
    NgTemplateOutlet,
    ProposalRatingsComponent,
    RenderedMarkdownComponent,
    ScrollRestoreDirective,
    StaffItemComponent,
    TabsModule,
    TagComponent,
  ],
  providers: [ProposalPageViewModel],
  templateUrl: './proposal-page.component.html',
  styleUrl: './proposal-page.component.scss',
})
export class ProposalPageComponent {
  protected readonly viewModel = inject(ProposalPageViewModel);
  /**
   * With `requireSync`, `toSignal` throws unless the stream emits while it is being subscribed to.
   * Any source added to `view` therefore needs a first value at once, for instance through
   * `startWith`.
   */
  protected readonly view = toSignal(this.viewModel.view, { requireSync: true });
  /**
   * Subscribing is what requests the ratings, so the detail tab gets `NEVER` instead and stays at
   * LOADING without a request.
   */
  protected readonly ratings = toSignal(this.viewModel.isRatings ? this.viewModel.ratings : NEVER, { initialValue: 'LOADING' });
  /**
   * Made of the visit and the proposal, so two proposals do not share a place within one visit.
   */
  protected readonly place = `${inject(ScreenVisits).start()}${this.viewModel.orgProposalId}`;
  protected readonly images = inject(ImageUrlService);
  /**
   * A template reaches members of its class but not constants of the module.
   */
  protected readonly absenceTexts = absenceTexts;

  constructor() {
    // Both arguments are functions, so the header is read from the signal when it is needed and
    // follows the title as the proposal loads.
    showMobileHeader(
      () => this.view().header,
      (event) => this.viewModel.handle(event),
    );
  }
}
