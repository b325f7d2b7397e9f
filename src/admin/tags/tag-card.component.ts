/*
 * Draws a settings card whose field tags is an editable list of labels. The card given as input
 * goes on to the settings card, which hands the form control of that field to the template here.
 * The name in mvCardField has to be the key under which the card defines its field.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { CardFieldDirective } from '../card/card-field.directive';
import { LabelListComponent } from '../card/label-list.component';
import type { SettingsCard } from '../card/settings-card';
import { SettingsCardComponent } from '../card/settings-card.component';
import type { GridPreferenceKey } from '../table/admin-table';

/** A card in which the tags of one kind are edited. */
@Component({
  selector: 'mv-tag-card',
  imports: [CardFieldDirective, LabelListComponent, ReactiveFormsModule, SettingsCardComponent],
  template: `
    <mv-settings-card [card]="card()">
      <ng-template mvCardField="tags" let-control>
        <mv-label-list
          i18n-label="@@org_admin.tags.label"
          label="Tag label"
          [formControl]="control"
          [isOrdered]="false"
          [tableKey]="tableKey()"
        >
          <ng-container i18n="@@org_admin.tags.add">Add tag</ng-container>
        </mv-label-list>
      </ng-template>
    </mv-settings-card>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TagCardComponent<S, C> {
  /**
   * Generic, so that cards of different types fit; what is read, sent and warned about is decided
   * by the card and not here.
   */
  readonly card = input.required<SettingsCard<S, C>>();
  /**
   * Goes on to the label list. The pages pass a different key for each kind of tag.
   */
  readonly tableKey = input.required<GridPreferenceKey>();
}
