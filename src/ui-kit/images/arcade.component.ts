import { ChangeDetectionStrategy, Component } from '@angular/core';

/** Arches and a sun in the event's colours, for a cover that is missing. It fills whatever size it is given. */
@Component({
  selector: 'mv-arcade',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <svg viewBox="0 0 840 280" preserveAspectRatio="xMidYMid slice" aria-hidden="true">
      <path class="far" d="M40 280V200a90 90 0 0 1 180 0V280Z" />
      <path class="near" d="M170 280V225a65 65 0 0 1 130 0V280Z" />
      <circle cx="318" cy="82" r="32" />
      <path class="far" d="M300 280V155a105 105 0 0 1 210 0V280Z" />
      <path class="lit" d="M420 280V205a75 75 0 0 1 150 0V280Z" />
      <path class="near" d="M540 280V194a110 110 0 0 1 220 0V280Z" />
      <path class="far" d="M690 280V225a95 95 0 0 1 190 0V280Z" />
    </svg>
  `,
  styles: `
    :host {
      display: block;
      background: var(--mv-field);
    }

    svg {
      display: block;
      width: 100%;
      height: 100%;
    }

    circle {
      fill: var(--mv-lamp);
    }

    .far {
      fill: var(--mv-field-2);
    }

    .near {
      fill: var(--mv-field-3);
    }

    .lit {
      fill: color-mix(in srgb, var(--mv-on-field-muted) 30%, var(--mv-field-3));
    }
  `,
})
export class ArcadeComponent {}
