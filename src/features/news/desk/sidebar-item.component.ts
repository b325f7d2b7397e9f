import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ImageUrlService } from '@core/config/image-url.service';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { TimeAgoPipe } from '@ui-kit/time-ago/time-ago.pipe';
import { CommentCountComponent } from '../post/comment-count.component';
import { photosOf } from '../post/post-media.component';
import type { PostRow } from '../post/post-rows.service';

/** A post in the list beside the open one. */
@Component({
  selector: 'kiv-news-lib-sidebar-item',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CommentCountComponent, TimeAgoPipe],
  template: `
    @let post = row().post;
    <button type="button" [attr.aria-current]="isSelected() ? 'true' : null" (click)="open.emit()">
      <span class="text">
        <span class="title">
          @if (row().isNew) {
            <span class="dot" role="img" aria-label="New" i18n-aria-label="@@news_lib.post.new"></span>
          }
          {{ post.name }}
        </span>
        <span class="line">{{ row().author?.fullName }}</span>
        <span class="line facts">
          <time [attr.datetime]="post.ctime.toISOString()">{{ post.ctime | timeAgo: now() }}</time>
          @if (post.newsCount && row().whole?.isChatEnabled) {
            <kiv-news-lib-news-count isShort [count]="post.newsCount" [isNew]="row().hasNewComments" />
          }
        </span>
      </span>
      @if (photo(); as photo) {
        <img alt="" loading="lazy" [src]="photo" />
      }
    </button>
  `,
  styles: `
    button {
      display: flex;
      gap: var(--mv-3);
      align-items: start;
      width: 100%;
      padding: var(--mv-3) 14px;
      border: 0;
      border-radius: 14px;
      background: none;
      color: var(--mv-muted);
      font: var(--mv-caption);
      text-align: start;
      cursor: pointer;

      &:hover {
        background: var(--mv-hover);
      }

      &[aria-current] {
        background: var(--mv-sheet);
      }

      &:focus-visible {
        outline-offset: -2px;
      }
    }

    .text {
      display: grid;
      flex: 1;
      gap: 2px;
      min-width: 0;
    }

    .title {
      display: -webkit-box;
      overflow: hidden;
      color: var(--mv-ink);
      font: var(--mv-label);
      -webkit-box-orient: vertical;
      -webkit-line-clamp: 2;
    }

    .dot {
      display: inline-block;
      width: 8px;
      height: 8px;
      margin-inline-end: 4px;
      border-radius: 50%;
      background: var(--mv-error);
      forced-color-adjust: none;
      vertical-align: 1px;
    }

    .line {
      overflow: hidden;
      text-overflow: ellipsis;
      white-space: nowrap;
    }

    .facts {
      display: flex;
      gap: var(--mv-3);
      align-items: center;
    }

    img {
      flex: none;
      width: 72px;
      height: 72px;
      border-radius: var(--mv-r-m);
      background: var(--mv-bone);
      object-fit: cover;
    }
  `,
})
export class SidebarItemComponent {
  readonly row = input.required<PostRow>();
  readonly isSelected = input(false);
  readonly open = output();

  private readonly images = inject(ImageUrlService);
  protected readonly now = toSignal(inject(CurrentTimeFacade).referenceDate, { requireSync: true });
  protected readonly photo = computed(() => {
    const { whole } = this.row();
    const url = whole && photosOf(whole)[0]?.url;
    return url && this.images.resized(url, 256);
  });
}
