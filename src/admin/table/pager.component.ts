import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { numberText } from '@core/locale/number-text';
import { offeredPages } from './pages';

/** Says which rows are shown, and leads to the other pages. Its content stands between both. */
@Component({
  selector: 'mv-table-pager',
  imports: [MatIcon, MatIconButton],
  templateUrl: './pager.component.html',
  styleUrl: './pager.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PagerComponent {
  /** The index of the page. */
  readonly page = input.required<number>();
  readonly pageSize = input.required<number>();
  /** The number of rows of all pages. */
  readonly total = input.required<number>();
  /** Others are on their way. */
  readonly isLoading = input(false);
  readonly pageChange = output<number>();

  protected readonly format = numberText;
  protected readonly first = computed(() => this.page() * this.pageSize() + 1);
  protected readonly last = computed(() => Math.min((this.page() + 1) * this.pageSize(), this.total()));
  protected readonly pages = computed(() => offeredPages(this.page(), this.pageSize(), this.total()));

  protected labelOf(page: number): string {
    return $localize`:@@org_admin.grid.page:Page ${numberText(page + 1)}:page:`;
  }
}
