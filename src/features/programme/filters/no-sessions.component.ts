/*
 * Explains an empty programme with a heading, a text and, where something can be done about it,
 * one button. The parent passes the reason, which picks the texts and the button; a press is only
 * emitted, so the parent has to carry it out. With `NO_SESSIONS` there is no button, because
 * neither other filters nor the reader could bring sessions up.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { EmptyStateComponent } from '@ui-kit/list-states/empty-state.component';

export type NoSessionsReason = 'NO_SESSIONS' | 'NONE_PUBLISHED' | 'NO_FAVORITES' | 'NO_MATCH';

/**
 * The `Record` type makes a new reason fail to compile until it has texts. They are resolved once,
 * when the module loads.
 */
const texts: Readonly<Record<NoSessionsReason, { readonly heading: string; readonly text: string }>> = {
  NO_SESSIONS: {
    heading: $localize`:@@program_lib.list.no_sessions:No sessions yet`,
    text: $localize`:@@program_lib.list.no_sessions_text:The programme appears here as soon as the organisers publish it.`,
  },
  /** For organisers. */
  NONE_PUBLISHED: {
    heading: $localize`:@@program_lib.list.no_sessions:No sessions yet`,
    text: $localize`:@@program_lib.list.none_published_text:Sessions appear here as soon as you publish them in the schedule.`,
  },
  NO_FAVORITES: {
    heading: $localize`:@@program_lib.list.no_favorites:No favourites here`,
    text: $localize`:@@program_lib.list.no_favorites_text:Open a session and press its star to keep it here.`,
  },
  NO_MATCH: {
    heading: $localize`:@@program_lib.list.no_match:No sessions found`,
    text: $localize`:@@program_lib.list.no_match_text:Try other words, another day or fewer filters.`,
  },
};

/** Shown in place of a programme without sessions, with a way to see all of them. */
@Component({
  selector: 'mv-no-sessions',
  imports: [EmptyStateComponent, MatButton],
  template: `
    <mv-empty-state [heading]="texts[reason()].heading" [text]="texts[reason()].text">
      @if (reason() === 'NONE_PUBLISHED') {
        <button matButton="outlined" (click)="openSchedule.emit()" i18n="@@program_lib.list.open_schedule">Open the schedule</button>
      } @else if (reason() !== 'NO_SESSIONS') {
        <button matButton="outlined" (click)="showAll.emit()" i18n="@@program_lib.list.show_all">Show all sessions</button>
      }
    </mv-empty-state>
  `,
  styles: ':host { display: block; }',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NoSessionsComponent {
  readonly reason = input.required<NoSessionsReason>();
  /**
   * Emitted for `NO_FAVORITES` and `NO_MATCH`, and for a reason added later unless the template
   * excludes it.
   */
  readonly showAll = output();
  /**
   * Emitted for `NONE_PUBLISHED` alone.
   */
  readonly openSchedule = output();

  /**
   * A template reaches only members of its class, not constants of the module.
   */
  protected readonly texts = texts;
}
