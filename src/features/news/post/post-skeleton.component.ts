import { ChangeDetectionStrategy, Component } from '@angular/core';

/** The shape of a post that is loading. */
@Component({
  selector: 'kiv-news-lib-post-skeleton',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <div class="mv-bone person"></div>
    <div class="mv-bone photo"></div>
    <div class="mv-bone"></div>
    <div class="mv-bone"></div>
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--mv-4);
      padding: var(--mv-4);
      background: var(--mv-sheet);
    }

    .mv-bone {
      height: 16px;
    }

    .person {
      width: 50%;
      height: 48px;
    }

    .photo {
      height: auto;
      margin-inline: calc(-1 * var(--mv-4));
      border-radius: 0;
      aspect-ratio: 16 / 10;
    }
  `,
})
export class PostSkeletonComponent {}
