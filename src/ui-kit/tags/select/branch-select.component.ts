import { ChangeDetectionStrategy, Component, computed, input, linkedSignal, output, signal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { FlagSet } from '@core/values/flag-set';
import { searchWords } from '@core/values/search-text';
import { MarkedTextComponent } from '../../marked-text/marked-text.component';
import { SearchInputComponent } from '../../search-input/search-input.component';
import { LONG_TREE, tagRows, TagSearch, visibleRows } from './tag-rows';
import type { BranchView } from './tag-select-view';

/** A tree of tags to walk down: shows the top, and what is below the chosen tag and those above it. */
@Component({
  selector: 'form-generic-branch-select', // eslint-disable-line @angular-eslint/component-selector
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MarkedTextComponent, MatButton, SearchInputComponent],
  template: `
    @if (isLong()) {
      <kiv-search-input [value]="text()" (searchInput)="text.set($event)" />
    }
    @for (row of rows(); track row.tag) {
      <button
        type="button"
        class="row"
        [class.expanded]="path().contains(row.tag)"
        [title]="row.label"
        [style.--level]="row.parents.length"
        [attr.aria-current]="row.tag === view().value"
        (click)="choose(row.tag)"
      >
        @if (words().length) {
          <mv-marked-text [text]="row.label" [words]="words()" />
        } @else {
          {{ row.label }}
        }
      </button>
    } @empty {
      <p role="status" i18n="@@tag_lib.select.nothing_found">Nothing found</p>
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

      @media (pointer: coarse) {
        --row: 44px;
      }
    }

    kiv-search-input {
      width: 100%;
      margin-bottom: var(--mv-2);
    }

    p {
      padding: var(--mv-2);
      color: var(--mv-muted);
    }

    .row {
      width: 100%;
      min-height: var(--row);
      padding-inline: calc(var(--level) * 20px + var(--mv-2)) var(--mv-2);
      border: 0;
      border-radius: var(--mv-r-s);
      background: none;
      color: var(--mv-text);
      font: var(--mv-body-s);
      overflow: hidden;
      text-align: start;
      text-overflow: ellipsis;
      white-space: nowrap;
      cursor: pointer;

      @media (hover: hover) {
        &:hover {
          background: var(--mv-hover);
        }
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

  private readonly tree = computed(() => this.view().tagSelect);
  private readonly labels = computed(() => this.view().labels);
  private readonly all = computed(() => tagRows(this.tree(), this.labels()));
  private readonly search = computed(() => new TagSearch(this.all()));
  protected readonly isLong = computed(() => this.all().length >= LONG_TREE);
  protected readonly text = signal('');
  protected readonly words = computed(() => searchWords(this.text()));

  /** The chosen tag and those above it. */
  protected readonly path = computed(() => {
    const { value } = this.view();
    return FlagSet.fromArray(value === undefined ? [] : this.tree().toSelection([value]).long);
  });
  private readonly visible = computed(() => {
    if (!this.words().length) return visibleRows(this.all(), this.path());
    const { rows, expanded } = this.search().find(this.text());
    return visibleRows(rows, expanded);
  });

  protected readonly extra = linkedSignal({ source: this.text, computation: () => 0 });
  private readonly shownCount = computed(
    () => (this.words().length ? Math.min(this.limit(), this.pageSize()) : this.limit()) + this.extra(),
  );
  protected readonly rows = computed(() => this.visible().slice(0, this.shownCount()));
  protected readonly isCut = computed(() => this.visible().length > this.shownCount());

  /** Shows the tag in its place, with those below it. */
  protected choose(tag: string): void {
    this.text.set('');
    this.tagSelect.emit(tag);
  }
}
