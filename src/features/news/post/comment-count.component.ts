import { booleanAttribute, ChangeDetectionStrategy, Component, input } from '@angular/core';
import { MatIcon } from '@angular/material/icon';

/** How many comments a post has, with a dot if the user has not seen some of them. */
@Component({
  selector: 'kiv-news-lib-news-count',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatIcon],
  template: `
    <mat-icon svgIcon="kiv-chat-cloud" />
    @if (isShort()) {
      <span aria-hidden="true">{{ count() }}</span>
    }
    <span [class.cdk-visually-hidden]="isShort()" i18n="@@news_lib.post.comments">{count(), plural,
      =1 {1 Comment}
      other {{{ count() }} Comments}
    }</span>
    @if (isNew()) {
      <span class="dot" role="img" aria-label="New comments" i18n-aria-label="@@news_lib.post.new_comments"></span>
    }
  `,
  styles: `
    :host {
      display: inline-flex;
      gap: 6px;
      align-items: center;
      color: var(--mv-muted);
      font: var(--mv-caption);
      white-space: nowrap;
    }

    mat-icon {
      width: 18px;
      height: 18px;
    }

    .dot {
      width: 8px;
      height: 8px;
      border-radius: 50%;
      background: var(--mv-error);
      forced-color-adjust: none;
    }
  `,
})
export class CommentCountComponent {
  readonly count = input.required<number>();
  readonly isNew = input(false);
  /** Shows only the number. */
  readonly isShort = input(false, { transform: booleanAttribute });
}
