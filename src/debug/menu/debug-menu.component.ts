import { ChangeDetectionStrategy, Component, inject, Injector, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, ReactiveFormsModule, Validators } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { MatDialogRef } from '@angular/material/dialog';
import { MatOption, MatSelect } from '@angular/material/select';
import { emailValidator } from '@core/forms/email-address';
import { ApiErrorState } from '@core/requests/debug-api-error.service';
import { LoginService } from '@core/session/login.service';
import type { StringEnumOperations } from '@core/values/string-enum';
import { UserAction } from '@core/view-model/user-action';
import { QrDisplayDialogService } from '@features/check-in/shared/qr-display.component';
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

interface SampleLink {
  readonly name: string;
  readonly open: () => Promise<void>;
}

interface LinkKind {
  readonly label: string;
  readonly links: readonly SampleLink[];
  /** Whom the links are for. */
  readonly email?: FormControl<string>;
}

/** Sets how the app behaves in this tab, and opens sample links. */
@Component({
  selector: 'mv-debug-menu',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [DialogComponent, FormFieldModule, MatButton, MatOption, MatSelect, ReactiveFormsModule, SlideToggleModule],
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
  private readonly links = inject(SampleLinksService);
  private readonly email = new FormControl(inject(LoginService).email() ?? '', {
    nonNullable: true,
    validators: [Validators.required, emailValidator],
  });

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
  protected readonly linkKinds: readonly LinkKind[] = [
    {
      label: 'From an email',
      links: linksOf(SampleHyperlinkType, (type) => this.links.openLandingLink(type, this.email.value)),
      email: this.email,
    },
    { label: 'Into an event', links: linksOf(SampleDeepLinkType, (type) => this.links.openDeepLink(type)) },
    { label: 'For people without an account', links: linksOf(SampleAnonymousType, (type) => this.links.openAnonymousLink(type)) },
  ];
  protected readonly opened = signal<LinkKind | undefined>(undefined);

  protected readonly pages = [
    { label: 'Widgets', open: () => this.screens.goTo('ngx-debug.widgets', {}) },
    { label: 'Subscriptions', open: () => this.screens.goTo('ngx-debug.check', {}) },
    { label: 'Beta features', open: () => this.settingsPages.gotoBetaFeatures() },
    { label: 'History', open: () => openHistory(this.injector) },
    { label: 'Expiring QR code', open: () => this.injector.get(QrDisplayDialogService).show() },
  ];

  protected turn(key: (typeof this.switches)[number]['key'], isOn: boolean): void {
    this.settings.update({ [key]: isOn });
  }

  protected open(page: () => unknown): void {
    this.dialog.close();
    void page();
  }

  protected openLink(kind: LinkKind, link: SampleLink): void {
    if (kind.email?.invalid) return kind.email.markAsTouched();
    this.opening.run(() => {
      this.opened.set(kind);
      return link.open().then(
        () => undefined,
        () => 'This backend gives no sample links.',
      );
    });
  }
}

function linksOf<N extends string, K extends string>(
  types: StringEnumOperations<N, K>,
  open: (type: `${N}.${K}`) => Promise<void>,
): readonly SampleLink[] {
  return types.values.map((type) => ({ name: types.getName(type), open: () => open(type) }));
}

export function openDebugMenu(injector: Injector): void {
  injector.get(DialogService).open(DebugMenuComponent);
}
