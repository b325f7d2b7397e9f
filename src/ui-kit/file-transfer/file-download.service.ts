import { inject, Injectable } from '@angular/core';
import type { ChatBlurbId } from '@core/ids/chat-id';
import type { OrgFileId } from '@core/ids/org-ids';
import { SignedFileId, SignedUrlService } from '@repositories/file/signed-url.service';
import { HttpFileDownloadService } from './http-file-download.service';

/** Downloads stored files. Each method tells the user when it fails. */
@Injectable({ providedIn: 'root' })
export class FileDownloadService {
  private readonly signedUrls = inject(SignedUrlService);
  private readonly downloads = inject(HttpFileDownloadService);

  downloadFile(fileId: string): Promise<void> {
    return this.download(fileId);
  }

  /** A file of an event, such as the slides of a session. */
  downloadOrgFile(orgFileId: OrgFileId): Promise<void> {
    return this.download(orgFileId);
  }

  /** The file that a chat message carries. */
  downloadBlurb(chatBlurbId: ChatBlurbId): Promise<void> {
    return this.download(chatBlurbId);
  }

  private async download(id: SignedFileId): Promise<void> {
    await this.downloads.httpGetDownload(() => this.signedUrls.fresh(id));
  }
}
