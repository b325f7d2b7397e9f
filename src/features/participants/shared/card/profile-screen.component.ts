/*
 * Fills a phone's screen with one person's profile under a bar with a close button, the name and,
 * where known, the favorite button. The body has three forms: a message if the view is false, the
 * bare lines for a card without an id, and otherwise the detail view. The detail view is also
 * drawn while the card is loading, then without an id. The screen closes by its button, when the
 * detail view reports `blocked`, and when a phone call is in progress.
 */
import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { LazyPhoneCallService } from '@features/calls/shared/lazy-phone-call.service';
import { FavoriteButtonComponent } from '@ui-kit/controls/favorite-button.component';
import { SafeAreaComponent } from '@ui-kit/phone/safe-area.component';
import { filter } from 'rxjs';
import { ParticipantDetailComponent } from '../detail/participant-detail.component';
import { type ProfileCardParams, ProfileCardViewModel } from './profile-card.view-model';

/** The profile of a person over the screen of a phone. */
@Component({
  selector: 'kiv-profile-card-lib-profile-screen',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [FavoriteButtonComponent, MatIcon, MatIconButton, ParticipantDetailComponent, SafeAreaComponent],
  providers: [ProfileCardViewModel],
  template: `
    @let view = this.view();
    <kiv-status-bar-lib-safe-area side="top" />
    <div class="bar">
      <button matIconButton type="button" aria-label="Close" i18n-aria-label="@@common_lib.dialog_actions.close" (click)="dialog.close()">
        <mat-icon svgIcon="kiv-close" />
      </button>
      <h2 id="profile-screen-title">{{ view ? view.fullName : '' }}</h2>
      @if (view && view.favorite; as favorite) {
        <mv-favorite-button
          [name]="view.fullName"
          [isFavorite]="favorite.isActive"
          (isFavoriteChange)="viewModel.handle({ type: 'MARK_FAVORITE', orgProfileId: favorite.orgProfileId, isFavorite: $event })"
        />
      }
    </div>
    <div class="body">
      @if (view === false) {
        <p i18n="@@participant_lib.card.unavailable">This profile cannot be shown.</p>
      } @else if (view && !view.cardId) {
        @for (line of view.lines; track $index) {
          <p>{{ line }}</p>
        }
      } @else {
        <kiv-participant-lib-participant-detail [cardId]="view?.cardId" (blocked)="dialog.close()" />
      }
      <kiv-status-bar-lib-safe-area side="bottom" />
    </div>
  `,
  styles: `
    @use '../../../../navigation/mobile/bar';

    :host {
      display: flex;
      flex-direction: column;
      width: 100%;
      height: 100%;
      background: var(--mv-sheet);
      color: var(--mv-text);
      font: var(--mv-body);
    }

    .bar {
      @include bar.bar;

      flex: none;
      color: var(--mv-ink);
    }

    h2 {
      @include bar.title;
    }

    mv-favorite-button {
      justify-self: end;
    }

    .body {
      flex: 1;
      overflow: auto;
    }

    p {
      padding: var(--mv-4);
      text-align: center;
    }
  `,
})
export class ProfileScreenComponent {
  protected readonly dialog = inject(DialogRef);
  protected readonly viewModel = inject(ProfileCardViewModel);
  /**
   * Subscribes before the constructor body sets the params, and stays undefined until a first card
   * arrives.
   */
  protected readonly view = toSignal(this.viewModel.view);

  /**
   * `takeUntilDestroyed` without an argument needs the injection context of the constructor.
   * `filter(Boolean)` lets the dialog stay open while `inProgress` reports no call.
   */
  constructor() {
    // Set once rather than bound, as the data of a dialog is a plain value: the screen stays with
    // one person.
    this.viewModel.params.set(inject<ProfileCardParams>(DIALOG_DATA));
    // The window of a call is below dialogs.
    inject(LazyPhoneCallService)
      .inProgress.pipe(filter(Boolean), takeUntilDestroyed())
      .subscribe(() => this.dialog.close());
  }
}
