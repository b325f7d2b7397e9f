import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { CardFieldDirective } from '../card/card-field.directive';
import type { SettingsCard } from '../card/settings-card';
import { SettingsCardComponent } from '../card/settings-card.component';
import { MultiLocaleSelectComponent } from './multi-locale-select.component';
import { TimezoneSelectComponent } from './timezone-select.component';

/** Shows a card that has the fields of `languageCard`. */
@Component({
  selector: 'mv-language-card',
  imports: [CardFieldDirective, MultiLocaleSelectComponent, ReactiveFormsModule, SettingsCardComponent, TimezoneSelectComponent],
  template: `
    <mv-settings-card [card]="card()">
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
export class LanguageCardComponent<S, C> {
  readonly card = input.required<SettingsCard<S, C>>();
}
