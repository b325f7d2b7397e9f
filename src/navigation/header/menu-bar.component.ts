import { ChangeDetectionStrategy, Component, computed, input, output, signal } from '@angular/core';
import { MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { MenuModule } from '@ui-kit/material/menu';
import { OverflowContainerComponent, OverflowEllipsisDirective, OverflowItemDirective } from '@ui-kit/layout/overflow-container.component';

export interface MenuBarItem<E> {
  readonly label: string;
  readonly isActive: boolean;
  /** Has something that the user has not seen. */
  readonly isNew?: boolean;
  /** Stays in the row when others have no room. */
  readonly isKept?: boolean;
  /** Emitted when the item is pressed. */
  readonly event: E;
}

/** A horizontal menu. Items that do not fit move into an ellipsis menu. */
@Component({
  selector: 'kiv-menu-lib-menu-bar',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatIcon, MatIconButton, MenuModule, OverflowContainerComponent, OverflowEllipsisDirective, OverflowItemDirective],
  template: `
    <kiv-overflow-layout-lib-overflow-container [items]="items()" [trackBy]="labelOf" [kept]="kept()" (overflowHidden)="hidden.set($event)">
      <button
        *kivOverflowLayoutLibItem="let item"
        role="link"
        type="button"
        [attr.aria-description]="item.isNew ? newLabel : null"
        [attr.aria-current]="item.isActive ? 'page' : null"
        (click)="action.emit(item.event)"
      >
        <span [attr.data-label]="item.label">{{ item.label }}</span>
      </button>
      <button
        *kivOverflowLayoutLibEllipsis
        matIconButton
        type="button"
        i18n-aria-label="@@menu_lib.more"
        aria-label="More"
        [attr.aria-description]="hasHiddenNews() ? newLabel : null"
        [attr.aria-current]="isHidden() ? 'true' : null"
        [matMenuTriggerFor]="menu"
      >
        <mat-icon svgIcon="kiv-more-horiz" />
      </button>
    </kiv-overflow-layout-lib-overflow-container>
    <mat-menu #menu="matMenu" xPosition="before">
      @for (item of hidden(); track item.label) {
        <button
          mat-menu-item
          [attr.aria-description]="item.isNew ? newLabel : null"
          [attr.aria-current]="item.isActive ? 'page' : null"
          (click)="action.emit(item.event)"
        >
          {{ item.label }}
        </button>
      }
    </mat-menu>
  `,
  styleUrl: './menu-bar.component.scss',
})
export class MenuBarComponent<E> {
  readonly items = input.required<readonly MenuBarItem<E>[]>();
  readonly action = output<E>();

  protected readonly kept = computed(() => this.items().find(({ isKept }) => isKept));
  protected readonly hidden = signal<readonly MenuBarItem<E>[]>([]);
  /** Whether the active item is in the ellipsis menu. */
  protected readonly isHidden = computed(() => this.hidden().some(({ isActive }) => isActive));
  /** Whether something new is in the ellipsis menu. */
  protected readonly hasHiddenNews = computed(() => this.hidden().some(({ isNew }) => isNew));
  protected readonly newLabel = $localize`:@@news_lib.post.new:New`;
  protected readonly labelOf = ({ label }: MenuBarItem<E>) => label;
}
