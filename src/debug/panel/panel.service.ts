import { createGlobalPositionStrategy, createOverlayRef, type OverlayRef } from '@angular/cdk/overlay';
import { ComponentPortal } from '@angular/cdk/portal';
import { inject, Injectable, Injector } from '@angular/core';
import { ConfigService } from '@core/config/config.service';
import { FeatureService } from '@core/features/feature.service';
import { first } from 'rxjs';
import { DebugSettingsService } from '../menu/debug-settings.service';
import { DebugPanelComponent } from './panel.component';

/** Shows the technical state in the bottom left corner, over all screens. */
@Injectable({ providedIn: 'root' })
export class DebugPanelService {
  private readonly injector = inject(Injector);
  private readonly settings = inject(DebugSettingsService);
  private overlay?: OverlayRef;

  constructor() {
    this.settings.state.select('isPanelOpen').subscribe((isOpen) => (isOpen ? this.open() : this.close()));
    if (inject(ConfigService).isDebug) this.openWithFeatures(inject(FeatureService));
  }

  /** Opens by itself with the first feature that is being tested, unless the panel has been closed in this tab. */
  private openWithFeatures({ flagChange }: FeatureService): void {
    flagChange
      .pipe(first(({ array }) => array.some(({ isEnabled }) => isEnabled)))
      .subscribe(() => this.settings.update({ isPanelOpen: this.settings.state.value.isPanelOpen ?? true }));
  }

  private open(): void {
    const positionStrategy = createGlobalPositionStrategy(this.injector).bottom('0').left('0');
    this.overlay = createOverlayRef(this.injector, { positionStrategy });
    const { instance } = this.overlay.attach(new ComponentPortal(DebugPanelComponent));
    this.overlay.overlayElement.style.pointerEvents = 'none'; // the tab bar lies below the panel's margin
    instance.closed.subscribe(() => this.settings.update({ isPanelOpen: false }));
  }

  private close(): void {
    this.overlay?.dispose();
    this.overlay = undefined;
  }
}
