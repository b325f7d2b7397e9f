/*
 * Declares the calls for files that the backend generates: four that start an export, one that
 * lists the files and one that gets an address for a file. `GeneratedFileFacade` sends them and
 * turns each `GeneratedFileJson` into its own form. Starting an export answers with a file record
 * at once, and later states are learnt by reading the list again.
 */
import type { SpreadsheetFormat } from '@core/files/org-export.api';
import { call } from '@core/requests/call';
import { reasonEnum } from '@core/requests/reason-enum';
import { type EnumValue, stringEnum } from '@core/values/string-enum';
import type { SignedFileJson } from '../file/signed-url.api';

/** FETCHED: its owner has asked for the address of the file. */
export const GeneratedFileState = stringEnum('GeneratedFileState', ['IN_PROGRESS', 'READY', 'FETCHED', 'FAILED']);
export type GeneratedFileState = EnumValue<typeof GeneratedFileState>;

/** An export that the backend makes in the background, for the account that has asked for it. */
export interface GeneratedFileJson {
  /** The id of the stored file. */
  readonly tempFileId: string;
  readonly filename: string;
  /**
   * The form in which the state is sent. The facade reads a value that it does not know as FAILED.
   */
  readonly state: ReturnType<typeof GeneratedFileState.toJson>;
}

interface ExportRequest {
  readonly orgId: string;
  readonly spreadsheetFormat: ReturnType<typeof SpreadsheetFormat.toJson>;
}

/**
 * Builds the call for one kind of export. The kind goes into the path, so `speaker` gives
 * `/api/v2/org/export/speaker/csv`. That path stays the same for other formats, as the format is
 * part of the request.
 */
function exportCall<const K extends string, const N extends string>(kind: K, name: N) {
  return call<ExportRequest, { readonly generatedFile: GeneratedFileJson }>()({
    url: `/api/v2/org/export/${kind}/csv`,
    log: `Generate ${kind} spreadsheet`,
    reasonEnum: reasonEnum(name),
    skipRetry: true,
    isRepeatable: true,
    payload: ['generatedFile'],
  });
}

/**
 * The facade picks an export call by its key here, so the keys ending in `Csv` must match the
 * kinds that its `generate` accepts.
 */
export const generatedFileApi = {
  /** The newest come first. */
  list: call<
    { readonly cursor: string | null; readonly limit: number },
    { readonly generatedFiles: readonly GeneratedFileJson[]; readonly cursor?: string; readonly more: boolean }
  >()({
    url: '/api/v1/account/file/list',
    log: 'List recent generated files',
    reasonEnum: reasonEnum('ListGeneratedFileReason'),
    isBackground: true,
    payload: ['generatedFiles'],
  }),
  fileUrl: call<{ readonly fileId: string }, SignedFileJson & { readonly generatedFile: GeneratedFileJson }>()({
    url: '/api/v1/account/file/url',
    log: 'Get signed url for generated files',
    reasonEnum: reasonEnum('GeneratedFileUrlReason'),
    payload: ['file'],
  }),
  speakerCsv: exportCall('speaker', 'ExportOrgSpeakerCsvReason'),
  lectureCsv: exportCall('lecture', 'ExportOrgLectureCsvReason'),
  vendorCsv: exportCall('vendor', 'ExportOrgVendorCsvReason'),
  productCsv: exportCall('product', 'ExportOrgProductCsvReason'),
};
