import { inject, Injectable } from '@angular/core';
import { DeviceDetectService } from '@core/config/device-detect.service';
import type { SessionPanelParams } from '@features/programme/shared/grid/session-panel';
import { DialogService } from '@ui-kit/dialogs/dialog.service';
import { lastValueFrom } from 'rxjs';
import { SessionPanelComponent } from './session-panel.component';

/** In pixels. */
const [width, usualHeight, gap] = [390, 780, 12];

@Injectable({ providedIn: 'root' })
export class SessionPanelService {
  private readonly dialogs = inject(DialogService);
  private readonly device = inject(DeviceDetectService);

  open(params: SessionPanelParams, anchor: DOMRect): Promise<unknown> {
    const dialog = this.dialogs.open(SessionPanelComponent, {
      coversPhone: true,
      size: 'small',
      backdropClass: 'cdk-overlay-transparent-backdrop',
      position: this.device.isPhone ? undefined : placeBeside(anchor, innerWidth, innerHeight),
      data: params,
    });
    return lastValueFrom(dialog.afterClosed());
  }
}

/**
 * At the right if there is space, else at the left; over the end of what is too wide for both, as the start says its time. It stays within the
 * window also when that gets smaller.
 */
function placeBeside({ left, right, top }: DOMRect, windowWidth: number, windowHeight: number) {
  const [atLeft, atRight, atEnd] = [left - gap - width, right + gap, windowWidth - gap - width];
  const x = atRight <= atEnd ? atRight : atLeft >= gap ? atLeft : atEnd;
  const fits = top + usualHeight + gap <= windowHeight;
  return {
    left: `clamp(${gap}px, ${x}px, 100vw - ${width + gap}px)`,
    ...(fits ? { top: `clamp(${gap}px, ${top}px, 100dvh - ${usualHeight + gap}px)` } : { bottom: `${gap}px` }),
  };
}
