/*
 * Requests an export by posting a form, and lets the shared downloader save the answer under the
 * given name. The session's token travels as the form field `jwt`, not in a header, and the
 * options travel as one JSON string.
 */
import { inject, Injectable } from '@angular/core';
import { AbsoluteUrlService } from '@core/config/absolute-url.service';
import { type OrgExportForm, SpreadsheetFormat } from '@core/files/org-export.api';
import { AuthPersistenceService } from '@core/session/auth-persistence.service';
import { HttpFileDownloadService } from './http-file-download.service';

/** Downloads what the backend exports for the organisers and the exhibitors of an event. */
@Injectable({ providedIn: 'root' })
export class OrgExportDownloadService {
  private readonly absoluteUrl = inject(AbsoluteUrlService);
  private readonly auth = inject(AuthPersistenceService);
  private readonly downloads = inject(HttpFileDownloadService);

  /** Tells the user when it fails. */
  async download(orgId: string, path: string, filename: string, options: object = {}, format?: SpreadsheetFormat): Promise<void> {
    const jwt = this.auth.getAuth()?.encoded;
    if (!jwt) throw new Error('not logged in, cannot authenticate');
    // If `format` is undefined, the spread adds no key. A key with the value undefined would be
    // sent as the text "undefined" by `URLSearchParams`.
    const form: OrgExportForm = {
      orgId,
      jwt,
      data: JSON.stringify(options),
      ...(format && { spreadsheetFormat: SpreadsheetFormat.toJson(format) }),
    };
    await this.downloads.httpPostDownload(this.absoluteUrl.uriFor(path), { ...form }, filename);
  }
}
