/*
 * Draws the log entries it is given, each with an icon for its level, its message and its time. It
 * neither sorts nor filters, so the order is that of the input.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { MatIcon } from '@angular/material/icon';
import { LogLevel } from '@core/log/log-level';
import type { LogEntry } from '@core/log/log.service';
import { ClockService } from '@core/time/clock.service';
import type { icons } from '@ui-kit/icons/icons';

/**
 * A level that is missing here is allowed: the template then leaves out the icon.
 */
const levelIcons: Readonly<Partial<Record<LogLevel, keyof typeof icons>>> = {
  [LogLevel.DEBUG]: 'kiv-preferences-bug',
  [LogLevel.INFO]: 'kiv-info',
  [LogLevel.WARN]: 'kiv-warning',
  [LogLevel.ERROR]: 'kiv-error',
};

/** The lines of the log, the oldest first. They are English in every language. */
@Component({
  selector: 'kiv-log-viewer',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatIcon],
  template: `
    @for (entry of log(); track $index) {
      <div class="entry" [attr.data-level]="entry.level">
        @if (levelIcons[entry.level]; as icon) {
          <mat-icon [svgIcon]="icon" />
        }
        <span class="message" lang="en">{{ entry.message }}</span>
        <time>{{ clock.exactTime(entry.date) }}</time>
      </div>
    }
  `,
  styleUrl: './log-viewer.component.scss',
})
export class LogViewerComponent {
  /**
   * Rows are tracked by position, so equal entries may occur more than once.
   */
  readonly log = input.required<readonly LogEntry[]>();

  /**
   * A template reaches only members of its class, hence this field for the constant above.
   */
  protected readonly levelIcons = levelIcons;
  protected readonly clock = inject(ClockService).here;
}
