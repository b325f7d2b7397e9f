/*
 * Draws a settings card and fills its preview field with the layout of an e-mail. The values that
 * the card hands to the template go on to the layout as changes on top of the event, so they need
 * not be saved to be shown.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { CardFieldDirective } from '../../card/card-field.directive';
import { SettingsCardComponent } from '../../card/settings-card.component';
import type { SettingsCard } from '../../card/settings-card';
import { adminEvent } from '../../frame/admin-event';
import { LayoutPreviewComponent } from '../layout/layout-preview.component';

/** A card whose field `preview` shows what the others make of an e-mail. */
@Component({
  selector: 'mv-email-card',
  imports: [CardFieldDirective, LayoutPreviewComponent, SettingsCardComponent],
  template: `
    <mv-settings-card [card]="card()">
      <ng-template mvCardField="preview" let-values="values">
        @if (event(); as event) {
          <mv-email-layout-preview [event]="event" [changes]="values" />
        }
      </ng-template>
    </mv-settings-card>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EmailCardComponent {
  readonly card = input.required<SettingsCard>();

  /**
   * May be empty at first; the condition in the template holds the layout back until there is an
   * event.
   */
  protected readonly event = adminEvent();
}
