import { hasModifierKey } from '@angular/cdk/keycodes';
import { ChangeDetectionStrategy, Component, computed, input, linkedSignal, output, signal } from '@angular/core';
import { MatPseudoCheckbox } from '@angular/material/core';
import { MatIcon } from '@angular/material/icon';
import { searchWords } from '@core/values/search-text';
import { FlagSet } from '@core/values/flag-set';
import { Subject } from 'rxjs';
import { MarkedTextComponent } from '../../marked-text/marked-text.component';
import { SearchInputComponent } from '../../search-input/search-input.component';
import { VirtualScrollForDirective } from '../../virtual-scroll/virtual-scroll-for.directive';
import { type PositionQuery, scrollToTop, VirtualScrollViewportComponent } from '../../virtual-scroll/virtual-scroll-viewport.component';
import { LONG_TREE, type TagRow, tagRows, TagSearch, visibleRows } from './tag-rows';
import type { TagSelectView } from './tag-select-view';

const noTags = FlagSet.fromArray<string>([]);

let count = 0;

/**
 * A tree of tags, of which the leaves can be ticked. The keyboard works as in every tree: arrow keys move, expand and collapse, Enter and
 * the space bar tick. The focus stays on the tree, since most of its rows are not in the page.
 */
@Component({
  selector: 'form-generic-leaf-select', // eslint-disable-line @angular-eslint/component-selector
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    MarkedTextComponent,
    MatIcon,
    MatPseudoCheckbox,
    SearchInputComponent,
    VirtualScrollForDirective,
    VirtualScrollViewportComponent,
  ],
  templateUrl: './leaf-select.component.html',
  styleUrl: './leaf-select.component.scss',
})
export class LeafSelectComponent {
  readonly view = input.required<TagSelectView>();
  /** The chosen tags, in their short form. */
  readonly tagSelect = output<readonly string[]>();

  private readonly id = `tag-tree-${count++}`;

  // The tree and its labels stay the same while only the choice changes.
  private readonly tree = computed(() => this.view().tagSelect);
  private readonly labels = computed(() => this.view().labels);
  private readonly all = computed(() => tagRows(this.tree(), this.labels()));
  private readonly search = computed(() => new TagSearch(this.all()));
  protected readonly isLong = computed(() => this.all().length >= LONG_TREE);

  protected readonly label = computed(() => this.view().title || this.tree().title);

  protected readonly text = signal('');
  protected readonly words = computed(() => searchWords(this.text()));
  private readonly found = computed(() => (this.words().length ? this.search().find(this.text()) : undefined));
  private readonly expanded = signal(noTags);
  /** The same among the rows that a search has found. */
  private readonly expandedInSearch = linkedSignal(() => this.found()?.expanded ?? noTags);
  protected readonly rows = computed(() => {
    const found = this.found();
    return visibleRows(found?.rows ?? this.all(), found ? this.expandedInSearch() : this.expanded());
  });

  private readonly short = computed(() => FlagSet.fromArray(this.view().selected.short));
  private readonly long = computed(() => FlagSet.fromArray(this.view().selected.long));

  private readonly activeTag = signal<string | undefined>(undefined);
  /** The row that the keys act on. */
  protected readonly active = computed(() => this.rows().find(({ tag }) => tag === this.activeTag()) ?? this.rows()[0]);
  protected readonly positions = new Subject<PositionQuery<TagRow>>();

  protected readonly tagOf = ({ tag }: TagRow) => tag;
  protected readonly idOf = ({ tag }: TagRow) => `${this.id}-${encodeURIComponent(tag)}`;
  protected readonly isExpanded = ({ tag }: TagRow) => (this.found() ? this.expandedInSearch : this.expanded)().contains(tag);
  protected readonly isChosen = ({ tag }: TagRow) => this.short().contains(tag);
  protected readonly hasChosen = ({ tag }: TagRow) => this.long().contains(tag);

  /** A leaf below a chosen tag would take that tag's place, so it can be chosen at the limit too. */
  protected readonly isDisabled = (row: TagRow) =>
    !this.isChosen(row) && this.short().size() >= this.view().limit && !this.short().containsSome(row.parents);

  protected edit(text: string): void {
    this.text.set(text);
    this.positions.next(scrollToTop);
  }

  protected press(row: TagRow): void {
    const { tag } = row;
    this.activeTag.set(tag);
    if (row.isExpandable) this.toggle(tag);
    else if (!this.isDisabled(row)) this.tagSelect.emit(this.short().withToggled(tag, !this.isChosen(row)).toArray());
  }

  protected pressKey(event: KeyboardEvent): void {
    const row = this.active();
    if (!row || hasModifierKey(event)) return;
    const rows = this.rows();
    const index = rows.indexOf(row);
    const isExpanded = row.isExpandable && this.isExpanded(row);
    const actions: Readonly<Record<string, () => void>> = {
      ArrowDown: () => this.moveTo(rows[index + 1]),
      ArrowUp: () => this.moveTo(rows[index - 1]),
      ArrowRight: () => (isExpanded ? this.moveTo(rows[index + 1]) : row.isExpandable && this.toggle(row.tag)),
      ArrowLeft: () => (isExpanded ? this.toggle(row.tag) : this.moveTo(rows.find(({ tag }) => tag === row.parents.at(-1)))),
      Home: () => this.moveTo(rows[0]),
      End: () => this.moveTo(rows.at(-1)),
      Enter: () => this.press(row),
      ' ': () => this.press(row),
    };
    const action = actions[event.key];
    if (!action) return;
    event.preventDefault();
    action();
  }

  private toggle(tag: string): void {
    const tags = this.found() ? this.expandedInSearch : this.expanded;
    tags.update((it) => it.withToggled(tag, !it.contains(tag)));
  }

  private moveTo(row: TagRow | undefined): void {
    if (!row) return;
    this.activeTag.set(row.tag);
    const element = document.getElementById(this.idOf(row));
    if (element) element.scrollIntoView({ block: 'nearest' });
    else this.positions.next(({ tag }) => tag === row.tag);
  }
}
