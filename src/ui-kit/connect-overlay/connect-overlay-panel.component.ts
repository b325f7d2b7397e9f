import { FocusTrapFactory } from '@angular/cdk/a11y';
import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, DestroyRef, ElementRef, inject, input, type TemplateRef } from '@angular/core';

/** The panel of `kivConnectOverlay`: provides its look, moves the focus into it and returns it afterwards. */
@Component({
  selector: 'mv-connect-overlay-panel',
  imports: [NgTemplateOutlet],
  template: '<ng-container [ngTemplateOutlet]="template()" [ngTemplateOutletContext]="context()" />',
  styles: `
    :host {
      box-sizing: border-box;
      max-width: 100%;
      margin: var(--mv-1) 0;
      padding: var(--mv-2);
      overflow: auto;
      border-radius: 14px;
      outline: 1px solid transparent; /* shows in contrast themes */
      background: var(--mv-raised);
      box-shadow: var(--mv-shadow-2);
      color: var(--mv-text);
      font: var(--mv-body);
      animation: rise var(--mv-base) var(--mv-ease);
    }

    @keyframes rise {
      from {
        opacity: 0;
        translate: 0 8px;
      }
    }

    @media (prefers-reduced-motion) {
      :host {
        animation-name: fade;
      }

      @keyframes fade {
        from {
          opacity: 0;
        }
      }
    }
  `,
  host: {
    role: 'dialog',
    tabindex: '-1',
    '[attr.aria-label]': 'label()',
    '[attr.aria-labelledby]': 'label() ? null : labelledBy()',
    '(keydown)': 'enterByTab($event)',
  },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ConnectOverlayPanelComponent {
  readonly template = input.required<TemplateRef<unknown>>();
  readonly context = input.required<object>();
  readonly label = input<string>();
  /** The id of the element that names the panel if it has no label. */
  readonly labelledBy = input.required<string>();

  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly focusTrap = inject(FocusTrapFactory).create(this.element, true);
  private focusedBefore: Element | null = null;

  constructor() {
    inject(DestroyRef).onDestroy(() => this.focusTrap.destroy());
  }

  async takeFocus(): Promise<void> {
    if (this.element.contains(document.activeElement)) return;
    this.focusedBefore = document.activeElement;
    this.focusTrap.attachAnchors();
    if (!(await this.focusTrap.focusInitialElementWhenReady())) this.element.focus();
  }

  /** While the content loads, the focus trap finds nothing to focus, and would let the focus leave. */
  protected enterByTab(event: KeyboardEvent): void {
    if (event.key !== 'Tab' || event.target !== this.element) return;
    event.preventDefault();
    if (event.shiftKey) this.focusTrap.focusLastTabbableElement();
    else this.focusTrap.focusFirstTabbableElement();
  }

  /** Does nothing if the focus has left the panel meanwhile. */
  returnFocus(): void {
    if (this.element.contains(document.activeElement)) (this.focusedBefore as HTMLElement | null)?.focus();
  }
}
