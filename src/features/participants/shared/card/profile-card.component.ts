/*
 * Shows the card of one person and passes what the user does there to a view model that belongs to
 * this card alone. The params go into the view model as a signal, and the card comes back as one.
 * Until it arrives, the host is marked as busy.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { percentText } from '@core/locale/number-text';
import { FavoriteButtonComponent } from '@ui-kit/controls/favorite-button.component';
import { PortraitComponent } from '@ui-kit/images/portrait.component';
import { TagComponent } from '@ui-kit/tags/tag.component';
import { ContactButtonsComponent } from '../contact/contact-buttons.component';
import { KeywordTagsComponent } from '../matching/keyword-tags.component';
import { type ProfileCardEvent, type ProfileCardParams, ProfileCardViewModel } from './profile-card.view-model';

/** Who a person is, in short, and how to get in touch. */
@Component({
  selector: 'kiv-profile-card-lib-profile-card',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ContactButtonsComponent, FavoriteButtonComponent, KeywordTagsComponent, MatButton, MatIcon, PortraitComponent, TagComponent],
  providers: [ProfileCardViewModel],
  templateUrl: './profile-card.component.html',
  styleUrl: './profile-card.component.scss',
  host: { role: 'dialog', tabindex: '-1', '[attr.aria-label]': 'name()', '[attr.aria-busy]': 'view() === undefined' },
})
export class ProfileCardComponent {
  readonly params = input.required<ProfileCardParams>();
  /** The user goes on from here, to a chat or another screen. */
  readonly left = output();

  protected readonly viewModel = inject(ProfileCardViewModel);
  protected readonly view = toSignal(this.viewModel.view);
  protected readonly percent = percentText;
  /**
   * The view may also be false, which becomes undefined here, so the dialog keeps a general name
   * while loading and when the person cannot be shown.
   */
  protected readonly name = computed(() => (this.view() || undefined)?.fullName ?? $localize`:@@profile:Profile`);

  /**
   * A required input has no value yet in the constructor, so the signal itself is handed over
   * instead of being read.
   */
  constructor() {
    this.viewModel.params.bind(this.params);
  }

  /**
   * `handle` returns nothing to wait for, so `left` fires once the action is started, not when it
   * is done.
   */
  protected leave(event: ProfileCardEvent): void {
    this.viewModel.handle(event);
    this.left.emit();
  }
}
