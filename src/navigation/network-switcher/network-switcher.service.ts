/*
 * Opens the network list in a CDK dialog, either as a popup attached to an element or as a panel
 * at an edge of the window. Both ways build their own position and data, then share one method
 * that keeps at most one such dialog open.
 */
import { Dialog, type DialogConfig } from '@angular/cdk/dialog';
import {
  createFlexibleConnectedPositionStrategy,
  createGlobalPositionStrategy,
  createRepositionScrollStrategy,
  STANDARD_DROPDOWN_BELOW_POSITIONS,
} from '@angular/cdk/overlay';
import { inject, Injectable, Injector } from '@angular/core';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { NetworkSwitcherComponent } from './network-switcher.component';
import type { NetworkKind, NetworkSwitcherData } from './network-switcher.view-model';

/** Opens the list of the user's networks. `OrgSelectLibRouteService` loads it. */
@Injectable({ providedIn: 'root' })
export class NetworkSwitcherService {
  private readonly dialogs = inject(Dialog);
  private readonly injector = inject(Injector);
  private readonly device = inject(DeviceDetectService);

  openPopup(element: Element, kind: NetworkKind): void {
    this.open(
      { kinds: [kind], isPanel: false },
      {
        positionStrategy: createFlexibleConnectedPositionStrategy(this.injector, element)
          .withPositions(STANDARD_DROPDOWN_BELOW_POSITIONS)
          .withDefaultOffsetY(4)
          .withViewportMargin(8),
        scrollStrategy: createRepositionScrollStrategy(this.injector),
        backdropClass: 'cdk-overlay-transparent-backdrop',
      },
    );
  }

  /**
   * `placement` goes into the data as well as the position, because the component compares swipes
   * with it to close the panel.
   */
  openPanel(placement: 'LEFT' | 'RIGHT'): void {
    const position = createGlobalPositionStrategy(this.injector);
    // The order counts: the view model lists the kinds as given, so agencies stand above events.
    // On phones the panel has events alone.
    this.open(
      { kinds: this.device.isPhone ? ['ORG'] : ['AGENCY', 'ORG'], isPanel: true, placement },
      {
        positionStrategy: placement === 'LEFT' ? position.left() : position.right(),
        backdropClass: 'cdk-overlay-dark-backdrop',
        height: '100%',
      },
    );
  }

  private open(
    data: NetworkSwitcherData,
    config: Pick<DialogConfig, 'positionStrategy' | 'scrollStrategy' | 'backdropClass' | 'height'>,
  ): void {
    const id = 'network-switcher';
    // Frees the id first: the CDK does not accept a second open dialog with the same id in
    // development.
    this.dialogs.getDialogById(id)?.close();
    // Where a screen keyboard would pop up, the dialog itself takes the focus instead of its first
    // input.
    this.dialogs.open(NetworkSwitcherComponent, {
      id,
      data,
      ariaLabel: $localize`:@@mobile_org_select.title:Select network`,
      autoFocus: this.device.hasScreenKeyboard ? 'dialog' : 'input',
      ...config,
    });
  }
}
