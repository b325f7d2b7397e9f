import { inject, Injectable } from '@angular/core';
import { LocaleSwitchService } from '@core/locale/locale-switch.service';
import { Locale } from '@core/locale/locale.api';
import { ReloadService } from '@core/session/reload.service';

/** Changes the language of the sign-in. */
@Injectable({ providedIn: 'root' })
export class LoginLocaleService {
  private readonly localeSwitch = inject(LocaleSwitchService);
  private readonly reload = inject(ReloadService);

  /** Stores the language, and loads the page anew at `path`. Where the device keeps nothing, the address names the language. */
  setLocale(locale: Locale, path: string): void {
    const query = this.localeSwitch.saveForNextLoad(locale) ? '' : `?locale=${Locale.getName(locale)}`;
    const address = path.replace(/([?&])locale=[^&]*&?/, '$1').replace(/[?&]$/, ''); // it would set the language again
    this.reload.load(`${this.reload.baseUrl}${query}#${address}`);
  }
}
