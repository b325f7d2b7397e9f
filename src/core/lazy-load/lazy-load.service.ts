import { inject, Injectable } from '@angular/core';
import type { StripeConstructor } from '@stripe/stripe-js';
import { ConfigService } from '../config/config.service';
import { MINUTE } from '../time/time-units';
import type { JitsiMeetExternalAPIConstructor } from './jitsi-api';

/**
 * Scripts outside the build, each loaded when a screen first needs it. Their URLs are in the setting `libraries`, under the names used
 * here, and the page's policy allows no others. Loading a script returns its global; after a failure the next call tries again.
 */
@Injectable({ providedIn: 'root' })
export class LazyLoadService {
  private readonly libraries = inject(ConfigService).libraries;
  private readonly loads = new Map<string, Promise<unknown>>();

  stripe(): Promise<StripeConstructor> {
    return this.script('stripe', 'Stripe');
  }

  jitsi(): Promise<JitsiMeetExternalAPIConstructor> {
    return this.script<JitsiMeetExternalAPIConstructor>('jitsi', 'JitsiMeetExternalAPI');
  }

  private script<T>(name: string, global: string): Promise<T> {
    const library = this.libraries?.[name];
    if (!library?.url) return Promise.reject(new Error(`Unable to load ${name}: the setting "libraries" has no address for it`));

    const load =
      this.loads.get(name) ??
      new Promise((resolve, reject) => {
        const script = Object.assign(document.createElement('script'), { src: library.url });
        const fail = () => {
          clearTimeout(deadline);
          script.onload = script.onerror = null;
          script.remove();
          this.loads.delete(name);
          reject(new Error(`Unable to load ${library.url}`));
        };
        const deadline = setTimeout(fail, MINUTE); // some of them have megabytes
        if (library.integrity) Object.assign(script, { integrity: library.integrity, crossOrigin: 'anonymous' });
        script.onload = () => {
          const result: unknown = Reflect.get(window, global);
          if (!result) return fail();
          clearTimeout(deadline);
          resolve(result);
        };
        script.onerror = fail;
        document.head.append(script);
      });
    this.loads.set(name, load);
    return load as Promise<T>;
  }
}
