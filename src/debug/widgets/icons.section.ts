/*
 * Lists the registered icons with a search by name, and separately loads each of them once to find
 * out whether one fails. The search only filters the names; a failure shows as a note above the
 * list.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatIcon } from '@angular/material/icon';
import { icons } from '@ui-kit/icons/icons';
import { MatIconRegistry } from '@angular/material/icon';
import { SearchInputComponent } from '@ui-kit/search-input/search-input.component';
import { catchError, concatMap, from, ignoreElements, of } from 'rxjs';
import { SampleComponent } from './sample.component';

@Component({
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatIcon, SampleComponent, SearchInputComponent],
  template: `
    @if (failure(); as failure) {
      <p class="mv-error-note">{{ failure }}</p>
    }
    <mv-sample caption="Every icon by its name">
      <kiv-search-input placeHolder="Search icons" [value]="text()" (searchInput)="text.set($event)" />
      <ul>
        @for (name of names(); track name) {
          <li><mat-icon [svgIcon]="name" />{{ name }}</li>
        }
      </ul>
    </mv-sample>
  `,
  styles: `
    kiv-search-input {
      max-width: 320px;
    }

    ul {
      display: grid;
      grid-template-columns: repeat(auto-fill, minmax(240px, 1fr));
      gap: var(--mv-2) var(--mv-4);
      margin: var(--mv-4) 0 0;
      padding: 0;
      font: var(--mv-body-s);
      list-style: none;
    }

    li {
      display: flex;
      gap: var(--mv-3);
      align-items: center;
      min-width: 0;
    }
  `,
})
export class IconsSection {
  private readonly registry = inject(MatIconRegistry);

  protected readonly text = signal('');
  /**
   * Only the typed text is lowered, so this relies on names in lower case: "PLUS" finds a name
   * with "plus" in it. An emptied search shows all names.
   */
  protected readonly names = computed(() => Object.keys(icons).filter((name) => name.includes(this.text().toLowerCase())));
  /**
   * Icons load one after another, and their SVGs are dropped. The first error ends the run and
   * becomes the message, so later icons go unchecked. catchError must follow ignoreElements, which
   * would otherwise swallow the message too. While nothing has failed the value is undefined, and
   * the note stays away.
   */
  protected readonly failure = toSignal(
    from(Object.keys(icons)).pipe(
      concatMap((name) => this.registry.getNamedSvgIcon(name)),
      ignoreElements(),
      catchError((error: Error) => of(error.message)),
    ),
  );
}
