import { ChangeDetectionStrategy, Component, computed, input, output, signal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { tagRows, visibleRows } from './tag-rows';
import type { BranchView } from './tag-select-view';

/** A tree of tags to walk down: shows the top, and what is below the chosen tag and those above it. */
@Component({
  selector: 'form-generic-branch-select', // eslint-disable-line @angular-eslint/component-selector
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatButton],
  template: `
    @for (row of rows(); track row.tag) {
      <button
        type="button"
        class="row"
        [class.expanded]="isOnPath(row.tag)"
        [title]="row.label"
        [style.--level]="row.parents.length"
        [attr.aria-current]="row.tag === view().value"
        (click)="tagSelect.emit(row.tag)"
      >
        {{ row.label }}
      </button>
    }
    @if (isCut()) {
      <button matButton type="button" (click)="extra.set(extra() + pageSize())" i18n="@@more">More</button>
    }
  `,
  styles: `
    :host {
      --row: 36px;
      display: grid;
      justify-items: start;
    }

    :host-context(.is-phone) {
      --row: 44px;
    }

    .row {
      width: 100%;
      min-height: var(--row);
      padding-inline: calc(var(--level) * 20px + var(--mv-2)) var(--mv-2);
      border-radius: var(--mv-r-s);
      overflow: hidden;
      text-align: start;
      text-overflow: ellipsis;
      white-space: nowrap;

      &:hover {
        background: var(--mv-hover);
      }

      &:focus-visible {
        outline-offset: -2px;
      }

      &.expanded {
        font-weight: 600;
      }

      &[aria-current='true'] {
        color: var(--mv-accent);
      }
    }
  `,
})
export class BranchSelectComponent {
  readonly view = input.required<BranchView>();
  /** How many rows to show at first. */
  readonly limit = input(Infinity);
  /** How many more each press on "More" shows. */
  readonly pageSize = input(100);
  readonly tagSelect = output<string>();

  private readonly all = computed(() => tagRows(this.view().tagSelect, this.view().labels));
  private readonly path = computed(() => {
    const { tagSelect, value } = this.view();
    return value === undefined ? [] : tagSelect.toSelection([value]).long;
  });
  private readonly visible = computed(() => visibleRows(this.all(), this.isOnPath));

  protected readonly extra = signal(0);
  private readonly shownCount = computed(() => this.limit() + this.extra());
  protected readonly rows = computed(() => this.visible().slice(0, this.shownCount()));
  protected readonly isCut = computed(() => this.visible().length > this.shownCount());

  protected readonly isOnPath = (tag: string): boolean => this.path().includes(tag);
}
