import { ChangeDetectionStrategy, Component, computed, ElementRef, inject, input, output, signal } from '@angular/core';
import { MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { MenuModule } from '@ui-kit/material/menu';
import { passiveTooltips } from '@ui-kit/material/passive-tooltips';
import { MatTooltip } from '@angular/material/tooltip';
import { OverflowContainerComponent, OverflowEllipsisDirective, OverflowItemDirective } from '@ui-kit/layout/overflow-container.component';
import type { HeaderEvent, HeaderUser, Shortcut } from './header-view';
import { NetworkLogoComponent } from './network-logo.component';

/** The button for all other events is placed between the networks and the user's own pages. */
const openButton = 'OPEN';

/** Shortcuts to the networks used last, and to the user's own pages in the event. */
@Component({
  selector: 'kiv-menu-lib-shortcut-menu',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    MatIcon,
    MatIconButton,
    MenuModule,
    MatTooltip,
    NetworkLogoComponent,
    OverflowContainerComponent,
    OverflowEllipsisDirective,
    OverflowItemDirective,
  ],
  providers: [passiveTooltips],
  templateUrl: './shortcut-menu.component.html',
  styleUrl: './shortcut-menu.component.scss',
})
export class ShortcutMenuComponent {
  readonly user = input.required<HeaderUser>();
  readonly action = output<HeaderEvent>();

  protected readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  protected readonly openButton = openButton;
  protected readonly openLabel = $localize`:@@menu_lib.open_event:Open or join an event`;
  protected readonly removeLabel = (name: string) => $localize`:@@menu_lib.remove_shortcut:Remove ${name}:name: from here`;
  protected readonly items = computed(() => [...this.user().networks, openButton, ...this.user().pages] as const);
  protected readonly hidden = signal<readonly (Shortcut | typeof openButton)[]>([]);
  protected readonly keyOf = (item: Shortcut | typeof openButton) => (item === openButton ? item : item.key);

  protected list(networks: 'ORG' | 'AGENCY', beside: EventTarget | null): void {
    this.action.emit({ type: 'LIST_NETWORKS', networks, element: beside as HTMLElement });
  }
}
