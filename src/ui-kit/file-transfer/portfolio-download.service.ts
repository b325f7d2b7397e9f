import { inject, Injectable } from '@angular/core';
import { plainFileName } from '@core/files/file-name';
import { SignedUrlService } from '@repositories/file/signed-url.service';
import { type FileOwner, storedFileId } from '@repositories/media/media-config';
import type { MediaItem } from '@repositories/media/media-list';
import { downloadFailed, type DownloadSource, HttpFileDownloadService } from './http-file-download.service';

/** Downloads the documents of portfolios, and what is in galleries. */
@Injectable({ providedIn: 'root' })
export class PortfolioDownloadService {
  private readonly signedUrls = inject(SignedUrlService);
  private readonly downloads = inject(HttpFileDownloadService);

  /** Tells the user when it fails. */
  async download(document: MediaItem, owner: FileOwner): Promise<void> {
    await this.downloads.httpGetDownload(() => this.find(document, owner));
  }

  /** The document's own address may have expired since it was read, so it is only taken where there is no new one. */
  private async find({ fileId, url, file, title }: MediaItem, owner: FileOwner): Promise<DownloadSource> {
    if (fileId)
      try {
        return await this.signedUrls.fresh(storedFileId(owner, fileId));
      } catch (error) {
        if (!url) throw error;
      }
    if (!url) throw new Error(downloadFailed);
    const { pathname } = new URL(url, location.href);
    return { url, name: plainFileName(file?.name ?? title ?? decodeURIComponent(pathname.slice(pathname.lastIndexOf('/') + 1))) };
  }
}
