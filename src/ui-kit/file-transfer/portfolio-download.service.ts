import { inject, Injectable } from '@angular/core';
import { OrgFileId, type OrgProfileId, ProfileFileId } from '@core/ids/org-ids';
import { SignedUrlService } from '@repositories/file/signed-url.service';
import type { MediaItem } from '@repositories/media/media-list';
import { downloadFailed, type DownloadSource, HttpFileDownloadService } from './http-file-download.service';

/** Downloads the documents of portfolios, and what is in galleries. */
@Injectable({ providedIn: 'root' })
export class PortfolioDownloadService {
  private readonly signedUrls = inject(SignedUrlService);
  private readonly downloads = inject(HttpFileDownloadService);

  /** `owner` is the event that holds the document, or the person whose document it is. Tells the user when it fails. */
  async download(document: MediaItem, owner: string | Pick<OrgProfileId, 'profileId'>): Promise<void> {
    await this.downloads.httpGetDownload(() => this.find(document, owner));
  }

  /** The document's own address may have expired since it was read, so it is only taken where there is no new one. */
  private async find({ fileId, url, file, title }: MediaItem, owner: string | Pick<OrgProfileId, 'profileId'>): Promise<DownloadSource> {
    if (fileId)
      try {
        const id = typeof owner === 'string' ? OrgFileId.make(owner, fileId) : ProfileFileId.make(owner.profileId, fileId);
        return await this.signedUrls.fresh(id);
      } catch (error) {
        if (!url) throw error;
      }
    if (!url) throw new Error(downloadFailed);
    const { pathname } = new URL(url, location.href);
    return { url, name: file?.name ?? title ?? decodeURIComponent(pathname.slice(pathname.lastIndexOf('/') + 1)) };
  }
}
