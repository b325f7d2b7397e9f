import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { MatButton, MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { OrgVendorId } from '@core/ids/org-ids';
import { TextToCopyComponent } from '@ui-kit/clipboard/text-to-copy.component';
import { FavoriteButtonComponent } from '@ui-kit/controls/favorite-button.component';
import { FavoriteMemoComponent } from '@ui-kit/favorites/favorite-memo.component';
import { FavoriteNotesComponent } from '@ui-kit/favorites/favorite-notes.component';
import { SampleComponent } from './sample.component';

@Component({
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    FavoriteButtonComponent,
    FavoriteMemoComponent,
    FavoriteNotesComponent,
    MatButton,
    MatIcon,
    MatIconButton,
    SampleComponent,
    TextToCopyComponent,
  ],
  template: `
    <mv-sample caption="Filled: the one main action. Tonal: a state that is on. Outlined: the rest. Text: ways out">
      <div class="abreast">
        <button matButton="filled">Save</button>
        <button matButton="tonal"><mat-icon svgIcon="kiv-check" />Participating</button>
        <button matButton="outlined">Participate</button>
        <button matButton>Cancel</button>
        <button matIconButton aria-label="Search"><mat-icon svgIcon="kiv-search" /></button>
        <mv-favorite-button name="Harbour Lights" [isFavorite]="isFavorite()" (isFavoriteChange)="isFavorite.set($event)" />
      </div>
    </mv-sample>
    <mv-sample caption="What the user notes down about a favourite: on its page, and in the list of favourites">
      <mv-favorite-notes name="Harbour Lights" [of]="exhibitor" />
      <mv-favorite-memo [of]="exhibitor" />
    </mv-sample>
    <mv-sample caption="What was written to somebody who is gone, or about them">
      <mv-text-to-copy text="Does the door fit an old van?" />
    </mv-sample>
    <mv-sample caption="Disabled, and while its action runs">
      <div class="abreast">
        <button matButton="filled" disabled>Save</button>
        <button matButton="filled" aria-busy="true">Save</button>
        <button matButton="outlined" aria-busy="true">Participate</button>
      </div>
    </mv-sample>
    <mv-sample caption="What went wrong, in words">
      <p class="mv-error-note">The programme could not be loaded. Your own sessions are still here.</p>
    </mv-sample>
  `,
})
export class ButtonsSection {
  protected readonly isFavorite = signal(true);
  protected readonly exhibitor = OrgVendorId.make('expo', 'exhibitor0');
}
