import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { TagComponent } from './tag.component';

/** A tag of a tree, after the tags above it. Where there is too little room, those are cut first. */
@Component({
  selector: 'kiv-tag-with-lineage',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [TagComponent],
  template: `
    <mv-tag [title]="path()">
      @if (lineage().length) {
        <span class="lineage">{{ lineage().join(' › ') }}</span><span class="arrow">›</span>
      }
      <span class="name">{{ title() }}</span>
    </mv-tag>
  `,
  styles: `
    :host {
      display: block;
      min-width: 0;
      max-width: 100%;
    }

    mv-tag {
      display: flex;
    }

    .lineage,
    .name {
      overflow: hidden;
      text-overflow: ellipsis;
    }

    .lineage {
      flex: 0 1 auto;
      min-width: 2ch;
      color: var(--mv-muted);
    }

    .arrow {
      flex: none;
      margin-inline: var(--mv-1);
      color: var(--mv-muted);
    }

    .name {
      flex: none;
      max-width: 100%;

      .arrow + & {
        max-width: calc(100% - 4ch);
      }
    }
  `,
})
export class TagWithLineageComponent {
  readonly title = input.required<string>();
  /** The tags above it, from the top of the tree down. */
  readonly lineage = input<readonly string[]>([]);

  protected readonly path = computed(() => [...this.lineage(), this.title()].join(' › '));
}
