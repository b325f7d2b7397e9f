import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { MatIcon } from '@angular/material/icon';
import type { CinemaItem } from '@repositories/phone/cinema.service';

/** The videos that the people in a call can watch together. */
@Component({
  selector: 'kiv-jitsi-lib-cinema-select',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatIcon],
  template: `
    <h2 i18n="@@jitsi_lib.cinema.select">Select video to play</h2>
    <p i18n="@@jitsi_lib.cinema.help">
      Videos will be played simultaneously for all participants of this video room. Headphones are recommended for audio isolation.
    </p>
    <ul>
      @for (film of films(); track film.uniqueId) {
        <li>
          <button type="button" (click)="selected.emit(film)">
            <mat-icon svgIcon="kiv-play-video" />
            <span>{{ film.name }}</span>
            <small>{{ film.genre }}</small>
          </button>
        </li>
      }
    </ul>
  `,
  styles: `
    :host {
      box-sizing: border-box;
      display: block;
      width: 100%;
      max-width: 640px;
      margin: auto;
      padding: var(--mv-6) var(--mv-4);
    }

    h2 {
      margin: 0 0 var(--mv-2);
      font: var(--mv-title-l);
    }

    p {
      color: var(--mv-on-field-muted);
    }

    ul {
      display: grid;
      gap: var(--mv-2);
      margin: var(--mv-5) 0 0;
      padding: 0;
      list-style: none;
    }

    button {
      display: grid;
      grid-template-columns: auto 1fr;
      gap: 0 var(--mv-4);
      align-items: center;
      width: 100%;
      padding: var(--mv-3) var(--mv-4);
      border: 0;
      border-radius: var(--mv-r-l);
      background: var(--mv-field-2);
      color: inherit;
      text-align: start;
      cursor: pointer;

      &:hover {
        background: var(--mv-field-3);
      }

      &:focus-visible {
        outline: 2px solid var(--mv-on-field);
        outline-offset: 2px;
      }
    }

    mat-icon {
      grid-row: span 2;
    }

    span {
      font: var(--mv-title-s);
    }

    small {
      color: var(--mv-on-field-muted);
      font: var(--mv-body-s);
    }
  `,
})
export class FilmListComponent {
  readonly films = input.required<readonly CinemaItem[]>();
  readonly selected = output<CinemaItem>();
}
