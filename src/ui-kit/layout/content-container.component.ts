import { CdkScrollable } from '@angular/cdk/scrolling';
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, contentChildren, ElementRef, inject, input } from '@angular/core';
import { SidebarContainerComponent } from './sidebar-container.component';

/**
 * A page of a desktop: its content, and columns beside it where there is room. A page with `scroll` scrolls as a whole, and its
 * columns stay in sight. Without, the content has the height of the window, and scrolls by itself: a long list.
 *
 * ```html
 * <layout-lib-content-container>
 *   <layout-lib-sidebar-container #filters aria-label="Filters">…</layout-lib-sidebar-container>
 *   <virtual-scroll-viewport>
 *     <layout-lib-center-container *virtualScrollFor="…">…</layout-lib-center-container>
 *   </virtual-scroll-viewport>
 *   <layout-lib-sidebar-container right-column aria-label="Sponsors">…</layout-lib-sidebar-container>
 * </layout-lib-content-container>
 * ```
 */
@Component({
  selector: 'layout-lib-content-container', // eslint-disable-line @angular-eslint/component-selector
  template: `
    <ng-content select="layout-lib-sidebar-container:not([right-column])" />
    <div [inert]="overlay()"><ng-content /></div>
    <ng-content select="layout-lib-sidebar-container[right-column]" />
  `,
  styleUrl: './content-container.component.scss',
  hostDirectives: [CdkScrollable],
  host: { '[class.scroll]': 'scroll()', '(click)': 'closeOverlay($event)' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ContentContainerComponent {
  readonly scroll = input(false, { transform: booleanAttribute });

  readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly columns = contentChildren(SidebarContainerComponent);
  /** The column that lies over the content. */
  protected readonly overlay = computed(() => this.columns().find((column) => column.isOverlay()));

  /** The content is inert meanwhile: a click on it is one on the page. */
  protected closeOverlay({ target }: Event): void {
    if (target === this.element) this.overlay()?.toggle();
  }
}
