import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { labelOf } from './label-of';

/** The star that marks a favourite. A press only asks for the other state: it shows `isFavorite`, whatever comes of that. */
@Component({
  selector: 'mv-favorite-button',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatIcon, MatIconButton],
  template: `
    <button matIconButton type="button" [title]="label()" [attr.aria-pressed]="isFavorite()" (click)="isFavoriteChange.emit(!isFavorite())">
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
  /** What it marks. */
  readonly name = input.required<string>();
  readonly isFavorite = input.required<boolean>();
  readonly isFavoriteChange = output<boolean>();

  protected readonly label = computed(() => labelOf($localize`:@@inbox_lib.chat_header.favorite:Favourite`, this.name()));
}
