/*
 * Pins the path and body of a lecture export: the format travels in the body, as XLSX, even though
 * the path ends in `csv`.
 */
import { SpreadsheetFormat } from '@core/files/org-export.api';
import { get, orgId, wireFormat } from '../wire-format.testing';
import { GeneratedFileFacade } from './generated-file.facade';

wireFormat([
  [
    '/api/v2/org/export/lecture/csv',
    () => get(GeneratedFileFacade).generate('lectureCsv', orgId, SpreadsheetFormat.XLSX),
    { orgId, spreadsheetFormat: 'XLSX' },
  ],
]);
