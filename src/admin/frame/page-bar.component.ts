import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { MenuBarComponent } from '@navigation/header/menu-bar.component';
import { injectScreen } from '@navigation/screens/inject-screen';
import { HelpTriggerButtonComponent } from '@ui-kit/help/help-trigger-button.component';
import type { ConsoleMenu } from './console-menu';

/** The title and the pages of the open area. On phones, the frame's header has the title. */
@Component({
  selector: 'mv-admin-page-bar',
  imports: [HelpTriggerButtonComponent, MenuBarComponent],
  template: `
    @if (menu(); as menu) {
      @if (!isPhone) {
        <h1 [attr.aria-label]="fullTitle()">{{ menu.title }}</h1>
      }
      @if (menu.pages.length > 1) {
        <nav [attr.aria-label]="menu.title">
          <kiv-menu-lib-menu-bar [items]="menu.pages" (action)="action.emit($event)" />
        </nav>
      }
      @if (menu.hasHelp) {
        <kiv-help-lib-help-trigger-button />
      }
    }
  `,
  styleUrl: './page-bar.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PageBarComponent<Item> {
  readonly menu = input.required<ConsoleMenu<Item> | undefined>();
  /** Emits the page to open. */
  readonly action = output<Item>();

  /** The title of the area, which several pages have in common, with that of the page. */
  protected readonly fullTitle = computed(() => {
    const { title, pages } = this.menu()!;
    const page = pages.length > 1 && pages.find(({ isActive }) => isActive);
    return page ? `${title} – ${page.label}` : null;
  });
  protected readonly isPhone = injectScreen().isPhone;
}
