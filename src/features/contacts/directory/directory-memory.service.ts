import { Injectable } from '@angular/core';
import { ViewState } from '@core/view-model/view-state';

export type DirectoryCategory = 'CONTACTS' | 'GROUPS';

/** What stays when the user leaves the contacts and comes back. */
@Injectable({ providedIn: 'root' })
export class DirectoryMemoryService extends ViewState<{ readonly category: DirectoryCategory; readonly text: string }> {
  constructor() {
    super({ category: 'CONTACTS', text: '' });
  }
}
