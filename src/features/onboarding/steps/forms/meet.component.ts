/*
 * Asks one yes or no question that stands for a whole set of sessions. The earlier answer comes
 * from the view or, for somebody who has joined before, from the seats they hold. A yes submits
 * the ids of the sessions in the form; a no submits an empty list and also gives up the seats
 * already taken.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, linkedSignal, output } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { ChatId } from '@core/ids/chat-id';
import { OrgEventId } from '@core/ids/org-ids';
import { EnrollmentState } from '@repositories/enrollment/enrollment.api';
import { EnrollmentService } from '@repositories/enrollment/enrollment.service';
import { EventLectureService } from '@repositories/lecture/lecture.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { EMPTY, ignoreElements, merge, switchMap } from 'rxjs';
import type { StepEvent, StepView } from '../../flow/onboard-step';
import { StepFrameComponent } from '../../frame/step-frame.component';
import { type Choice, ChoicesComponent } from './choices.component';

/** Asks whether the user takes part in the event's rounds of meetings, which are sessions. */
@Component({
  selector: 'kiv-onboard-lib-step-form-meet',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ChoicesComponent, StepFrameComponent],
  template: `
    <kiv-onboard-lib-step-frame [view]="view()" (action)="action.emit($event)" (next)="submit()">
      <h1>{{ view().step.form.title }}</h1>
      <kiv-onboard-lib-choices [choices]="choices" [chosen]="[answer()]" [label]="view().step.form.title" (choose)="answer.set($event)" />
    </kiv-onboard-lib-step-frame>
  `,
})
export class OnboardStepMeetComponent {
  private readonly enrollments = inject(EnrollmentService);
  private readonly lectures = inject(EventLectureService);
  private readonly errors = inject(ErrorNotificationService);

  readonly view = input.required<StepView<'OnboardFormMeet'>>();
  readonly action = output<StepEvent>();

  /** The seats that somebody has who has joined before; they come with the list of sessions. */
  private readonly seats = toSignal(
    toObservable(this.view).pipe(
      switchMap(({ organization, profile }) => {
        // On a first run there are no seats to look up, so the signal stays undefined and the
        // view's answers decide alone.
        if (!organization || profile?.isFirstRun) return EMPTY;
        const { orgId } = organization;
        // The list is subscribed to just for its effect on the seats: its values are dropped, but
        // it has to run alongside the map.
        return merge(this.lectures.list(orgId, true).pipe(ignoreElements()), this.enrollments.lectureEnrollmentMap(orgId));
      }),
    ),
  );
  private readonly meetings = computed(() => {
    const { orgId, meet, meetPhone } = this.view().step.form;
    return [...meet, ...meetPhone].map((eventId) => OrgEventId.make(orgId, eventId));
  });
  /**
   * A session counts as taken in any state other than NONE. Until the seats have arrived, none
   * does.
   */
  private readonly taken = computed(() =>
    this.meetings().filter((id) => (this.seats()?.get(id)?.state ?? EnrollmentState.NONE) !== EnrollmentState.NONE),
  );
  /**
   * One taken session is enough for a yes. As the seats can arrive after the question is shown,
   * this may turn from no to yes, which also resets the answer below.
   */
  private readonly known = computed(() => (this.view().answers.enroll.length || this.taken().length ? 'yes' : 'no'));
  protected readonly answer = linkedSignal<string>(this.known);
  protected readonly choices: readonly Choice[] = [
    { key: 'yes', label: $localize`:@@onboard_lib.step_meet.yes:Yes, I want to participate` },
    { key: 'no', label: $localize`:@@onboard_lib.step_meet.no:No, I do not want to participate` },
  ];

  protected submit(): void {
    // The seats are given up one by one without waiting for the outcome, and the step is submitted
    // right away.
    const isComing = this.answer() === 'yes';
    // The join only adds seats.
    if (!isComing) for (const id of this.taken()) void this.errors.follow(this.enrollments.unenroll(ChatId.fromOrgEventId(id)));
    // Sends the sessions from both lists of the form, including those where the user already has a
    // seat.
    this.action.emit({ type: 'SUBMIT', answers: { enroll: isComing ? this.meetings().map(({ eventId }) => eventId) : [] } });
  }
}
