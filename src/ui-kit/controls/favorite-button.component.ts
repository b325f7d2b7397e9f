import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';

/** The star that marks a favourite. A press only asks for the other state: it shows `isFavorite`, whatever comes of that. */
@Component({
  selector: 'mv-favorite-button',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatIcon, MatIconButton],
  template: `
    <button
      matIconButton
      type="button"
      title="Favourite"
      i18n-title="@@inbox_lib.chat_header.favorite"
      [attr.aria-pressed]="isFavorite()"
      (click)="isFavoriteChange.emit(!isFavorite())"
    >
      <mat-icon [svgIcon]="isFavorite() ? 'kiv-star-favorite-filled' : 'kiv-star-favorite'" />
    </button>
  `,
  styles: `
    :host {
      display: block;
      flex: none;
    }

    button {
      color: var(--mv-muted);

      &[aria-pressed='true'] {
        color: var(--mv-accent);
      }
    }
  `,
})
export class FavoriteButtonComponent {
  readonly isFavorite = input.required<boolean>();
  readonly isFavoriteChange = output<boolean>();
}
