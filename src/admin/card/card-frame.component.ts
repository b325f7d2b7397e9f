import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { HelpCardComponent } from '@ui-kit/help/help-card.component';
import type { HelpCard } from '@ui-kit/help/help-card-texts';
import type { OrgAdminHelpBox } from '@ui-kit/help/help-box.api';
import { OrgAdminHelpBoxComponent } from '@ui-kit/help/org-admin-help-box.component';

/**
 * A card of the console, with a title, and what is marked `cardAction` beside it. For a form, take `mv-settings-card`.
 *
 *     <mv-admin-card title="Rooms" help="ORG_ROOM_EDITOR">
 *       <button cardAction matButton="outlined" …>Add</button>
 *       <mv-admin-table … />
 *     </mv-admin-card>
 */
@Component({
  selector: 'mv-admin-card',
  imports: [HelpCardComponent, OrgAdminHelpBoxComponent],
  templateUrl: './card-frame.component.html',
  styleUrl: './card-frame.component.scss',
  host: { '[attr.title]': 'null' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CardFrameComponent {
  readonly title = input.required<string>();
  readonly help = input<HelpCard>();
  readonly helpBox = input<OrgAdminHelpBox>();
}
