import { inject, Injectable } from '@angular/core';
import { ConfigService } from '@core/config/config.service';
import { placeInApp } from '@core/links/place-in-app';
import { log } from '@core/log/logger';
import { NativeUniversalLinkService } from '@core/phone-shell/native-universal-link.service';
import { AppLinkService } from './app-link.service';

/** Opens the platform's web URLs that the phone passes to the app. */
@Injectable({ providedIn: 'root' })
export class UniversalLinkStartupWatchService {
  private readonly native = inject(NativeUniversalLinkService);
  private readonly config = inject(ConfigService);
  private readonly appLinks = inject(AppLinkService);

  /** To be called once, at the start. */
  watchForUniversalLinks(): void {
    this.native.universalLink.subscribe((address) => this.debugOpenUniversalLink(address));
  }

  /** Simulates the phone passing this URL to the app. */
  debugOpenUniversalLink(address: string): void {
    const place = placeInApp(address, this.config);
    if (place) void this.appLinks.open('UniversalLink: route to state', place);
    else log.error('a universal link that leads nowhere in the app');
  }
}
