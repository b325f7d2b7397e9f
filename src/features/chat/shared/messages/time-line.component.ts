/*
 * Shows the time of a message and, next to it, an icon for its delivery status. Both are computed
 * from the inputs, so they follow when an input changes. The status is used twice: markOf turns it
 * into icon and label, and the template sets it as CSS class, so the READ, FAILED and SENDING
 * styles must keep the spelling of the status values.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { MatIcon } from '@angular/material/icon';
import { ClockService } from '@core/time/clock.service';
import type { icons } from '@ui-kit/icons/icons';
import type { DeliveryStatus } from '../chat-view';

interface Mark {
  /**
   * Typed by the keys of the icon set, so a misspelled name does not compile.
   */
  readonly icon: keyof typeof icons;
  /**
   * Serves as tooltip and as the accessible name of the icon.
   */
  readonly label: string;
}

/** When a message was written and, of an own one, what has become of it. */
@Component({
  selector: 'kiv-chat-lib-time-line',
  imports: [MatIcon],
  template: `
    <time>{{ time() }}</time>
    @if (mark(); as mark) {
      <span class="mark" role="img" [class]="delivery()" [title]="mark.label" [attr.aria-label]="mark.label">
        <mat-icon [svgIcon]="mark.icon" />
      </span>
    }
  `,
  styles: `
    :host {
      display: inline-flex;
      flex: none;
      gap: var(--mv-2);
      align-items: center;
      color: var(--mv-muted);
      font: var(--mv-caption);
      white-space: nowrap;
    }

    .mark,
    mat-icon {
      display: block;
      width: 16px;
      height: 16px;
    }

    .READ {
      color: var(--mv-accent);
    }

    .FAILED {
      color: var(--mv-error);
    }

    /* Most messages arrive before the clock would show. */
    .SENDING {
      animation: appear 0.4s step-end;
    }

    @keyframes appear {
      from {
        opacity: 0;
      }
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TimeLineComponent {
  readonly date = input.required<Date>();
  /**
   * With the default there is no mark, and the time stands alone.
   */
  readonly delivery = input<DeliveryStatus>('NONE');

  private readonly clock = inject(ClockService).here;
  protected readonly time = computed(() => this.clock.time(this.date()));
  protected readonly mark = computed(() => markOf(this.delivery()));
}

function markOf(status: DeliveryStatus): Mark | undefined {
  switch (status) {
    case 'NONE':
      return undefined;
    // The step-end animation keeps the clock invisible for 0.4 s: a message that is sent after 0.3
    // s goes straight to the check mark.
    case 'SENDING':
      return { icon: 'kiv-clock', label: $localize`:@@chat_lib.delivery.sending:Sending` };
    case 'FAILED':
      return { icon: 'kiv-error', label: $localize`:@@chat_lib.delivery.failed:Not sent` };
    case 'SENT':
      return { icon: 'kiv-check', label: $localize`:@@chat_lib.delivery.sent:Sent` };
    case 'READ':
      return { icon: 'kiv-check-all', label: $localize`:@@chat_lib.delivery.read:Read` };
  }
}
