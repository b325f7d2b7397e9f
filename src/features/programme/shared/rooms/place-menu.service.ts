import { inject, Injectable } from '@angular/core';
import { DEPLOYMENT } from '@core/config/deployment';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { ExternalLinkService } from '@core/links/external-link.service';
import type { GeoPoint } from '@core/values/geo-point';
import { ActionMenuService } from '@ui-kit/action-sheet/action-menu.service';
import { ClipboardService } from '@ui-kit/clipboard/clipboard.service';
import { FocusKeeper } from '@ui-kit/layout/focus-keeper';

/** A place that is not on a map of the event. */
export interface Place {
  /** Its name or address. */
  readonly text: string;
  readonly geoPt?: GeoPoint;
}

/** Lets the user copy a place, or find the way to it in the device's map. */
@Injectable({ providedIn: 'root' })
export class PlaceMenuService {
  private readonly menus = inject(ActionMenuService);
  private readonly clipboard = inject(ClipboardService);
  private readonly links = inject(ExternalLinkService);
  private readonly device = inject(DeviceDetectService);
  private readonly focus = inject(FocusKeeper);
  private readonly mapSite = inject(DEPLOYMENT).mapSite;

  /** Opens at the button that the user has pressed. */
  open(place: Place): void {
    const actions = [
      { label: $localize`:@@place_menu.copy:Copy`, icon: 'kiv-copy', event: () => this.copy(place) },
      { label: $localize`:@@place_menu.guide:Guide me there`, icon: 'kiv-map', event: () => void this.links.open(this.addressOf(place)) },
    ];
    this.menus.open(this.focus.latest, place.text, actions).subscribe((act) => act());
  }

  private copy({ text }: Place): void {
    this.clipboard.copyText(text, {
      success: $localize`:@@place_menu.copied:Location copied`,
      error: $localize`:@@hyperlink.clipboard.text.error:Unable to copy`,
    });
  }

  private addressOf({ text, geoPt }: Place): string {
    const point = geoPt && `${geoPt.lat},${geoPt.lon}`;
    if (this.device.isIOS) return `maps:?q=${encodeURIComponent(text)}${point ? `&ll=${point}` : ''}`;
    return `${this.mapSite}/maps/search/?api=1&query=${point ?? encodeURIComponent(text)}`;
  }
}
