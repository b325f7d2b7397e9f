import { Injectable } from '@angular/core';
import type { ChatBlurbId } from '@core/ids/chat-id';
import type { OrgFileId } from '@core/ids/org-ids';

/** Downloads stored files. Each method tells the user when it fails. */
@Injectable({ providedIn: 'root' })
export class FileDownloadService {
  downloadFile(_fileId: string): Promise<void> {
    return Promise.reject(new Error('not built yet'));
  }

  /** A file of an event, such as the slides of a session. */
  downloadOrgFile(_orgFileId: OrgFileId): Promise<void> {
    return Promise.reject(new Error('not built yet'));
  }

  /** The file that a chat message carries. */
  downloadBlurb(_chatBlurbId: ChatBlurbId): Promise<void> {
    return Promise.reject(new Error('not built yet'));
  }
}
