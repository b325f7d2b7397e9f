import { inject, Injectable } from '@angular/core';
import type { MatDialogRef } from '@angular/material/dialog';
import type { AgencyOrgId } from '@core/ids/org-ids';
import { DialogService } from '@ui-kit/dialogs/dialog.service';
import { longFormDialog } from '@ui-kit/segmented-form/segmented-form.component';
import { EventFormDialogComponent } from './event-form-dialog.component';
import type { EventFormParams } from './event-form.view-model';

/** Opens the form in which an agency edits one of its events. */
@Injectable({ providedIn: 'root' })
export class OrgFormDialogDisplayService {
  private readonly dialogs = inject(DialogService);

  /** Without an id, the form is for a new event. The dialog's result is whether anything was saved. */
  show(agencyId: string, agencyOrgId?: AgencyOrgId): MatDialogRef<EventFormDialogComponent, boolean> {
    const data: EventFormParams = { agencyId, agencyOrgId };
    return this.dialogs.open(EventFormDialogComponent, { ...longFormDialog, isModal: true, data });
  }
}
