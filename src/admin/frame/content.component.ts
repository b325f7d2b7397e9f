import { OverlayContainer } from '@angular/cdk/overlay';
import { ChangeDetectionStrategy, Component, DestroyRef, inject } from '@angular/core';
import { UIView } from '@uirouter/angular';

/** The place of the console's pages on a desktop. Its controls are smaller than elsewhere, also in menus and dialogs. */
@Component({
  selector: 'kiv-org-admin-menu-lib-content',
  imports: [UIView],
  template: `<ui-view name="content" />`,
  styles: `
    :host {
      display: block;
      padding: var(--mv-4) 28px var(--mv-6);
    }
  `,
  host: { class: 'mv-console' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ContentComponent {
  constructor() {
    const { classList } = inject(OverlayContainer).getContainerElement();
    classList.add('mv-console');
    inject(DestroyRef).onDestroy(() => classList.remove('mv-console'));
  }
}
