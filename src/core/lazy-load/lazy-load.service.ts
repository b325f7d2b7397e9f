import { inject, Injectable } from '@angular/core';
import { ConfigService } from '../config/config.service';
import { log } from '../log/logger';
import { MINUTE } from '../time/time-units';
import type { JitsiMeetExternalAPIConstructor } from './jitsi-api';

/**
 * Scripts and style sheets outside the build, each loaded when a screen first needs it. Their URLs are in the setting `libraries`,
 * under the names used here. Loading a script returns its global; after a failure the next call tries again.
 */
@Injectable({ providedIn: 'root' })
export class LazyLoadService {
  private readonly libraries = inject(ConfigService).libraries;
  private readonly loads = new Map<string, Promise<unknown>>();

  stripe(): Promise<unknown> {
    return this.script('stripe', 'Stripe');
  }

  jitsi(): Promise<JitsiMeetExternalAPIConstructor> {
    return this.script<JitsiMeetExternalAPIConstructor>('jitsi', 'JitsiMeetExternalAPI');
  }

  zoomMtg(): Promise<unknown> {
    return this.script('zoom', 'zoomMtg');
  }

  projectedMapStyle(): void {
    this.style('projectedMapStyle');
  }

  mapboxStyle(): void {
    this.style('mapboxStyle');
  }

  private script<T>(name: string, global: string): Promise<T> {
    const make = (src: string) => Object.assign(document.createElement('script'), { src });
    return this.once(name, make, () => Reflect.get(window, global)) as Promise<T>;
  }

  /** Does not wait for the style sheet to load. */
  private style(name: string): void {
    const make = (href: string) => Object.assign(document.createElement('link'), { rel: 'stylesheet', href });
    this.once(name, make, () => true).catch((error) => log.error(error));
  }

  private once(name: string, make: (url: string) => HTMLScriptElement | HTMLLinkElement, result: () => unknown): Promise<unknown> {
    const library = this.libraries?.[name];
    if (!library?.url) return Promise.reject(new Error(`Unable to load ${name}: the setting "libraries" has no address for it`));

    const load =
      this.loads.get(name) ??
      new Promise((resolve, reject) => {
        const element = make(library.url);
        const fail = () => {
          clearTimeout(deadline);
          element.onload = element.onerror = null;
          element.remove();
          this.loads.delete(name);
          reject(new Error(`Unable to load ${library.url}`));
        };
        const deadline = setTimeout(fail, MINUTE); // some of them have megabytes
        if (library.integrity) Object.assign(element, { integrity: library.integrity, crossOrigin: 'anonymous' });
        element.onload = () => {
          if (!result()) return fail();
          clearTimeout(deadline);
          resolve(result());
        };
        element.onerror = fail;
        document.head.append(element);
      });
    this.loads.set(name, load);
    return load;
  }
}
