/*
 * Renders the tabs from a fixed table and the state from the view model, and passes a tap on a tab
 * back to it. While the view model yields no view, the tabs are gone but the safe area at the
 * bottom stays. The component also affects two things outside itself: a class on the body and the
 * scroll position of its parent.
 */
import { ChangeDetectionStrategy, Component, effect, ElementRef, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatIcon } from '@angular/material/icon';
import { SafeAreaComponent } from '@ui-kit/phone/safe-area.component';
import { NewsBadgeComponent } from '../menu/news-badge.component';
import { MobileFooterViewModel } from './mobile-footer.view-model';
import { type MobileTabId, tabLabels } from './tab-labels';

/**
 * The order here is the order on the screen. An icon needs a second version registered with the
 * suffix "-filled", which the selected tab shows, such as `kiv-home-filled`. `news` names the
 * counter for the badge, and tabs without it get none.
 */
export const tabs: readonly { readonly id: MobileTabId; readonly icon: string; readonly news?: 'chats' | 'meetings' }[] = [
  { id: 'posts', icon: 'kiv-post' },
  { id: 'directory', icon: 'kiv-contacts' },
  { id: 'org', icon: 'kiv-home' },
  { id: 'inbox', icon: 'kiv-chat-cloud', news: 'chats' },
  { id: 'agenda', icon: 'kiv-calendar', news: 'meetings' },
];

/** The tab bar at the bottom of the frame on a phone. */
@Component({
  selector: 'mobile-lib-footer',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatIcon, NewsBadgeComponent, SafeAreaComponent],
  providers: [MobileFooterViewModel],
  template: `
    @if (view(); as view) {
      <nav i18n-aria-label="@@mobile_lib.tabs" aria-label="Main">
        @for (tab of tabs; track tab.id) {
          @let isSelected = tab.id === view.selected;
          <button
            type="button"
            [class.door]="tab.id === 'org'"
            [disabled]="tab.id === 'posts' && view.isEventClosed"
            [attr.aria-current]="isSelected ? 'page' : null"
            (click)="open(tab.id)"
          >
            <mat-icon [svgIcon]="isSelected ? tab.icon + '-filled' : tab.icon" />
            <span [class.cdk-visually-hidden]="tab.id === 'org'">{{ labels[tab.id] }}</span>
            @if (tab.news; as news) {
              <kiv-menu-lib-news-badge [of]="news" />
            }
          </button>
        }
      </nav>
    }
    <kiv-status-bar-lib-safe-area side="bottom" />
  `,
  styleUrl: './mobile-footer.component.scss',
})
export class MobileFooterComponent {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly viewModel = inject(MobileFooterViewModel);
  /**
   * Undefined before the first value and whenever the bar is hidden; both count as no tab bar.
   */
  protected readonly view = toSignal(this.viewModel.view);
  protected readonly tabs = tabs;
  protected readonly labels = tabLabels;

  constructor() {
    // Keeps toasts above the tab bar.
    effect((onCleanup) => {
      // The body outlives this component, so the class follows the view here and the cleanup takes
      // it away when the footer is destroyed.
      document.body.classList.toggle('has-tab-bar', !!this.view());
      onCleanup(() => document.body.classList.remove('has-tab-bar'));
    });
  }

  protected async open(type: MobileTabId): Promise<void> {
    // Awaited so that the scroll position is reset after the tab has been handled, and not on the
    // screen that is being left.
    await this.viewModel.handle({ type });
    this.element.parentElement!.scrollTop = 0; // a low window has scrolled down to the tabs
  }
}
