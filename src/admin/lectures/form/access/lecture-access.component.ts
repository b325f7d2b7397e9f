/*
 * Lets the user choose which kinds of tickets admit to a session, as a form control whose value is
 * the set of excluded keys. The summary is computed from that value and the tickets in the
 * context. Both toggles build a new set through the helpers and hand it to `replace`, so the old
 * set is not changed in place.
 */
import { ChangeDetectionStrategy, Component, computed, input, signal } from '@angular/core';
import { MatButton, MatIconButton } from '@angular/material/button';
import { MatCheckbox } from '@angular/material/checkbox';
import { MatIcon } from '@angular/material/icon';
import { CompositeControl, provideComposite } from '@ui-kit/controls/composite-control';
import type { LectureFormContext } from '../lecture-fields';
import { ticketVisibility, withAllTickets, withTicket } from './ticket-visibility';

/** The kinds of tickets whose holders see a session. The value has the others. */
@Component({
  selector: 'kiv-org-admin-lecture-lib-subform-auth',
  imports: [MatButton, MatCheckbox, MatIcon, MatIconButton],
  providers: provideComposite(() => LectureAccessComponent),
  templateUrl: './lecture-access.component.html',
  styleUrl: './lecture-access.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LectureAccessComponent extends CompositeControl<ReadonlySet<string>> {
  readonly context = input.required<LectureFormContext>();

  protected readonly isOpen = signal(true);
  /**
   * A control without a value counts as excluding nothing, so all tickets are admitted.
   */
  protected readonly excluded = computed((): ReadonlySet<string> => this.value() ?? new Set());
  protected readonly visibility = computed(() => ticketVisibility(this.context().tickets, this.excluded()));

  protected toggleAll(): void {
    // If at least one of the event's tickets is excluded, this admits all; otherwise it excludes
    // all.
    this.replace(withAllTickets(this.context().tickets, this.excluded()));
  }

  protected toggle(key: string, isAdmitted: boolean): void {
    // The logic is inverted: admitting a ticket takes its key out of the set, and refusing it puts
    // the key in.
    this.replace(withTicket(this.excluded(), key, isAdmitted));
  }
}
