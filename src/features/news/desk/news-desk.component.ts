/*
 * Shows the posts of an event in a sidebar next to the selected post. The view model supplies the
 * view and receives what happens in the list: how far the user has seen and when the sort menu is
 * wanted. When the selection changes, the page and the list are handed to showFromTop. The
 * starting place of the list depends on the selected row: at index 8 in a window 900 pixels high
 * it is -300, a third of the height, while at index 5 or less it is false.
 */
import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ScreenVisits } from '@navigation/history/screen-visits.service';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { CenterContainerComponent } from '@ui-kit/layout/center-container.component';
import { ContentContainerComponent } from '@ui-kit/layout/content-container.component';
import { ScrollRestoreDirective } from '@ui-kit/layout/scroll-restore.directive';
import { showFromTop } from '@ui-kit/layout/show-from-top';
import { SidebarContainerComponent } from '@ui-kit/layout/sidebar-container.component';
import { EmptyStateComponent } from '@ui-kit/list-states/empty-state.component';
import { LoadErrorComponent } from '@ui-kit/list-states/load-error.component';
import type { Visibility } from '@ui-kit/virtual-scroll/row-layout';
import { VirtualScrollForDirective } from '@ui-kit/virtual-scroll/virtual-scroll-for.directive';
import { VirtualScrollViewportComponent } from '@ui-kit/virtual-scroll/virtual-scroll-viewport.component';
import { PostDetailComponent } from '../detail/post-detail.component';
import { ComposerComponent } from '../post/composer.component';
import { NewsMemory } from '../post/news-memory.service';
import { noPosts } from '../post/no-posts';
import type { PostRow } from '../post/post-rows.service';
import { PostSkeletonComponent } from '../post/post-skeleton.component';
import { NewsDeskViewModel } from './news-desk.view-model';
import { SidebarItemComponent } from './sidebar-item.component';

/** The news of an event on a desktop: the list of posts beside the open one. It is kept when the user switches posts. */
@Component({
  selector: 'kiv-news-lib-news-desk',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    CenterContainerComponent,
    ComposerComponent,
    ContentContainerComponent,
    EmptyStateComponent,
    LoadErrorComponent,
    MatButton,
    MatIcon,
    NgTemplateOutlet,
    PostDetailComponent,
    PostSkeletonComponent,
    ScrollRestoreDirective,
    SidebarContainerComponent,
    SidebarItemComponent,
    VirtualScrollForDirective,
    VirtualScrollViewportComponent,
  ],
  providers: [NewsDeskViewModel],
  templateUrl: './news-desk.component.html',
  styleUrl: './news-desk.component.scss',
})
export class NewsDeskComponent {
  protected readonly viewModel = inject(NewsDeskViewModel);
  protected readonly view = toSignal(this.viewModel.view);
  /**
   * Templates reach only members of their class, so the imported value is repeated here.
   */
  protected readonly noPosts = noPosts;
  private readonly memory = inject(NewsMemory);
  /**
   * Started while the component is created, so each new instance of the desk has its own visit.
   */
  protected readonly visit = inject(ScreenVisits).start();
  protected readonly reordered = this.memory.reordered;
  /**
   * Identifies a row by its post rather than by its position, which changes when posts are added
   * or sorted differently.
   */
  protected readonly id = ({ orgPostId }: PostRow) => orgPostId;
  /** Opens the list at the open post, unless that is among the first ones, which fit into the window. */
  protected readonly selectedPlace = ({ orgPostId, index }: PostRow) =>
    orgPostId === this.view()?.selected && index > 5 && -innerHeight / 3;

  /**
   * Both are undefined until the template has rendered them, and again whenever it leaves them
   * out.
   */
  private readonly page = viewChild(ContentContainerComponent);
  private readonly list = viewChild(SidebarContainerComponent);

  constructor() {
    // The first two arguments are functions, so the selection and the page element are read when
    // needed and not now, before the first rendering.
    showFromTop(
      () => this.view()?.selected,
      () => this.page()?.element,
      this.list,
    );
  }

  /**
   * Passes on the last visible row, which marks how far the user has come. Without one, as in an
   * empty list, there is nothing to report.
   */
  protected report({ last }: Visibility<PostRow>): void {
    if (last) this.viewModel.handle({ type: 'SEEN', row: last });
  }

  protected openSortMenu({ currentTarget }: Event): void {
    // The menu needs the button itself. The target of the click could be the icon inside it,
    // whereas currentTarget is the element with the listener; it is set only while the event is
    // being handled, so it must be read right here.
    this.viewModel.handle({ type: 'SORT', button: currentTarget as HTMLElement });
  }
}
