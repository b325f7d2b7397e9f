import { CdkScrollable } from '@angular/cdk/scrolling';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { OrgPostId } from '@core/ids/org-ids';
import { ScreenVisits } from '@navigation/history/screen-visits.service';
import { injectScreen } from '@navigation/screens/inject-screen';
import { newsScreens } from '@navigation/screens/news-lib-route.service';
import { ScrollRestoreDirective } from '@ui-kit/layout/scroll-restore.directive';
import { map } from 'rxjs';
import { PostDetailComponent } from './post-detail.component';

/** The page of a post on a phone. */
@Component({
  selector: 'kiv-news-lib-mobile-post-detail',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CdkScrollable, PostDetailComponent, ScrollRestoreDirective],
  template: `<div class="page" cdkScrollable [kivScrollRestore]="visit + orgPostId()">
    <kiv-news-lib-post-detail [orgPostId]="orgPostId()" />
  </div>`,
  styles: `
    :host,
    .page {
      display: block;
      height: 100%;
    }

    .page {
      overflow: hidden auto;
      background: var(--mv-sheet);
    }
  `,
})
export class MobilePostComponent {
  protected readonly visit = inject(ScreenVisits).start();
  protected readonly orgPostId = toSignal(
    injectScreen(newsScreens.detail).changes.pipe(map(({ orgId, postId }) => OrgPostId.make(orgId, postId))),
    { requireSync: true },
  );
}
