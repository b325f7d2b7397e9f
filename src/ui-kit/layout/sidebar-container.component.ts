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

  private readonly hasRoom = inject(BreakpointObserver).observe(
    inject(new HostAttributeToken('right-column'), { optional: true }) === null ? '(width >= 1014px)' : '(width >= 1270px)',
  );
  private readonly room = toSignal(this.hasRoom, { requireSync: true });

  readonly isOpen = linkedSignal(() => this.room().matches && this.showByDefault());
  /** Whether it lies over the content. */
  readonly isOverlay = computed(() => this.isOpen() && !this.room().matches);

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
