import { ChangeDetectionStrategy, Component, computed, input, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { MatButton, MatIconButton } from '@angular/material/button';
import { MatCheckbox } from '@angular/material/checkbox';
import { MatIcon } from '@angular/material/icon';
import { MatSelectModule } from '@angular/material/select';
import { LectureEnrollmentMode } from '@repositories/lecture/lecture-fields';
import { OrgAdminHelpBoxComponent } from '@ui-kit/help/org-admin-help-box.component';
import { FormFieldModule } from '@ui-kit/material/form-field';
import { CompositeControl, provideComposite } from '../composite-control';
import type { LectureFormContext, LectureFormValue } from '../lecture-fields';
import { ticketVisibility, withAllTickets, withTicket } from './ticket-visibility';

/** Who sees a session, and who may participate. */
@Component({
  selector: 'kiv-org-admin-lecture-lib-subform-auth',
  imports: [FormFieldModule, FormsModule, MatButton, MatCheckbox, MatIcon, MatIconButton, MatSelectModule, OrgAdminHelpBoxComponent],
  providers: provideComposite(() => LectureAccessComponent),
  templateUrl: './lecture-access.component.html',
  styleUrl: './lecture-access.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LectureAccessComponent extends CompositeControl<LectureFormValue['access']> {
  readonly context = input.required<LectureFormContext>();

  protected readonly enrollments = [
    { value: LectureEnrollmentMode.FREE, label: $localize`:@@org_admin.lecture_form.enrollment.free:Everybody who wants to` },
    { value: LectureEnrollmentMode.ASSIGNED, label: $localize`:@@org_admin.lecture_form.enrollment.assigned:Whom the organisers choose` },
    {
      value: LectureEnrollmentMode.VISIBLE_IF_ASSIGNED,
      label: $localize`:@@org_admin.lecture_form.enrollment.hidden:Whom the organisers choose; nobody else sees the session`,
    },
    {
      value: LectureEnrollmentMode.SPEAKER_KICK,
      label: $localize`:@@org_admin.lecture_form.enrollment.kick:Everybody who wants to, unless a speaker refuses`,
    },
  ];
  protected readonly isOpen = signal(true);
  private readonly excluded = computed((): ReadonlySet<string> => this.value()?.excludeTickets ?? new Set());
  protected readonly visibility = computed(() => ticketVisibility(this.context().tickets, this.excluded()));

  protected toggleAll(): void {
    this.change({ excludeTickets: withAllTickets(this.context().tickets, this.excluded()) });
  }

  protected toggle(key: string, isAdmitted: boolean): void {
    this.change({ excludeTickets: withTicket(this.excluded(), key, isAdmitted) });
  }
}
