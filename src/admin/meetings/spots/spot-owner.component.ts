/*
 * Edits one owner of a spot as a single form value: the time, the exhibitors and the lengths of
 * meetings. The computed signals prepare that value for the inputs, and `move`, `hold` and `offer`
 * each write one input back through `change`. Where the owner has no lengths, those of the event
 * step in.
 */
import { ChangeDetectionStrategy, Component, computed, input, linkedSignal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { MatCheckbox } from '@angular/material/checkbox';
import { OrgVendorId } from '@core/ids/org-ids';
import type { Period } from '@core/time/period.api';
import { VendorMultiSelectComponent } from '@features/exhibitors/shared/select/vendor-multi-select.component';
import { SlideToggleModule } from '@ui-kit/material/slide-toggle';
import { PeriodSelectComponent } from '@ui-kit/period-select/period-select.component';
import type { EventSource } from '../../frame/console-page';
import { selectableDays } from '../../card/selectable-days';
import { CompositeControl, provideComposite } from '@ui-kit/controls/composite-control';
import { type EditedOwner, withOfferedDuration } from './spot-fields';

/** Which exhibitors hold a meeting spot for some time, and how long meetings are there. */
@Component({
  selector: 'kiv-meeting-spot-owner',
  imports: [FormsModule, MatCheckbox, PeriodSelectComponent, SlideToggleModule, VendorMultiSelectComponent],
  providers: provideComposite(() => SpotOwnerComponent),
  templateUrl: './spot-owner.component.html',
  styleUrl: './spot-owner.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SpotOwnerComponent extends CompositeControl<EditedOwner> {
  readonly event = input.required<EventSource>();

  /** It stays the same while other fields change, so that half a date is not overwritten. */
  protected readonly period = computed(() => this.value()?.time, {
    // Periods with the same key count as equal, so a new owner object with the same time does not
    // reach the input for the period.
    equal: (a, b) => a?.key === b?.key,
  });
  private readonly stored = linkedSignal<Period | undefined, Period | undefined>({
    source: this.period,
    // Keeps the first period that arrives: `undefined`, Tuesday, Wednesday gives `undefined`,
    // Tuesday, Tuesday. So `limits` does not shift while somebody moves the time.
    computation: (now, before) => before?.value ?? now,
  });
  protected readonly limits = computed(() => selectableDays(this.event(), this.stored()));
  /**
   * The owner has bare vendor ids, the select works with ids that include the organisation. `hold`
   * turns them back.
   */
  protected readonly vendors = computed(() => new Set(OrgVendorId.addCommonOrgId(this.event().orgId, this.value()?.vendors ?? [])));

  /** Without its own, the spot has the lengths of the event. */
  protected readonly durations = computed(() => (this.value()?.durations.length ? this.value()!.durations : this.event().durations));
  /**
   * The lengths of the event stay on offer even if the owner has others. The comparison is needed
   * because `sort` alone orders as text, with 100 before 20.
   */
  protected readonly allDurations = computed(() => [...new Set([...this.event().durations, ...this.durations()])].sort((a, b) => a - b));

  protected move(period: Period | null): void {
    // Null is no complete period. It is ignored, and the last complete one stays.
    if (period) this.change({ time: period.toTimed() });
  }

  /** A VIP spot is the table of some exhibitor. */
  protected hold(vendors: ReadonlySet<OrgVendorId>): void {
    // Removing the last exhibitor ends the VIP state, and adding one later does not bring it back.
    this.change({ vendors: [...vendors].map((it) => it.vendorId), isVip: this.value()!.isVip && vendors.size > 0 });
  }

  protected offer(minutes: number, isOffered: boolean): void {
    // Starts from the lengths in effect: if the event has 20 and 30, removing 30 gives the owner
    // its own list [20]. Removing that as well leaves an empty list, and the event counts again.
    this.change({ durations: withOfferedDuration(this.durations(), minutes, isOffered) });
  }
}
