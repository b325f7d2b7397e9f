/*
 * Turns the speaker data of a session into a line of names, with portraits before it on request.
 * The data goes through the service as a stream and comes back as the signal `speakers`, which
 * both the names and the portraits read, so that they agree. Until speakers arrive, or if there
 * are none, nothing is drawn.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import type { SpeakerData } from '../speakers/speaker-items';
import { SpeakerListViewModelService } from '../speakers/speaker-list-view-model.service';
import { SpeakerListComponent } from '../speakers/speaker-list.component';

/** Who speaks in a session on the grid. A component of its own, because only large cards have the space for it. */
@Component({
  selector: 'kiv-lecture-table-lib-lecture-speaker-name-list',
  imports: [SpeakerListComponent],
  template: `
    @if (names(); as names) {
      @if (hasPortraits()) {
        <kiv-lecture-participant-lib-speaker-list [speakers]="speakers()" [size]="28" [rotationInterval]="rotationInterval()" />
      }
      <span>{{ names }}</span>
    }
  `,
  styles: `
    :host {
      display: flex;
      gap: 6px;
      align-items: center;
    }

    // Above the button that covers the card, for the speaker's own card.
    kiv-lecture-participant-lib-speaker-list {
      position: relative;
    }

    span {
      display: -webkit-box;
      overflow: hidden;
      overflow-wrap: anywhere;
      -webkit-box-orient: vertical;
      -webkit-line-clamp: 1;
    }

    kiv-lecture-participant-lib-speaker-list + span {
      -webkit-line-clamp: 2;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SessionSpeakersComponent {
  readonly data = input.required<SpeakerData>();
  /**
   * With portraits the names may take two lines instead of one, by the `+ span` style.
   */
  readonly hasPortraits = input(false);
  /**
   * Has no effect without portraits, as only their list receives it.
   */
  readonly rotationInterval = input(0);

  /**
   * `toObservable` reads `data` later, in an effect, whereas calling `data()` here would throw, as
   * a required input has no value during construction. The initial empty list lets `names` run
   * before the service has answered.
   */
  protected readonly speakers = toSignal(inject(SpeakerListViewModelService).speakerItems(toObservable(this.data)), { initialValue: [] });
  protected readonly names = computed(() =>
    this.speakers()
      .map(({ name }) => name)
      .join(', '),
  );
}
