/*
 * Shows the two colour cards below each other and supplies the editor for the one field that the
 * palette card does not draw itself. The template marked "extra" receives that field's control and
 * binds the list of extra colours to it, so its name must equal the field's key in the card.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { CardFieldDirective } from '../../card/card-field.directive';
import { SettingsCardComponent } from '../../card/settings-card.component';
import { colorPaletteCard, colorThemeCard } from './colors.cards';
import { ExtraColorsComponent } from './extra-colors.component';

/** The colours of the event, and whether it is dark. */
@Component({
  selector: 'kiv-org-admin-branding-lib-color-scheme-view-container',
  imports: [CardFieldDirective, ExtraColorsComponent, ReactiveFormsModule, SettingsCardComponent],
  template: `
    <mv-settings-card [card]="colorPaletteCard">
      <ng-template mvCardField="extra" let-control>
        <mv-extra-colors [formControl]="control" />
      </ng-template>
    </mv-settings-card>
    <mv-settings-card [card]="colorThemeCard" />
  `,
  styleUrl: '../../general/cards-page.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ColorsPageComponent {
  /**
   * Both definitions are repeated as members because the template cannot see imports.
   */
  protected readonly colorPaletteCard = colorPaletteCard;
  protected readonly colorThemeCard = colorThemeCard;
}
