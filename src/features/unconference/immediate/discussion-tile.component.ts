/*
 * Draws one prepared tile as a card and reports presses as events, without deciding anything about
 * the discussion itself. Opening the card emits DETAIL, while the button emits whatever event the
 * tile carries, so a visitor who has to register sends REGISTER with the same button. There is no
 * button when the tile has no join. A join in progress marks the button as busy but does not
 * disable it; the view model ignores a second JOIN that comes meanwhile.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { CreatorComponent } from '../shared/creator.component';
import { MemberPhotosComponent } from '../shared/member-photos.component';
import { SessionTileComponent } from '../shared/session-tile.component';
import type { DiscussionsEvent, DiscussionTile } from './discussions.view-model';

/** A discussion, with the people who talk there now. Without one, a loading skeleton. */
@Component({
  selector: 'kiv-unconference-lib-immediate-wall-tile',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CreatorComponent, MatButton, MemberPhotosComponent, SessionTileComponent],
  template: `
    @if (tile(); as tile) {
      <kiv-unconference-lib-session-tile
        [color]="tile.color"
        [name]="tile.name"
        (opened)="action.emit({ type: 'DETAIL', orgEventId: tile.orgEventId })"
      >
        <p top>{{ tile.start }}</p>
        @if (tile.creator; as creator) {
          <kiv-unconference-lib-creator bottom [person]="creator" />
        }

        @if (tile.isVacant) {
          <p class="nobody" i18n="@@unconference_lib.immediate.vacant">Nobody is there</p>
        } @else {
          <kiv-unconference-lib-member-photos [members]="tile.members" />
        }
        @if (tile.join; as join) {
          <button
            type="button"
            [matButton]="join.isRunning ? 'filled' : 'outlined'"
            [disabled]="!join.isEnabled"
            [attr.aria-busy]="tile.isJoining"
            [attr.aria-label]="join.label + ': ' + tile.name"
            (click)="action.emit(join.event)"
          >
            {{ join.label }}
          </button>
        }
      </kiv-unconference-lib-session-tile>
    } @else {
      <div class="mv-bone"></div>
    }
  `,
  styles: `
    :host {
      display: grid;
      min-width: 0;
    }

    :host-context(.is-phone) {
      padding: 0 var(--mv-4) var(--mv-4);
    }

    .mv-bone {
      height: 330px;
      border-radius: var(--mv-r-l);
    }

    p {
      margin: 0;
      font: var(--mv-label);
    }

    .nobody {
      color: var(--mv-muted);
      font: var(--mv-body-s);
      line-height: 38px; // that of the photos
    }

    kiv-unconference-lib-creator {
      padding-top: var(--mv-3);
    }

    button {
      width: 100%;
      margin-top: var(--mv-3);
    }
  `,
})
export class DiscussionTileComponent {
  /**
   * While this is undefined, the template draws a block of fixed height, so that the wall keeps
   * its shape until the tile is there.
   */
  readonly tile = input<DiscussionTile>();
  /**
   * Carries DETAIL and the event of the join button. The type allows FILTER and RETRY too, but
   * this template does not emit them.
   */
  readonly action = output<DiscussionsEvent>();
}
