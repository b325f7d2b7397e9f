import { InputModalityDetector } from '@angular/cdk/a11y';
import { afterEveryRender, inject, Injectable } from '@angular/core';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { isTextField } from '@core/phone-shell/virtual-keyboard.service';
import { focusPlace } from './focus-place';

/** What has the focus, followed by what is around it, from the inside out. */
export type FocusPath = readonly HTMLElement[];

const PARTS = 'main, section, article, aside, li, tr, [role=region], [role=listitem], [role=dialog]';

/**
 * When the element with the focus is gone, hidden, inert or disabled, the focus goes to where the user goes on: to the nearest element with
 * the attribute `mvFocusHome`, else to the nearest heading. Both must stand in the same part of the screen, not in a neighbouring one. So mark the
 * message that takes a button's place. `ScreenFocus` has the rules for the next screen. What changes elsewhere, the CDK's `LiveAnnouncer` says.
 */
@Injectable({ providedIn: 'root' })
export class FocusKeeper {
  /** The last one in each overlay, and in the page below them. The latest is the first. */
  private paths: readonly FocusPath[] = [];
  private isLooking = false;
  private readonly modality = inject(InputModalityDetector);
  private readonly device = inject(DeviceDetectService);

  constructor() {
    const remember = () => this.remember(pathOf(document.activeElement as HTMLElement));
    document.addEventListener('focusin', remember);
    remember();
    // Safari does not focus what is pressed.
    document.addEventListener(
      'click',
      ({ target }) => {
        const control = (target as Element).closest<HTMLElement>('button, a');
        if (control && document.activeElement === document.body) this.remember(pathOf(control));
      },
      { capture: true },
    );
    document.addEventListener('focusout', () => this.look());
    afterEveryRender({ read: () => this.look() });
  }

  /** What had the focus last, such as a button that the user has pressed. */
  get latest(): HTMLElement {
    return this.paths[0]?.[0] ?? document.body;
  }

  /** What had the focus last in the page itself. */
  get inPage(): FocusPath | undefined {
    return this.paths.find((path) => !layerOf(path));
  }

  /** For what the user has pressed while this code was loading, and which may be gone. */
  begin(path: FocusPath): void {
    if (document.activeElement !== document.body) return;
    this.remember(path);
    this.look();
  }

  private remember(path: FocusPath): void {
    const layer = layerOf(path);
    this.paths = [path, ...this.paths.filter((it) => layerOf(it) !== layer && layerOf(it)?.isConnected !== false)];
  }

  /** Browsers take the focus from an element that is hidden, inert or disabled only after the next frame. */
  private look(): void {
    if (this.isLooking || !this.paths.length) return;
    this.isLooking = true;
    requestAnimationFrame(() =>
      setTimeout(() => {
        this.isLooking = false;
        this.keep();
      }),
    );
  }

  private keep(): void {
    const { activeElement, body } = document;
    const lost = this.paths[0]?.[0];
    if (!lost || (activeElement && activeElement !== body)) return;
    if (canHaveFocus(lost))
      this.paths = []; // the user has pressed beside it
    // Whoever uses the keyboard goes on there. A pointer goes on where it is.
    else focusPlace(this.home(), this.modality.mostRecentModality === 'keyboard');
  }

  private home(): HTMLElement | null {
    // A text field would open a phone's keyboard.
    const mayType = !this.device.hasScreenKeyboard || this.modality.mostRecentModality === 'keyboard';
    for (const path of this.paths) {
      const home = homeOf(path, mayType);
      if (home) return home;
      if (!layerOf(path)) break;
    }
    return document.querySelector<HTMLElement>('h1') ?? document.querySelector('main');
  }
}

function pathOf(element: HTMLElement): FocusPath {
  const path = [element];
  while (path.at(-1)!.parentElement) path.push(path.at(-1)!.parentElement!);
  return path;
}

/** The overlay around an element. */
function layerOf(path: FocusPath): HTMLElement | undefined {
  return path.find((it) => it.matches('.cdk-overlay-pane, [role=dialog]'));
}

function canHaveFocus(element: HTMLElement): boolean {
  const isSeen = element.getClientRects().length > 0 && getComputedStyle(element).visibility === 'visible';
  return isSeen && !element.matches(':disabled, [inert], [inert] *');
}

function homeOf(path: FocusPath, mayType: boolean): HTMLElement | undefined {
  if (canHaveFocus(path[0]!) && (mayType || !isTextField(path[0]!))) return path[0];
  const places = path.filter((it) => it.isConnected);
  for (const part of places.filter((it) => it.matches(PARTS))) {
    const find = (place: HTMLElement, selector: string) =>
      [...place.querySelectorAll<HTMLElement>(selector)].find((it) => it.parentElement!.closest(PARTS) === part && canHaveFocus(it));
    const home = part.matches('[mvFocusHome]') ? part : find(part, '[mvFocusHome]');
    if (home) return home;
    if (part.matches('[aria-label]') && canHaveFocus(part)) return part;
    for (const place of places.slice(0, places.indexOf(part) + 1)) {
      const heading = find(place, 'h1, h2, h3, h4, h5, h6');
      if (heading) return heading;
    }
    if (part.matches('[role=dialog]') && canHaveFocus(part)) return part;
  }
  return undefined;
}
