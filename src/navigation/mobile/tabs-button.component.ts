/*
 * Puts the footer's tabs into a menu behind one header button. It runs on its own instance of the
 * footer's view model, which supplies the selected tab and handles the choice, so the tabs lead to
 * the same handler as in the footer. The dot on the button and the counts in the menu come from
 * the same news signal.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { ActionMenuService } from '@ui-kit/action-sheet/action-menu.service';
import { combineLatest } from 'rxjs';
import { MenuNewsService } from '../menu/menu-news.service';
import { tabs } from './mobile-footer.component';
import { type MobileFooterView, MobileFooterViewModel } from './mobile-footer.view-model';
import { tabLabels } from './tab-labels';

/** Offers the tabs in the header, for the lowest windows: there they are below the screen, and a long list keeps people from getting to them. */
@Component({
  selector: 'mobile-lib-tabs-button',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatButton],
  providers: [MobileFooterViewModel],
  template: `
    @if (view(); as view) {
      <button matButton type="button" aria-haspopup="menu" (click)="choose($event, view)">
        {{ label }}
        @if (news().chats || news().meetings) {
          <span class="dot"><span class="cdk-visually-hidden" i18n="@@mobile_lib.tab.notifications">Notifications</span></span>
        }
      </button>
    }
  `,
  styles: `
    button {
      --mat-button-text-horizontal-padding: 8px;
      --mat-button-text-label-text-color: currentcolor;

      min-width: 0;
      color: inherit;
    }

    .dot {
      display: inline-block;
      width: 8px;
      height: 8px;
      border-radius: 50%;
      background: var(--mv-badge);
      vertical-align: 6px;
      forced-color-adjust: none;
    }
  `,
})
export class TabsButtonComponent {
  private readonly menus = inject(ActionMenuService);
  private readonly viewModel = inject(MobileFooterViewModel);
  protected readonly view = toSignal(this.viewModel.view);
  private readonly menuNews = inject(MenuNewsService);
  /**
   * With `requireSync`, both streams must emit as soon as they are subscribed to, or `toSignal`
   * throws. In return `news()` is never undefined.
   */
  protected readonly news = toSignal(combineLatest({ chats: this.menuNews.chats, meetings: this.menuNews.meetings }), {
    requireSync: true,
  });
  protected readonly label = $localize`:@@mobile_lib.drawer.label:Menu`;

  /**
   * `currentTarget` is the button, even when the tap lands on the dot inside it. The browser
   * clears it after the event, so it is read at once.
   */
  protected choose({ currentTarget }: Event, { selected, isEventClosed }: MobileFooterView): void {
    const actions = tabs
      .filter(({ id }) => id !== 'posts' || !isEventClosed)
      .map(({ id, icon, news }) => {
        // Tabs without a counter and counts of 0 keep the plain label; a count of 3 turns "Chats"
        // into "Chats (3)". The counts are read once, when the menu opens.
        const count = news && this.news()[news];
        return { label: count ? `${tabLabels[id]} (${count})` : tabLabels[id], icon, event: id, isSelected: id === selected };
      });
    this.menus.open(currentTarget as HTMLElement, this.label, actions).subscribe((type) => void this.viewModel.handle({ type }));
  }
}
