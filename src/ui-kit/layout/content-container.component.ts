import { CdkScrollable } from '@angular/cdk/scrolling';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ChangeDetectionStrategy, Component, computed, contentChildren, ElementRef, inject } from '@angular/core';
import { fromEvent } from 'rxjs';
import { SidebarContainerComponent } from './sidebar-container.component';
import { SkipLinksComponent } from './skip-links.component';

/**
 * A desktop page: scrolling content, with side columns that stay in view where there is enough space.
 *
 * ```html
 * <layout-lib-content-container #page>
 *   <layout-lib-sidebar-container #filters aria-label="Filters">…</layout-lib-sidebar-container>
 *   <layout-lib-center-container>
 *     <h1>Programme</h1>
 *     <virtual-scroll-viewport [scroller]="page.element">…</virtual-scroll-viewport>
 *   </layout-lib-center-container>
 *   <layout-lib-sidebar-container right-column aria-label="Sponsors">…</layout-lib-sidebar-container>
 * </layout-lib-content-container>
 * ```
 */
@Component({
  selector: 'layout-lib-content-container', // eslint-disable-line @angular-eslint/component-selector
  imports: [SkipLinksComponent],
  template: `
    <mv-skip-links />
    <ng-content select="layout-lib-sidebar-container:not([right-column])" />
    <div class="content" [inert]="overlay()"><ng-content /></div>
    <ng-content select="layout-lib-sidebar-container[right-column]" />
  `,
  styleUrl: './content-container.component.scss',
  hostDirectives: [CdkScrollable],
  host: { tabindex: '-1', '(click)': 'closeOverlay($event)' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ContentContainerComponent {
  readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly columns = contentChildren(SidebarContainerComponent);
  /** The column that lies over the content. */
  protected readonly overlay = computed(() => this.columns().find((column) => column.isOverlay()));

  constructor() {
    const scrollKeys = ['ArrowDown', 'ArrowUp', 'End', 'Home', 'PageDown', 'PageUp', ' '];
    fromEvent<KeyboardEvent>(document, 'keydown')
      .pipe(takeUntilDestroyed())
      .subscribe(({ key, target }) => {
        // The browser then scrolls this element, though it is no stop of the Tab key.
        if (scrollKeys.includes(key) && (target as HTMLElement).matches('body, main, h1') && !this.element.contains(target as Node))
          this.element.focus({ preventScroll: true });
      });
  }

  /** The content is inert while a column overlays it, so a click on the content targets this element. */
  protected closeOverlay({ target }: Event): void {
    if (target === this.element) this.overlay()?.toggle();
  }
}
