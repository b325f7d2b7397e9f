import { Injectable } from '@angular/core';
import { auditTime, type Observable, startWith, Subject } from 'rxjs';

/** Loads the logos on maps, each once. */
@Injectable({ providedIn: 'root' })
export class LogoService {
  /** Null while a logo is loading; false if it cannot be shown. */
  private readonly pictures = new Map<string, HTMLImageElement | null | false>();
  private readonly arrivals = new Subject<void>();

  /** Emits at once, and after logos have arrived: many together, as each changes the map. */
  readonly changes: Observable<void> = this.arrivals.pipe(auditTime(100), startWith(undefined));

  /** Starts to load the logo when it is first asked for. */
  picture(address: string): HTMLImageElement | null | false {
    const held = this.pictures.get(address);
    if (held !== undefined) return held;
    this.pictures.set(address, null);
    const picture = new Image();
    // Geographic maps read the pixels, which browsers allow only for pictures that were requested like this.
    picture.crossOrigin = 'anonymous';
    picture.onload = () => this.settle(address, picture);
    picture.onerror = () => this.settle(address, false);
    picture.src = address;
    return null;
  }

  private settle(address: string, picture: HTMLImageElement | false): void {
    this.pictures.set(address, picture);
    this.arrivals.next();
  }
}
