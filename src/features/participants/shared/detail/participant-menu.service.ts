/*
 * Builds the actions for one person and opens them as a menu at a button. Each entry carries a
 * function instead of an id, and the subscription in `open` runs the one that the menu emits, so
 * nothing happens while the list is being built. The entries depend on whether the person is known
 * within an event.
 */
import { inject, Injectable } from '@angular/core';
import type { OrgProfileId } from '@core/ids/org-ids';
import { ChatSpamActionService } from '@features/chat/shared/actions/chat-spam-action.service';
import { ContentReportLibRouteService } from '@navigation/screens/content-report-lib-route.service';
import { ActionMenuService } from '@ui-kit/action-sheet/action-menu.service';
import type { ActionSheetAction } from '@ui-kit/action-sheet/action-sheet.component';
import { VcfLibService } from '@ui-kit/file-transfer/vcf-lib.service';

export interface MenuPerson {
  readonly profileId: string;
  readonly fullName: string;
  /** Missing outside of events, where profiles cannot be reported. */
  readonly orgProfileId?: OrgProfileId;
}

/** The menu to keep, report or block somebody. */
@Injectable({ providedIn: 'root' })
export class ParticipantMenuService {
  private readonly cards = inject(VcfLibService);
  private readonly menus = inject(ActionMenuService);
  private readonly reports = inject(ContentReportLibRouteService);
  private readonly spam = inject(ChatSpamActionService);

  /** Opens at the button; on phones, as a sheet. `blocked` is called when the user has blocked the person. */
  open(button: HTMLElement, { profileId, fullName, orgProfileId }: MenuPerson, blocked: () => unknown): void {
    // Saving and reporting both need an `orgProfileId`, so they are left out without one: three
    // entries within an event, only the block entry outside of it.
    const actions: readonly ActionSheetAction<() => unknown>[] = [
      ...(orgProfileId
        ? [
            {
              label: $localize`:@@participant_lib.menu.address_book:Save to address book`,
              icon: 'kiv-contacts',
              event: () => this.cards.shareContact(orgProfileId),
            },
            {
              label: $localize`:@@participant_lib.menu.report:Report user`,
              icon: 'kiv-report',
              event: () => this.reports.gotoReportProfile(orgProfileId),
            },
          ]
        : []),
      {
        label: $localize`:@@participant_lib.menu.block:Block user`,
        icon: 'kiv-block',
        // Works with the plain `profileId`, which is why blocking is offered in both cases. The
        // caller's `blocked` is passed on to the spam service and not called here.
        event: () => this.spam.blockByProfileId(profileId, false, blocked),
        isDestructive: true,
      },
    ];
    this.menus.open(button, fullName, actions).subscribe((act) => act());
  }
}
