import { ChangeDetectionStrategy, Component, computed, signal } from '@angular/core';
import { MenuBarComponent } from '@navigation/header/menu-bar.component';
import { MenuMobileComponent } from '@navigation/header/menu-mobile.component';
import { PhonyMainMenuViewComponent } from '@navigation/header/phony-main-menu.component';
import { SampleComponent } from './sample.component';

const places = [
  { label: 'Account', icon: 'kiv-settings-account' },
  { label: 'Security', icon: 'kiv-settings-security' },
  { label: 'Notifications', icon: 'kiv-notifications' },
  { label: 'Language', icon: 'kiv-language' },
].map((place) => ({ ...place, event: place.label }));

@Component({
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MenuBarComponent, MenuMobileComponent, PhonyMainMenuViewComponent, SampleComponent],
  template: `
    <mv-sample caption="The places of one area, on a desktop">
      <kiv-menu-lib-menu-bar [items]="items()" (action)="current.set($event)" />
    </mv-sample>
    <mv-sample caption="The same on a phone">
      <kiv-menu-lib-menu-mobile class="phone" [items]="places" (action)="current.set($event)" />
    </mv-sample>
    <mv-sample caption="The header of an event, only to look at">
      <kiv-menu-lib-phony-main-menu-view orgId="expo" />
    </mv-sample>
  `,
  styles: `
    .phone {
      width: 360px;
    }

    kiv-menu-lib-menu-bar,
    kiv-menu-lib-phony-main-menu-view {
      width: 100%;
    }
  `,
})
export class MenusSection {
  protected readonly places = places;
  protected readonly current = signal('Account');
  protected readonly items = computed(() =>
    places.map((place) => ({ ...place, isActive: place.event === this.current(), isNew: place.label === 'Notifications' })),
  );
}
