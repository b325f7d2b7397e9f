import { booleanAttribute, ChangeDetectionStrategy, Component, computed, contentChildren, input } from '@angular/core';
import { CdkScrollable } from '@angular/cdk/scrolling';
import { SidebarContainerComponent } from './sidebar-container.component';

/**
 * A page of a desktop: its content, and columns beside it where there is room. A page with `scroll` scrolls as a whole, and its
 * columns stay in sight. Without, the content fills the height and scrolls by itself: a long list.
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
  imports: [CdkScrollable],
  template: `
    <div class="page" cdkScrollable [class.scroll]="scroll()">
      <ng-content select="layout-lib-sidebar-container:not([right-column])" />
      <div class="content" [inert]="overlay()"><ng-content /></div>
      <ng-content select="layout-lib-sidebar-container[right-column]" />
    </div>
    @if (overlay(); as column) {
      <button class="scrim" type="button" tabindex="-1" aria-hidden="true" (click)="column.toggle()"></button>
    }
  `,
  styleUrl: './content-container.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ContentContainerComponent {
  readonly scroll = input(false, { transform: booleanAttribute });

  private readonly columns = contentChildren(SidebarContainerComponent);
  protected readonly overlay = computed(() => this.columns().find((column) => column.isOverlay()));
}
