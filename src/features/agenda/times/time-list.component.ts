import { ChangeDetectionStrategy, Component, forwardRef, input } from '@angular/core';
import { NG_VALUE_ACCESSOR } from '@angular/forms';
import type { Period } from '@core/time/period.api';
import { ValueAccessor } from '@ui-kit/controls/value-accessor';

/**
 * The times that somebody proposes for a meeting, wherever that is: a control whose value are periods, the earliest first. It shows its
 * errors itself.
 */
@Component({
  selector: 'kiv-period-collection-editor',
  changeDetection: ChangeDetectionStrategy.OnPush,
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: forwardRef(() => TimeListComponent), multi: true }],
  template: '',
})
export class TimeListComponent extends ValueAccessor<readonly Period[]> {
  /** Video calls last a few hours at most, and never whole days. */
  readonly isVideoCall = input(false);
  /** What is proposed. */
  readonly name = input('');
  /** The meeting itself, if it exists already: its own time does not count as taken. */
  readonly eventId = input<string>();
  /** Those that people know already. They are marked. */
  readonly known = input<readonly Period[]>([]);

  writeValue(): void {}
}
