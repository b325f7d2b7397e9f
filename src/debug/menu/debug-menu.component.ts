import { ChangeDetectionStrategy, Component, inject, Injector } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MatDialogRef } from '@angular/material/dialog';
import { MatOption, MatSelect } from '@angular/material/select';
import { ApiErrorState } from '@core/requests/debug-api-error.service';
import { LoginService } from '@core/session/login.service';
import { UserAction } from '@core/view-model/user-action';
import { ScreenService } from '@navigation/screens/screen.service';
import { SettingsLibRouteService } from '@navigation/screens/settings-lib-route.service';
import { DialogComponent } from '@ui-kit/dialogs/dialog.component';
import { DialogService } from '@ui-kit/dialogs/dialog.service';
import { FormFieldModule } from '@ui-kit/material/form-field';
import { SlideToggleModule } from '@ui-kit/material/slide-toggle';
import { SampleAnonymousType, SampleDeepLinkType, SampleHyperlinkType } from '../links/sample-link-types';
import { SampleLinksService } from '../links/sample-links.service';
import { DebugSettingsService } from './debug-settings.service';
import { openHistory } from './history.component';

/** Sets how the app behaves in this tab, and opens sample links. */
@Component({
  selector: 'mv-debug-menu',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [DialogComponent, FormFieldModule, MatButton, MatOption, MatSelect, SlideToggleModule],
  templateUrl: './debug-menu.component.html',
  styleUrl: './debug-menu.component.scss',
})
export class DebugMenuComponent {
  private readonly injector = inject(Injector);
  private readonly dialog = inject(MatDialogRef);
  private readonly screens = inject(ScreenService);
  private readonly settingsPages = inject(SettingsLibRouteService);
  private readonly opening = new UserAction();
  protected readonly settings = inject(DebugSettingsService);
  protected readonly links = inject(SampleLinksService);
  protected readonly email = inject(LoginService).email() ?? '';

  protected readonly state = toSignal(this.settings.state, { requireSync: true });
  protected readonly openingState = toSignal(this.opening.state, { requireSync: true });

  protected readonly switches = [
    { key: 'isOnline', label: 'Online' },
    { key: 'slowBackend', label: 'Slow backend: 5 seconds more for each call' },
    { key: 'isPanelOpen', label: 'Technical state in the corner' },
    { key: 'randomTheme', label: 'Random colours' },
    { key: 'mobileSimulation', label: 'Play a phone' },
    { key: 'vendorSearch', label: 'Search settings beside exhibitors' },
    { key: 'productSearch', label: 'Search settings beside products' },
    { key: 'linkAnchor', label: 'Links to settings' },
    { key: 'mapDebug', label: 'Inspect geographic maps' },
  ] as const;
  protected readonly failures = [
    { value: ApiErrorState.DISABLED, label: 'None' },
    { value: ApiErrorState.NETWORK, label: 'All, without an answer' },
    { value: ApiErrorState.PERIODIC, label: 'Every fifth, without an answer' },
    { value: ApiErrorState.REASON_CYCLE, label: 'All, refused for each reason in turn' },
  ];
  protected readonly landing = SampleHyperlinkType;
  protected readonly deep = SampleDeepLinkType;
  protected readonly anonymous = SampleAnonymousType;

  protected readonly pages = [
    { label: 'Widgets', open: () => this.screens.goTo('ngx-debug.widgets') },
    { label: 'Subscriptions', open: () => this.screens.goTo('ngx-debug.check') },
    { label: 'Beta features', open: () => this.settingsPages.gotoBetaFeatures() },
    { label: 'History', open: () => openHistory(this.injector) },
  ];

  protected turn(key: (typeof this.switches)[number]['key'], isOn: boolean): void {
    this.settings.update({ [key]: isOn });
  }

  protected open(page: () => unknown): void {
    this.dialog.close();
    void page();
  }

  protected openAnonymousLink(type: SampleAnonymousType): void {
    this.opening.run(() =>
      this.links.openAnonymousLink(type).then(
        () => undefined,
        () => 'This backend gives no sample links.',
      ),
    );
  }
}

export function openDebugMenu(injector: Injector): void {
  injector.get(DialogService).open(DebugMenuComponent);
}
