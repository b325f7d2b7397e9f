/*
 * Builds the menu for an item of a gallery or a document list, and returns the chosen action as a
 * stream. Callers describe what the item allows; entries that do not apply are left out, not
 * disabled. Carrying out the action is up to the caller.
 */
import { inject, Injectable } from '@angular/core';
import { EMPTY, type Observable } from 'rxjs';
import { ActionMenuService } from '../action-sheet/action-menu.service';

export type ItemAction = 'VIEW' | 'DOWNLOAD' | 'UP' | 'DOWN' | 'DELETE';

/** What can be done with an item of an edited gallery or list of documents. */
export interface ItemControls {
  readonly canView: boolean;
  readonly canDownload?: boolean;
  /**
   * An only item is both first and last, so its menu has no entry for moving.
   */
  readonly isFirst: boolean;
  readonly isLast: boolean;
}

@Injectable({ providedIn: 'root' })
export class ItemMenuService {
  private readonly menus = inject(ActionMenuService);

  /** Opens the menu at the button. `title` names the item. */
  open(button: EventTarget | null, title: string, controls: ItemControls, layout: 'GALLERY' | 'LIST'): Observable<ItemAction> {
    // Without an element to open at, the stream completes at once, and the subscriber gets no
    // action.
    if (!(button instanceof HTMLElement)) return EMPTY;
    // The layout changes only icons and labels. Moving left in a gallery and up in a list both
    // give 'UP', so callers need not tell them apart.
    const [up, down] =
      layout === 'GALLERY'
        ? [
            { icon: 'kiv-keyboard-arrow-left', label: $localize`:@@media_gallery_display_lib.actions.move_left:Move left` },
            { icon: 'kiv-keyboard-arrow-right', label: $localize`:@@media_gallery_display_lib.actions.move_right:Move right` },
          ]
        : [
            { icon: 'kiv-keyboard-arrow-up', label: $localize`:@@media_gallery_display_lib.actions.move_up:Move up` },
            { icon: 'kiv-keyboard-arrow-down', label: $localize`:@@media_gallery_display_lib.actions.move_down:Move down` },
          ];
    const view = { icon: 'kiv-visibility', label: $localize`:@@media_gallery_display_lib.actions.show:View` };
    const download = { icon: 'kiv-download', label: $localize`:@@download:Download` };
    const remove = { icon: 'kiv-delete', label: $localize`:@@media_gallery_display_lib.actions.delete:Delete`, isDestructive: true };
    // The order here is the order handed to the menu. A middle item that allows everything gets
    // view, download, both moves and delete; deleting is offered in each case.
    return this.menus.open<ItemAction>(button, title, [
      ...(controls.canView ? [{ ...view, event: 'VIEW' as const }] : []),
      ...(controls.canDownload ? [{ ...download, event: 'DOWNLOAD' as const }] : []),
      ...(controls.isFirst ? [] : [{ ...up!, event: 'UP' as const }]),
      ...(controls.isLast ? [] : [{ ...down!, event: 'DOWN' as const }]),
      { ...remove, event: 'DELETE' },
    ]);
  }
}
