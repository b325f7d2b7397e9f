import { auditTime, map, merge, type Observable, Subject } from 'rxjs';

/** More at once would hold up the map while it moves. */
const PARALLEL = 4;

/** Loads the logos that a map shows, and lets go of the others. */
export class MapLogos {
  /** Null until a logo has loaded; false if it cannot be shown. */
  private readonly pictures = new Map<string, HTMLImageElement | null | false>();
  private readonly loading = new Map<string, HTMLImageElement>();
  private readonly waiting: string[] = [];
  private readonly arrivals = new Subject<void>();
  private wanted = new Set<string>();

  /** Emits at once, after logos have arrived (many together, as each changes the map), and after an outage, as failed ones can then load. */
  readonly changes: Observable<void>;

  constructor(connections: Observable<unknown>) {
    this.changes = merge(connections.pipe(map(() => this.forgetFailures())), this.arrivals.pipe(auditTime(100)));
  }

  /** Loads the logo when it is first asked for. */
  picture(address: string): HTMLImageElement | null | false {
    this.wanted.add(address);
    const held = this.pictures.get(address);
    if (held !== undefined) return held;
    this.pictures.set(address, null);
    this.waiting.push(address);
    this.loadNext();
    return null;
  }

  /** Keeps only those that were asked for since the last call. */
  releaseOthers(): void {
    const { wanted } = this;
    this.wanted = new Set();
    for (const address of this.pictures.keys()) if (!wanted.has(address)) this.pictures.delete(address);
    for (const [address, picture] of this.loading) {
      if (wanted.has(address)) continue;
      picture.onload = picture.onerror = null;
      picture.src = ''; // ends the request
      this.loading.delete(address);
    }
    this.loadNext();
  }

  private forgetFailures(): void {
    for (const [address, picture] of this.pictures) if (picture === false) this.pictures.delete(address);
  }

  private loadNext(): void {
    while (this.loading.size < PARALLEL && this.waiting.length) {
      const address = this.waiting.pop()!; // those that were asked for last are in view
      if (this.pictures.get(address) === null && !this.loading.has(address)) this.load(address);
    }
  }

  private load(address: string): void {
    const picture = new Image();
    this.loading.set(address, picture);
    // Geographic maps read the pixels, which browsers allow only for pictures that were requested like this.
    picture.crossOrigin = 'anonymous';
    picture.onload = () => this.settle(address, picture);
    picture.onerror = () => this.settle(address, false);
    picture.src = address;
  }

  private settle(address: string, picture: HTMLImageElement | false): void {
    this.loading.delete(address);
    this.pictures.set(address, picture);
    this.arrivals.next();
    this.loadNext();
  }
}
