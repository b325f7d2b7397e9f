/*
 * Shows an event's posts in a virtual list and reports to `NewsFeedViewModel` what the user does
 * and sees. The view arrives as a signal that feeds the template and the mobile header, and header
 * events go back into the same `handle` as the others. Scrolling reports the last visible row,
 * while leaving the screen hands over the first one as the place to return to.
 */
import { CdkScrollable } from '@angular/cdk/scrolling';
import { ChangeDetectionStrategy, Component, inject, type OnDestroy, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { showMobileHeader } from '@navigation/mobile/show-mobile-header';
import { EmptyStateComponent } from '@ui-kit/list-states/empty-state.component';
import { LoadErrorComponent } from '@ui-kit/list-states/load-error.component';
import type { Visibility } from '@ui-kit/virtual-scroll/row-layout';
import { VirtualScrollForDirective } from '@ui-kit/virtual-scroll/virtual-scroll-for.directive';
import { VirtualScrollViewportComponent } from '@ui-kit/virtual-scroll/virtual-scroll-viewport.component';
import { ComposerComponent } from '../post/composer.component';
import { noPosts } from '../post/no-posts';
import { photosOf } from '../post/post-media.component';
import type { PostRow } from '../post/post-rows.service';
import { PostSkeletonComponent } from '../post/post-skeleton.component';
import { NewsFeedViewModel } from './news-feed.view-model';
import { PostCardComponent } from './post-card.component';

/** The news of an event on a phone: the posts one below the other. */
@Component({
  selector: 'kiv-news-lib-news-feed',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    CdkScrollable,
    ComposerComponent,
    EmptyStateComponent,
    LoadErrorComponent,
    PostCardComponent,
    PostSkeletonComponent,
    VirtualScrollForDirective,
    VirtualScrollViewportComponent,
  ],
  providers: [NewsFeedViewModel],
  templateUrl: './news-feed.component.html',
  styleUrl: './news-feed.component.scss',
})
export class NewsFeedComponent implements OnDestroy {
  protected readonly viewModel = inject(NewsFeedViewModel);
  protected readonly view = toSignal(this.viewModel.view);
  protected readonly noPosts = noPosts;
  protected readonly id = ({ orgPostId }: PostRow) => orgPostId;
  /**
   * A video or at least one photo makes the row 'WITH_PICTURE'. If `whole` is missing, the missing
   * value itself is returned and not a kind.
   */
  protected readonly kind = ({ whole }: PostRow) => whole && (whole.video || photosOf(whole).length ? 'WITH_PICTURE' : 'TEXT');

  private readonly viewport = viewChild<VirtualScrollViewportComponent<PostRow>>(VirtualScrollViewportComponent);

  constructor() {
    // There is no header until the first view has arrived.
    showMobileHeader(
      () => this.view()?.header,
      (event) => this.viewModel.handle(event),
    );
  }

  ngOnDestroy(): void {
    // The viewport can still be asked while the component is being destroyed. Without a viewport
    // or a visible row `first` is undefined, and no place is handed over.
    const { first, firstOffset = 0 } = this.viewport()?.visibility() ?? {};
    if (first) this.viewModel.handle({ type: 'LEAVE', place: { orgPostId: first.orgPostId, index: first.index, offset: firstOffset } });
  }

  /**
   * An empty list has no last row and reports nothing.
   */
  protected report({ last }: Visibility<PostRow>): void {
    if (last) this.viewModel.handle({ type: 'SEEN', row: last });
  }
}
