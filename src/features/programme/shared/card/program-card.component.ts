import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject, input, linkedSignal, output, signal } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { MatIcon } from '@angular/material/icon';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { ClockService } from '@core/time/clock.service';
import { matchRuns } from '@core/values/search-text';
import { Course } from '@repositories/organization/course';
import { MarkedTextComponent } from '@ui-kit/marked-text/marked-text.component';
import { TagComponent } from '@ui-kit/tags/tag.component';
import { InvitationTagComponent } from '../participation/invitation-tag.component';
import { LectureActionsComponent } from '../participation/lecture-actions.component';
import { SpeakerListViewModelService } from '../speakers/speaker-list-view-model.service';
import { SpeakerListComponent } from '../speakers/speaker-list.component';
import { type ProgramItemEvent, shownTimes, type UpcomingProgramItemView } from './lecture-card-view';

/** 'row': a row of the programme. 'compact': a row of a narrow list, without speakers and controls. 'tile': a standalone card. */
export type ProgramCardLook = 'row' | 'compact' | 'tile';

const courses = {
  ON_PREMISE: { icon: 'kiv-onsite-participant', label: $localize`:@@lecture_list_lib.course.on_premise:On site` },
  HYBRID: { icon: 'kiv-videocam', label: $localize`:@@lecture_list_lib.course.hybrid:Hybrid` },
  ONLINE: { icon: 'kiv-videocam', label: $localize`:@@lecture_list_lib.course.online:Online` },
};

/** A session, wherever sessions are listed. `ProgramItemActionService` carries out what it emits. */
@Component({
  selector: 'kiv-lecture-list-lib-program-small-card',
  imports: [
    InvitationTagComponent,
    LectureActionsComponent,
    MarkedTextComponent,
    MatIcon,
    NgTemplateOutlet,
    SpeakerListComponent,
    TagComponent,
  ],
  templateUrl: './program-card.component.html',
  styleUrls: ['./program-card-layout.scss', './program-card.component.scss'],
  host: {
    role: 'article',
    '[attr.aria-label]': 'item().name',
    '[class]': 'look()',
    '[class.wide-times]': 'hasDayPeriod',
    '[class.narrow]': 'isNarrow()',
    '[class.live]': 'item().isLive',
    '[class.over]': 'item().isOver',
    '[class.cancelled]': 'item().isCancelled',
    '[class.selected]': 'isSelected()',
    '[class.has-actions]': 'hasActions()',
    '[style.--format-color]': 'item().format?.color',
    '[style.--progress.%]': 'item().progress * 100',
    '(mouseenter)': 'isHovered.set(true)',
    '(mouseleave)': 'isHovered.set(false)',
  },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProgramCardComponent {
  private readonly isPhone = inject(DeviceDetectService).isPhone;
  private readonly here = inject(ClockService).here;
  protected readonly hasDayPeriod = this.here.hasDayPeriod;

  readonly item = input.required<UpcomingProgramItemView>();
  readonly look = input<ProgramCardLook>('row');
  /** A row has the space of a phone. */
  readonly isNarrow = input(this.isPhone);
  /** The words that the user searches for. */
  readonly highlightStrings = input<readonly string[]>([]);
  /** For lists without day headings: names the time zone, and the day of a session that is still to come. */
  readonly showDate = input(false);
  /** Adds the user's controls to a tile. A row always has them. */
  readonly hasActions = input(false);
  readonly isSelected = input(false);
  /** Only shows the session, and does not open it. */
  readonly isReadonly = input(false);
  /** The list is scrolling fast: speakers and controls are rendered only once it stops. */
  readonly isPassing = input(false);
  readonly action = output<ProgramItemEvent>();

  /** Once rendered, speakers and controls are kept, as they may have the focus. */
  protected readonly isComplete = linkedSignal<boolean, boolean>({
    source: this.isPassing,
    computation: (isPassing, before) => !isPassing || !!before?.value,
  });

  private readonly speakerData = computed(() => (this.look() === 'compact' || !this.isComplete() ? undefined : this.item().speakerData));
  protected readonly speakers = toSignal(inject(SpeakerListViewModelService).speakerItems(toObservable(this.speakerData)), {
    initialValue: [],
  });

  /** The speakers who match the search, shown to explain why the session was found. */
  protected readonly foundSpeakers = computed(() => {
    const words = this.highlightStrings();
    return words.length ? this.speakers().filter(({ name }) => matchRuns(name, words).some(({ isMatch }) => isMatch)) : [];
  });

  /** Speakers who match the search come first. */
  protected readonly portraits = computed(() => [...new Set([...this.foundSpeakers(), ...this.speakers()])]);

  protected readonly shownTimes = shownTimes;
  protected readonly zone = computed(() => {
    const item = this.item();
    const { clock, part, period } = item;
    const time = part.start && part.end ? period : (part.start ?? part.end); // none, if it lasts all day
    return this.showDate() && time ? clock.zoneMissingIn(shownTimes(item), time) : undefined;
  });
  protected readonly isHovered = signal(false);
  protected readonly rotationInterval = computed(() => (this.isPhone ? 2000 : this.isHovered() ? 1200 : 0));

  /** The attendance mode. Omitted if the room already implies "on site"; in a narrow row "hybrid" is then omitted too, to save space. */
  protected readonly course = computed(() => {
    const { course, room } = this.item();
    const isPlain = course === Course.ON_PREMISE || (course === Course.HYBRID && this.isNarrow());
    return room && isPlain ? undefined : courses[Course.toJson(course)];
  });

  protected readonly isOnline = computed(() => this.item().course === Course.ONLINE);

  protected open(): void {
    if (this.isReadonly()) return;
    const { orgEventId, isInFuture } = this.item();
    this.action.emit({ type: 'LECTURE_CLICK', orgEventId, isInFuture });
  }
}
