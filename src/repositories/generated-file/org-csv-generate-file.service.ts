/*
 * Hands requests for organisers' spreadsheets on to `GeneratedFileFacade.generate`, with a method
 * for each kind. It keeps no list of its own: once a request succeeds, the facade puts the new
 * file first in its list and reads the list again, so progress shows there.
 */
import { inject, Injectable } from '@angular/core';
import type { SpreadsheetFormat } from '@core/files/org-export.api';
import { GeneratedFileFacade } from './generated-file.facade';

/** Has the backend make organisers' spreadsheets in the background. Each method tells whether that has begun. */
@Injectable({ providedIn: 'root' })
export class OrgCsvGenerateFileService {
  private readonly files = inject(GeneratedFileFacade);

  speakerCsv(orgId: string, format: SpreadsheetFormat) {
    return this.files.generate('speakerCsv', orgId, format);
  }

  lectureCsv(orgId: string, format: SpreadsheetFormat) {
    return this.files.generate('lectureCsv', orgId, format);
  }

  vendorCsv(orgId: string, format: SpreadsheetFormat) {
    return this.files.generate('vendorCsv', orgId, format);
  }

  productCsv(orgId: string, format: SpreadsheetFormat) {
    return this.files.generate('productCsv', orgId, format);
  }
}
