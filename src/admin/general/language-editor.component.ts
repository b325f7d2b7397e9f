import { ChangeDetectionStrategy, Component } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { CardFieldDirective } from '../card/card-field.directive';
import { SettingsCardComponent } from '../card/settings-card.component';
import { languageCard } from './general.cards';
import { MultiLocaleSelectComponent } from './multi-locale-select.component';
import { TimezoneSelectComponent } from './timezone-select.component';

/** The languages and the time zone of an event. */
@Component({
  selector: 'kiv-org-admin-config-lib-language-editor-view',
  imports: [CardFieldDirective, MultiLocaleSelectComponent, ReactiveFormsModule, SettingsCardComponent, TimezoneSelectComponent],
  template: `
    <mv-settings-card [card]="card">
      <ng-template mvCardField="locales" let-control>
        <kiv-org-admin-config-lib-multi-locale-select [formControl]="control" />
      </ng-template>
      <ng-template mvCardField="timezone" let-control>
        <kiv-org-admin-config-lib-timezone-select [formControl]="control" />
      </ng-template>
    </mv-settings-card>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LanguageEditorComponent {
  protected readonly card = languageCard;
}
