import { inject, Injectable } from '@angular/core';
import type { OrgFormatId } from '@core/ids/org-ids';
import { LocaleService } from '@core/locale/locale.service';
import type { Locale } from '@core/locale/locale.api';
import type { TranslatedText } from '@core/locale/translated-text.api';
import { ClockService } from '@core/time/clock.service';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { TimedPeriod } from '@core/time/period.api';
import type { FormattedText } from '@core/values/formatted-text';
import type { Outcome } from '@core/view-model/user-action';
import { WidgetParams } from '@core/view-model/widget-params';
import { FormatService } from '@repositories/format/format.service';
import { LectureAutoPublishMode } from '@repositories/format/lecture-create-config';
import type { NewScheduledSession } from '@repositories/lecture/lecture.api';
import { EventLectureService } from '@repositories/lecture/lecture.service';
import { outsideOf } from '@repositories/organization/event-days';
import { OrganizationService } from '@repositories/organization/organization.service';
import { combineLatest, filter, map, type Observable, switchMap } from 'rxjs';
import { startTimes } from './start-times';
import { newOwnSession } from '../../shared/new-own-session';

/** In minutes. */
const DEFAULT_DURATION = 45;
const durations = [15, 30, 45, 60, 90, 120];

export interface ProposeSessionView {
  /** What the organisers say about the format. */
  readonly about: FormattedText;
  /** Those of the event, that of the user first. */
  readonly locales: readonly Locale[];
  /** In milliseconds. */
  readonly startTimes: readonly { readonly time: number; readonly label: string }[];
  /** In minutes. */
  readonly duration: number;
  /** From which the user can choose. None if the format decides. */
  readonly durations: readonly number[];
  /** How the session is confirmed. */
  readonly confirmation: string;
  /** How many have to sign up for that. */
  readonly limit: number;
  readonly isLimitEditable: boolean;
}

export interface SessionProposal {
  readonly name: TranslatedText;
  readonly description: TranslatedText;
  /** In milliseconds. */
  readonly startTime: number;
  /** In minutes. */
  readonly duration: number;
  readonly limit: number;
}

@Injectable()
export class ProposeSessionViewModel {
  private readonly formats = inject(FormatService);
  private readonly organizations = inject(OrganizationService);
  private readonly lectures = inject(EventLectureService);
  private readonly time = inject(CurrentTimeFacade);
  private readonly locale = inject(LocaleService);
  private readonly clocks = inject(ClockService);

  private readonly session = newOwnSession((creation: NewScheduledSession, progressId) =>
    this.lectures.createScheduleUnconference(creation, progressId),
  );

  readonly params = new WidgetParams<{ readonly orgFormatId: OrgFormatId }>();

  readonly view: Observable<ProposeSessionView> = this.params.select('orgFormatId').pipe(
    switchMap((id) =>
      combineLatest([
        this.formats.formatModel(id, true).pipe(filter((format) => !!format?.isNormal())),
        this.organizations.organizationModel(id.orgId, true).pipe(filter((org) => !!org?.isNormal())),
        this.time.referenceDate,
      ]),
    ),
    map(([format, org, now]): ProposeSessionView => {
      const { timeRanges, duration = DEFAULT_DURATION, isFixedDuration, autoPublish } = format!.lectureCreateConfig;
      const isFixed = isFixedDuration && !!format!.lectureCreateConfig.duration;
      const clock = this.clocks.of(org);
      const isOutside = outsideOf(org);
      const times = startTimes(timeRanges, now).filter((start) => !isOutside(start));
      return {
        about: format!.description,
        locales: this.ownFirst(org!.locales),
        startTimes: times.map((start) => ({
          time: start.getTime(),
          label: clock.named(`${clock.dayInList(start)}, ${clock.time(start)}`, start),
        })),
        duration,
        durations: isFixed ? [] : [...new Set([...durations, duration])].sort((a, b) => a - b),
        confirmation: confirmation(autoPublish),
        limit: autoPublish.limit,
        isLimitEditable: autoPublish.mode === LectureAutoPublishMode.ATTENDEES_CREATOR,
      };
    }),
  );

  private ownFirst(locales: readonly Locale[]): readonly Locale[] {
    const own = this.locale.locale;
    return !locales.length || locales.includes(own) ? [own, ...locales.filter((it) => it !== own)] : locales;
  }

  propose({ name, description, startTime, duration, limit }: SessionProposal): Observable<Outcome> {
    const { orgFormatId } = this.params.value;
    const { orgId, formatId } = orgFormatId;
    return this.session
      .save({
        orgId,
        formatId,
        name: name.trim().toJson(),
        description: description.trim().toJson(),
        period: TimedPeriod.fromStartDate(new Date(startTime), duration).toJson(),
        autoPublishLimit: limit,
      })
      .pipe(
        map((change) => {
          if (change.status !== 'ERROR') return change;
          if (!change.reason?.endsWith('.FORBIDDEN'))
            return (
              change.message ??
              $localize`:@@unconference_lib.schedule_create.error.generic:Creating your session failed, please try again later`
            );
          this.formats.reload([orgFormatId]); // then the page below says that it is gone
          return $localize`:@@unconference_lib.schedule_create.error.forbidden:You cannot propose a session here any more. The organisers may have removed these discussions.`;
        }),
      );
  }
}

function confirmation({ mode, limit }: { readonly mode: LectureAutoPublishMode; readonly limit: number }): string {
  switch (mode) {
    case LectureAutoPublishMode.NEVER:
      return $localize`:@@unconference_lib.auto_publish_never.help:Your event organizer will manually confirm sessions.`;
    case LectureAutoPublishMode.ATTENDEES_ORG_ADMIN:
      return $localize`:@@unconference_lib.auto_publish_attendees_org_admin.help:Automatically confirm when ${limit}:limit: attendees have signed up.`;
    case LectureAutoPublishMode.ATTENDEES_CREATOR:
      return $localize`:@@unconference_lib.auto_publish_attendees_creator.help:Automatically confirm when the attendee threshold is reached.`;
    case LectureAutoPublishMode.ALWAYS:
      return $localize`:@@unconference_lib.auto_publish_always.help:Session will be immediately confirmed.`;
  }
}
