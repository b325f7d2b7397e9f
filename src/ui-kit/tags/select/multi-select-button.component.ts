import { ChangeDetectionStrategy, Component, input, output, signal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { ConnectOverlayDirective } from '../../connect-overlay/connect-overlay.directive';
import { MultiSelectComponent } from './multi-select.component';
import type { MultiSelectView } from './tag-select-view';

/** A button that opens a list of tags to tick, and tells how many are ticked. */
@Component({
  selector: 'form-generic-multi-select-button', // eslint-disable-line @angular-eslint/component-selector
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ConnectOverlayDirective, MatButton, MatIcon, MultiSelectComponent],
  template: `
    @let count = view().selected.length;
    <button
      type="button"
      [matButton]="count ? 'tonal' : 'outlined'"
      [kivConnectOverlay]="{ templateRef: options, showOn: 'click' }"
      (isOverlayShown)="isOpen.set($event)"
    >
      {{ view().title }}
      @if (count) {
        <span class="count">{{ count }}</span>
      }
      <mat-icon iconPositionEnd [svgIcon]="isOpen() ? 'kiv-keyboard-arrow-up' : 'kiv-keyboard-arrow-down'" />
    </button>
    <ng-template #options>
      <form-generic-multi-select [view]="view()" (tagsSelect)="tagsSelect.emit($event)" />
    </ng-template>
  `,
  styles: `
    :host {
      display: block;
      max-width: 100%;
    }

    button {
      max-width: 100%;
    }

    .count {
      display: inline-block;
      min-width: 20px;
      margin-inline-start: var(--mv-1);
      border-radius: 10px;
      background: var(--mv-fill);
      color: var(--mv-on-fill);
      font: 600 0.75rem/20px var(--mv-font);
      text-align: center;
    }

    form-generic-multi-select {
      max-width: min(85vw, 360px);
      max-height: calc(50vh - 70px);
    }
  `,
})
export class MultiSelectButtonComponent {
  readonly view = input.required<MultiSelectView>();
  readonly tagsSelect = output<readonly string[]>();

  protected readonly isOpen = signal(false);
}
