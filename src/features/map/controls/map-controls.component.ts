import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { DeviceDetectService } from '@core/config/device-detect.service';

/** NORTH: turn north to the top. */
export type MapControl = 'NORTH' | 'ZOOM_IN' | 'ZOOM_OUT';

/** The compass at the right edge of a map that is turned and, on devices without a touch screen, the buttons to zoom. */
@Component({
  selector: 'mv-map-controls',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatIcon, MatIconButton],
  template: `
    @if (rotation()) {
      <button matIconButton i18n-aria-label="@@compass" aria-label="Compass" (click)="action.emit('NORTH')">
        <svg viewBox="0 0 24 24" [style.rotate.deg]="rotation()" aria-hidden="true">
          <path class="north" d="M12 2l4 10H8z" />
          <path d="M12 22l4-10H8z" />
        </svg>
      </button>
    }
    @if (hasZoomButtons) {
      <div>
        <button matIconButton i18n-aria-label="@@map_lib.zoom.plus" aria-label="Zoom in" (click)="action.emit('ZOOM_IN')">
          <mat-icon svgIcon="kiv-plus" />
        </button>
        <button matIconButton i18n-aria-label="@@map_lib.zoom.minus" aria-label="Zoom out" (click)="action.emit('ZOOM_OUT')">
          <mat-icon svgIcon="kiv-minus" />
        </button>
      </div>
    }
  `,
  styles: `
    :host {
      position: absolute;
      inset: var(--mv-4) var(--mv-4) calc(var(--mv-4) + var(--docked, 0px));
      display: flex;
      flex-direction: column;
      align-items: flex-end;
      pointer-events: none; /* the map is below */
    }

    button {
      display: block;
      pointer-events: auto;
      color: var(--mv-text);
      background: var(--mv-raised);
      box-shadow: var(--mv-shadow-2);
    }

    div {
      margin-top: auto;
    }

    button + button {
      margin-top: var(--mv-2);
    }

    svg {
      display: block;
      width: 24px;
      height: 24px;
      fill: var(--mv-muted);
    }

    .north {
      fill: var(--mv-accent);
    }
  `,
})
export class MapControlsComponent {
  /** Where north is, in degrees clockwise from the upper edge. */
  readonly rotation = input(0);
  readonly action = output<MapControl>();

  private readonly device = inject(DeviceDetectService);
  protected readonly hasZoomButtons = !this.device.isTouchDevice && !this.device.isPhone;
}
