import { inject, Injectable } from '@angular/core';
import { OnlineFacade } from '@core/requests/online.facade';
import { auditTime, map, merge, type Observable, Subject } from 'rxjs';

/** More at once would hold up the map while it moves. */
const PARALLEL = 4;

/** Loads the logos on maps. */
@Injectable({ providedIn: 'root' })
export class LogoService {
  /** Null while a logo is loading; false if it cannot be shown. */
  private readonly pictures = new Map<string, HTMLImageElement | null | false>();
  private readonly waiting: string[] = [];
  private loading = 0;
  private readonly arrivals = new Subject<void>();

  /**
   * Emits at once, and after logos have arrived: many together, as each changes the map. Whenever a map is opened, and after an outage, those
   * that have failed can be loaded again.
   */
  readonly changes: Observable<void> = merge(
    inject(OnlineFacade).connectedAt.pipe(map(() => this.forgetFailures())),
    this.arrivals.pipe(auditTime(100)),
  );

  /** Loads the logo when it is first asked for. */
  picture(address: string): HTMLImageElement | null | false {
    const held = this.pictures.get(address);
    if (held !== undefined) return held;
    this.pictures.set(address, null);
    this.waiting.push(address);
    this.loadNext();
    return null;
  }

  private forgetFailures(): void {
    for (const [address, picture] of this.pictures) if (picture === false) this.pictures.delete(address);
  }

  private loadNext(): void {
    if (this.loading === PARALLEL) return;
    const address = this.waiting.pop(); // those that were asked for last are in view
    if (!address) return;
    this.loading++;
    const picture = new Image();
    // Geographic maps read the pixels, which browsers allow only for pictures that were requested like this.
    picture.crossOrigin = 'anonymous';
    picture.onload = () => this.settle(address, picture);
    picture.onerror = () => this.settle(address, false);
    picture.src = address;
  }

  private settle(address: string, picture: HTMLImageElement | false): void {
    this.loading--;
    this.pictures.set(address, picture);
    this.arrivals.next();
    this.loadNext();
  }
}
