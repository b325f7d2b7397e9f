import { inject, Injectable } from '@angular/core';
import type { MatDialogRef } from '@angular/material/dialog';
import { DialogService } from '@ui-kit/dialogs/dialog.service';
import { longFormDialog } from '@ui-kit/segmented-form/segmented-form.component';
import { PageFormDialogComponent } from './page-form-dialog.component';
import type { PageFormParams } from './page-form.view-model';

/** Opens the form in which organisers edit an info page. */
@Injectable({ providedIn: 'root' })
export class PageFormDialogDisplayService {
  private readonly dialogs = inject(DialogService);

  /** Without a page id, the form is for a new page, at first in the tab `tabId`. The dialog's result is whether anything was saved. */
  show(orgId: string, pageId?: string, tabId?: string): MatDialogRef<PageFormDialogComponent, boolean> {
    const data: PageFormParams = { orgId, pageId, tabId };
    return this.dialogs.open(PageFormDialogComponent, { ...longFormDialog, isModal: true, data });
  }
}
