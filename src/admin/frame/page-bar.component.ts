import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MenuBarComponent } from '@navigation/header/menu-bar.component';
import { injectScreen } from '@navigation/screens/inject-screen';
import { HelpTriggerButtonComponent } from '@ui-kit/help/help-trigger-button.component';
import { ConsoleMenuViewModel } from './console-menu.view-model';

/** The title and the pages of the open area. On phones, the frame's header has the title. */
@Component({
  selector: 'kiv-org-admin-menu-lib-org-admin-submenu-view',
  imports: [HelpTriggerButtonComponent, MenuBarComponent],
  template: `
    @if (view(); as view) {
      @if (!isPhone) {
        <h1>{{ view.title }}</h1>
      }
      @if (view.pages.length > 1) {
        <nav [attr.aria-label]="view.title">
          <kiv-menu-lib-menu-bar [items]="view.pages" (action)="viewModel.handle($event)" />
        </nav>
      }
      @if (view.hasHelp) {
        <kiv-help-lib-help-trigger-button />
      }
    }
  `,
  styleUrl: './page-bar.component.scss',
  providers: [ConsoleMenuViewModel],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PageBarComponent {
  protected readonly viewModel = inject(ConsoleMenuViewModel);
  protected readonly view = toSignal(this.viewModel.view);
  protected readonly isPhone = injectScreen().isPhone;
}
