import { NgComponentOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject, type Type } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MenuBarComponent } from '@navigation/header/menu-bar.component';
import { MenuMobileComponent } from '@navigation/header/menu-mobile.component';
import { showMobileHeader } from '@navigation/mobile/show-mobile-header';
import type { AnyScreen } from '@navigation/screens/screen';
import { CenterContainerComponent } from '@ui-kit/layout/center-container.component';
import { ContentContainerComponent } from '@ui-kit/layout/content-container.component';
import { SettingsFrameViewModel } from './settings-frame.view-model';
import { type SettingsPage, settingsPages } from './settings-pages';

/** The components of the pages that were opened since the app has started. */
const components = new Map<SettingsPage | undefined, Type<unknown>>();

/** Returns the frame once the component of its page is there, too, so that both show at once. */
export async function loadSettings(screen: AnyScreen): Promise<Type<unknown>> {
  const page = settingsPages.find((it) => it.screen === screen);
  if (page) components.set(page, await page.load());
  return SettingsFrameComponent;
}

/** A page of the settings: on desktops below the menu; on phones alone, as the menu is a page itself. */
@Component({
  selector: 'kiv-settings-lib-settings-layout',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CenterContainerComponent, ContentContainerComponent, MenuBarComponent, MenuMobileComponent, NgComponentOutlet],
  providers: [SettingsFrameViewModel],
  templateUrl: './settings-frame.component.html',
  styleUrl: './settings-frame.component.scss',
})
export class SettingsFrameComponent {
  protected readonly viewModel = inject(SettingsFrameViewModel);
  protected readonly view = toSignal(this.viewModel.view, { requireSync: true });
  protected readonly allItems = computed(() => this.view().menu.flatMap(({ items }) => items));
  protected readonly content = computed(() => components.get(this.view().page) ?? null);

  constructor() {
    showMobileHeader(
      () => this.view().header,
      (event) => this.viewModel.handle(event),
    );
  }
}
