import { OverlayContainer } from '@angular/cdk/overlay';
import { ChangeDetectionStrategy, Component, DestroyRef, inject } from '@angular/core';
import { UIView } from '@uirouter/angular';
import { PageBarComponent } from './page-bar.component';

/** The place of the console's pages on a desktop. Its controls are smaller than elsewhere, also in menus and dialogs. */
@Component({
  selector: 'kiv-org-admin-menu-lib-content',
  imports: [PageBarComponent, UIView],
  template: `
    <kiv-org-admin-menu-lib-org-admin-submenu-view />
    <ui-view name="content" />
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: var(--mv-4);
      padding: 20px 28px var(--mv-6);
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
