import { hasModifierKey } from '@angular/cdk/keycodes';
import {
  type ConnectedPosition,
  createFlexibleConnectedPositionStrategy,
  createGlobalPositionStrategy,
  createOverlayRef,
  createRepositionScrollStrategy,
  type OverlayConfig,
  type OverlayRef,
  STANDARD_DROPDOWN_BELOW_POSITIONS,
} from '@angular/cdk/overlay';
import { ComponentPortal } from '@angular/cdk/portal';
import {
  afterNextRender,
  computed,
  DestroyRef,
  Directive,
  ElementRef,
  inject,
  Injector,
  input,
  inputBinding,
  signal,
  type TemplateRef,
  ViewContainerRef,
} from '@angular/core';
import { outputFromObservable, takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { EMPTY, filter, isObservable, map, merge, type Observable, Subject, switchMap, tap, timer } from 'rxjs';
import { ConnectOverlayPanelComponent } from './connect-overlay-panel.component';

export interface ConnectOverlayConfig {
  /** Gets the directive as its implicit value, and `templateData` as `data`. */
  readonly templateRef: TemplateRef<unknown>;
  readonly templateData?: unknown;
  /** What the panel holds, for screen readers. Otherwise the element's name, which is often the same. */
  readonly label?: string;
  /** 'hover' also opens the panel on hover; a click, key press or tap always opens it. An observable opens it on every value. */
  readonly showOn?: 'click' | 'hover' | Observable<unknown>;
  /** How long the pointer has to stay, or to be away, in milliseconds. */
  readonly hoverDelay?: number;
  /** A parent of several triggers, of which only one shows its panel at a time: the first after a delay, later ones at once. */
  readonly hoverParent?: Element;
  /** In the middle of the window, not beside the element. */
  readonly global?: boolean;
  readonly disabled?: boolean;
  /** Overrides the directive's own overlay settings. */
  readonly overlayConfig?: OverlayConfig;
}

let count = 0;

const openingDelay = 300;
const closingDelay = 200; // enough to cross the gap between element and panel
/** What each hover parent showed last, until the pointer leaves it. */
const lastShown = new WeakMap<Element, ConnectOverlayDirective>();

/**
 * Shows a panel beside its element, with the content of a template. For a list of actions take `mat-menu`, for a
 * hint in words `matTooltip`, and to ask something `GenericDialogService`.
 *
 * ```html
 * <button matButton="outlined" [kivConnectOverlay]="{ templateRef: topics, showOn: 'click' }">Topics</button>
 * <ng-template #topics let-overlay>
 *   … <button matButton (click)="overlay.close()">Done</button>
 * </ng-template>
 * ```
 */
@Directive({
  selector: '[kivConnectOverlay]',
  exportAs: 'kivConnectOverlay',
  host: {
    '[attr.aria-haspopup]': 'isButton() ? "dialog" : null',
    '[attr.aria-expanded]': 'isButton() ? isShown() : null',
    '(click)': 'press($event)',
    '(pointerenter)': 'hover($event)',
    '(pointerleave)': 'hover($event)',
  },
})
export class ConnectOverlayDirective {
  readonly config = input.required<ConnectOverlayConfig>({ alias: 'kivConnectOverlay' });
  /** The possible positions of the panel; the first with enough space is used. */
  readonly kivConnectPositions = input<ConnectedPosition[]>(STANDARD_DROPDOWN_BELOW_POSITIONS);

  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);
  private readonly viewContainer = inject(ViewContainerRef);
  private readonly hovers = new Subject<boolean>();
  private readonly overlay = signal<OverlayRef | undefined>(undefined);
  private panel?: ConnectOverlayPanelComponent;

  private readonly context = computed(() => ({ $implicit: this, data: this.config().templateData }));
  private readonly showOn = computed(() => this.config().showOn);
  protected readonly isButton = computed(() => typeof this.showOn() === 'string');
  protected readonly isShown = computed(() => !!this.overlay());
  readonly isOverlayShown = outputFromObservable(toObservable(this.isShown));

  constructor() {
    this.element.id ||= `connect-overlay-${count++}`;

    toObservable(this.showOn)
      .pipe(
        switchMap((showOn) => (isObservable(showOn) ? showOn : EMPTY)),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.showOverlay());

    this.hovers
      .pipe(
        switchMap((isHovered) =>
          timer(isHovered ? this.openingDelay() : (this.config().hoverDelay ?? closingDelay)).pipe(map(() => isHovered)),
        ),
        takeUntilDestroyed(),
      )
      .subscribe((isHovered) => (isHovered ? this.open(true) : this.close()));

    inject(DestroyRef).onDestroy(() => this.close());
  }

  /** Opens the panel and takes the focus there. */
  showOverlay(): void {
    this.open();
    void this.panel?.takeFocus();
  }

  /** Also restores the focus. */
  close(): void {
    const overlay = this.overlay();
    if (!overlay) return;
    this.overlay.set(undefined);
    this.panel?.returnFocus();
    this.panel = undefined;
    overlay.dispose();
  }

  protected press(event: Event): void {
    if (!this.isButton()) return;
    event.stopPropagation();
    if (this.isShown() && this.showOn() === 'click') this.close();
    else this.showOverlay();
  }

  protected hover(event: PointerEvent): void {
    if (this.showOn() === 'hover' && event.pointerType !== 'touch') this.hovers.next(event.type === 'pointerenter');
  }

  private openingDelay(): number {
    const { hoverParent, hoverDelay = openingDelay } = this.config();
    return this.isShown() || (hoverParent && lastShown.has(hoverParent)) ? 0 : hoverDelay;
  }

  private open(isHovered = false): void {
    const { disabled, global, hoverParent, overlayConfig } = this.config();
    if (disabled || this.isShown()) return;
    if (hoverParent) {
      lastShown.get(hoverParent)?.close();
      lastShown.set(hoverParent, this);
      hoverParent.addEventListener('pointerleave', () => lastShown.delete(hoverParent), { once: true });
    }

    const overlay = createOverlayRef(this.injector, {
      positionStrategy: global
        ? createGlobalPositionStrategy(this.injector).centerHorizontally().centerVertically()
        : createFlexibleConnectedPositionStrategy(this.injector, this.element)
            .withPositions(this.kivConnectPositions())
            .withViewportMargin(8)
            .withGrowAfterOpen(),
      scrollStrategy: createRepositionScrollStrategy(this.injector),
      hasBackdrop: this.showOn() !== 'hover',
      backdropClass: global ? 'cdk-overlay-dark-backdrop' : 'cdk-overlay-transparent-backdrop',
      disposeOnNavigation: true,
      ...overlayConfig,
    });
    overlay.overlayElement.classList.toggle('mv-hovered', isHovered);
    this.overlay.set(overlay);
    this.panel = overlay.attach(
      new ComponentPortal(ConnectOverlayPanelComponent, this.viewContainer, null, null, [
        inputBinding('template', () => this.config().templateRef),
        inputBinding('context', this.context),
        inputBinding('label', () => this.config().label),
        inputBinding('labelledBy', () => this.element.id),
      ]),
    ).instance;
    this.followPointer(overlay.overlayElement);

    const escapes = overlay.keydownEvents().pipe(
      filter((event) => event.key === 'Escape' && !hasModifierKey(event)),
      tap((event) => event.preventDefault()),
    );
    const clicksOutside = overlay.getConfig().hasBackdrop
      ? overlay.backdropClick()
      : overlay.outsidePointerEvents().pipe(filter(({ target }) => !this.element.contains(target as Node)));
    merge(escapes, clicksOutside, overlay.detachments()).subscribe(() => this.close());
  }

  /** Until it has its place, the panel lies in the corner of the window, perhaps below a pointer that rests there. */
  private followPointer(panel: HTMLElement): void {
    const enter = (event: PointerEvent) => {
      this.hover(event);
      panel.addEventListener('pointerleave', (event) => this.hover(event), { once: true });
    };
    afterNextRender(() => panel.addEventListener('pointerenter', enter), { injector: this.injector });
  }
}
