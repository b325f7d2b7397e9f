import { Injectable } from '@angular/core';
import type { OrgProfileId } from '@core/ids/org-ids';
import type { MediaItem } from '@repositories/media/media-list';

/** Downloads the documents of portfolios. */
@Injectable({ providedIn: 'root' })
export class PortfolioDownloadService {
  /** `owner` is the event that holds the document, or the person whose document it is. Tells the user when it fails. */
  download(_document: MediaItem, _owner: string | Pick<OrgProfileId, 'profileId'>): Promise<void> {
    return Promise.reject(new Error('not built yet'));
  }
}
