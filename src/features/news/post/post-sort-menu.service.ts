import { inject, Injectable } from '@angular/core';
import { ActionMenuService } from '@ui-kit/action-sheet/action-menu.service';
import { NewsMemory } from './news-memory.service';
import { postOrders } from './post-order';

/** Lets the user choose the order of all lists of posts. */
@Injectable({ providedIn: 'root' })
export class PostSortMenuService {
  private readonly menus = inject(ActionMenuService);
  private readonly memory = inject(NewsMemory);

  /** Phones need no button: the menu is a sheet. */
  open(button = document.body): void {
    const actions = postOrders.map(({ sortBy, label }) => ({ label, event: sortBy, isSelected: sortBy === this.memory.sortBy.value }));
    this.menus.open(button, $localize`:@@news_lib.sort_by:Sort By`, actions).subscribe((sortBy) => this.memory.sortBy.next(sortBy));
  }
}
