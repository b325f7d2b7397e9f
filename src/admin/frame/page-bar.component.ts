/*
 * Shows the head of the open area: the title on desktops, a bar of pages if there is more than
 * one, the help button, and a notice if the menu marks the page as unused. The menu comes in from
 * the frame, and a chosen page goes back to it through the output, so nothing is opened here.
 * While the menu is undefined, the bar stays empty.
 */
import { ChangeDetectionStrategy, Component, computed, ElementRef, inject, input, output } from '@angular/core';
import { ConfigService } from '@core/config/config.service';
import { MenuBarComponent } from '@navigation/header/menu-bar.component';
import { injectScreen } from '@navigation/screens/inject-screen';
import { HelpTriggerButtonComponent } from '@ui-kit/help/help-trigger-button.component';
import { showFromTop } from '@ui-kit/layout/show-from-top';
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
      <kiv-help-lib-help-trigger-button />
      @if (menu.isUnused) {
        <p i18n="@@org_admin.unused_page">
          This page is not in the menu: the event does not use this feature at present, or it is a beta feature that you have not switched
          on. To have it switched on, write to {{ supportEmail }}.
        </p>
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
    // The assertion holds because the template reads this inside its check of the menu, and a
    // computed signal does not run before it is read.
    const { title, pages } = this.menu()!;
    const page = pages.length > 1 && pages.find(({ isActive }) => isActive);
    // An area "Tickets" with two pages, of which "Sales" is active, reads "Tickets – Sales". Null
    // removes the attribute, so the visible title serves as the name of the heading.
    return page ? `${title} – ${page.label}` : null;
  });
  protected readonly supportEmail = inject(ConfigService).supportEmail;
  protected readonly isPhone = injectScreen().isPhone;

  constructor() {
    const element = inject<ElementRef<Element>>(ElementRef).nativeElement;
    // Both are functions because neither value is ready in the constructor: the required input is
    // not set yet, and the element need not be inside its main element.
    showFromTop(
      () => this.menu()?.open,
      () => element.closest('main') ?? undefined,
    );
  }
}
