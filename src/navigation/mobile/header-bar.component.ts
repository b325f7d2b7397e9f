import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { MatButton, MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { EndVisitComponent } from '../layouts/end-visit.component';
import { LanguageMenuComponent } from '../layouts/language-menu.component';
import type { CurrentNetwork } from '../menu/current-network.service';
import type { MobileHeaderConfig, MobileHeaderEvent } from './mobile.facade';
import { NetworkSwitcherButtonComponent } from './network-switcher-button.component';

export interface HeaderBarView extends Omit<MobileHeaderConfig, `show${string}` | 'handleGoBackButton'> {
  /** Identifies the screen. Each screen gets a new heading element, which can then receive the focus. */
  readonly screen?: object;
  /** Shown instead of the title. */
  readonly network?: CurrentNetwork & { readonly canSwitch: boolean };
  /** Shown on the button of the user's menu. */
  readonly userPhoto?: string;
  /** For visitors without an account, who have no such menu: on the first screen of a tab, and on all until they have chosen a language. */
  readonly hasLanguages?: boolean;
  /** On the first screen of a tab, if they have come by a link. */
  readonly canEndVisit?: boolean;
}

export type HeaderBarEvent = { readonly type: 'PRESS'; readonly pressed: MobileHeaderEvent } | { readonly type: 'CHOOSE_NETWORK' };

/** The row of the phone header: buttons at both ends, and the title or the current event between them. */
@Component({
  selector: 'mobile-lib-header-bar',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [EndVisitComponent, LanguageMenuComponent, MatButton, MatIcon, MatIconButton, NetworkSwitcherButtonComponent, NgTemplateOutlet],
  templateUrl: './header-bar.component.html',
  styleUrl: './header-bar.component.scss',
  host: { '[class.on-field]': 'view().backgroundStyle === "FIELD"' },
})
export class HeaderBarComponent {
  readonly view = input.required<HeaderBarView>();
  readonly action = output<HeaderBarEvent>();

  protected readonly badge = computed(() => {
    const { badge } = this.view();
    return typeof badge === 'number' ? { count: Math.min(badge, 99) } : { picture: badge };
  });

  protected press({ currentTarget }: Event, event: Omit<MobileHeaderEvent, 'htmlElement'>): void {
    this.action.emit({ type: 'PRESS', pressed: { ...event, htmlElement: currentTarget as HTMLElement } });
  }
}
