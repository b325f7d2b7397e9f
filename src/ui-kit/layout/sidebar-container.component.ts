import { BreakpointObserver } from '@angular/cdk/layout';
import {
  afterRenderEffect,
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  ElementRef,
  HostAttributeToken,
  inject,
  input,
  linkedSignal,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';

/**
 * A column beside the content of a `layout-lib-content-container`: on the left, or with the attribute `right-column` on the
 * right. Where the window is too narrow for it, it is closed, and opens over the content. Set `[style.width.px]` to resize it.
 */
@Component({
  selector: 'layout-lib-sidebar-container', // eslint-disable-line @angular-eslint/component-selector
  template: `<ng-content />`,
  styleUrl: './sidebar-container.component.scss',
  host: {
    role: 'region',
    tabindex: '-1',
    '[hidden]': '!isOpen()',
    '[class.overlay]': 'isOverlay()',
    '(keydown.escape)': 'isOverlay() && toggle()',
  },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SidebarContainerComponent {
  /** Whether it is open initially, if there is enough space. */
  readonly showByDefault = input(true, { transform: booleanAttribute });
  /** In a narrow window the page's styles make room for it, and it never lies over the content. */
  readonly takesRoom = input(false, { transform: booleanAttribute });
  /** Another column has taken its room. */
  readonly isCrowded = input(false);

  private readonly breakpoint = inject(BreakpointObserver).observe(
    inject(new HostAttributeToken('right-column'), { optional: true }) === null ? '(width >= 1014px)' : '(width >= 1270px)',
  );
  private readonly isWide = toSignal(this.breakpoint, { requireSync: true });
  private readonly hasRoom = computed(() => this.isWide().matches && !this.isCrowded());

  readonly isOpen = linkedSignal(() => this.hasRoom() && this.showByDefault());
  /** It is open where there is no room for it. */
  readonly isTight = computed(() => this.isOpen() && !this.hasRoom());
  /** Whether it lies over the content. */
  readonly isOverlay = computed(() => this.isTight() && !this.takesRoom());

  constructor() {
    const { nativeElement } = inject<ElementRef<HTMLElement>>(ElementRef);
    afterRenderEffect((onCleanup) => {
      if (!this.isOverlay()) return;
      const opener = document.activeElement as HTMLElement | null;
      nativeElement.focus();
      onCleanup(() => opener?.focus());
    });
  }

  toggle(): void {
    this.isOpen.update((isOpen) => !isOpen);
  }
}
