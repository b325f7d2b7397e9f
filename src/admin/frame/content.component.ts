import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ConsoleMenuViewModel } from './console-menu.view-model';
import { PageBarComponent } from './page-bar.component';
import { PageComponent } from './page.component';
import { useSmallOverlays } from './small-overlays';

/** The place of the console's pages on a desktop. Its controls are smaller than elsewhere, also in menus and dialogs. */
@Component({
  selector: 'kiv-org-admin-menu-lib-content',
  imports: [PageBarComponent, PageComponent],
  template: `
    <mv-admin-page-bar [menu]="view()" (action)="viewModel.handle($event)" />
    <mv-admin-page />
  `,
  styleUrl: './pages.scss',
  host: { class: 'mv-console' },
  providers: [ConsoleMenuViewModel],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ContentComponent {
  protected readonly viewModel = inject(ConsoleMenuViewModel);
  protected readonly view = toSignal(this.viewModel.view);

  constructor() {
    useSmallOverlays();
  }
}
