/*
 * Shows projected content beside an icon while the shared help toggle is on, and registers itself
 * as help so that the switch appears. The parent creates the projected content even while it is
 * hidden.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatIcon } from '@angular/material/icon';
import { HelpToggleService } from './help-toggle.service';

/** A hint beside an input, while help is shown: `<kiv-help-lib-help-tooltip-wrapper>At most 30 characters</…>`. */
@Component({
  selector: 'kiv-help-lib-help-tooltip-wrapper',
  imports: [MatIcon],
  template: `
    @if (isShown()) {
      <mat-icon svgIcon="kiv-event-highlight" />
      <div><ng-content /></div>
    }
  `,
  styles: `
    :host {
      display: flex;
      gap: 6px;
      color: var(--mv-text);
      font: var(--mv-caption);
    }

    :host:empty {
      display: none;
    }

    mat-icon {
      flex: none;
      width: 17px;
      height: 17px;
      color: var(--mv-accent);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HelpTooltipWrapperComponent {
  private readonly toggle = inject(HelpToggleService);
  /**
   * The toggle replays its current value on subscription, so the first rendering already knows
   * whether to show the hint.
   */
  protected readonly isShown = toSignal(this.toggle.isShown);

  constructor() {
    this.toggle.offer();
  }
}
