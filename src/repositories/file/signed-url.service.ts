import { inject, Injectable } from '@angular/core';
import { plainFileName } from '@core/files/file-name';
import type { ChatBlurbId } from '@core/ids/chat-id';
import type { OrgFileId, OrgProposalFileId, ProfileFileId, VendorAnswerFileId } from '@core/ids/org-ids';
import type { Reply } from '@core/requests/call';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { OutageError } from '@core/requests/outage';
import { firstValueFrom, type Observable } from 'rxjs';
import { fileAddress } from '../json-fields';
import { ExpiringRecords } from './expiring-records';
import { type SignedFileJson, signedUrlApi } from './signed-url.api';

/** A file that only some people may read, with an address that works for a while. */
export interface SignedFile {
  readonly name: string;
  readonly url: string;
  readonly expires: Date;
}

/** Any file with a signed address; a string is the id of a file. */
export type SignedFileId = string | OrgFileId | ProfileFileId | VendorAnswerFileId | OrgProposalFileId | ChatBlurbId;

/** For addresses of which the backend does not say that they expire. */
const NEVER = 8.64e15;

/**
 * The addresses of files that only some people may read. With `load`, the streams ask for what is missing, and replace it shortly before
 * it expires: a player that must not start anew takes only the first address.
 */
@Injectable({ providedIn: 'root' })
export class SignedUrlService {
  private readonly api = inject(HttpApiCallService);

  private readonly files = new ExpiringRecords((id: SignedFileId) => this.ask(id), signedFile);

  /** An address that works now, for a download. Rejects with an `Error` whose message can be shown to the user. */
  async fresh(id: SignedFileId): Promise<SignedFile> {
    const reply = await firstValueFrom(this.files.ask(id));
    if (reply.success) return reply.value;
    throw signedUrlError(reply);
  }

  /** The attachment of a chat message. */
  blurb(chatBlurbId: ChatBlurbId, load: boolean): Observable<SignedFile | undefined> {
    return this.files.watch(chatBlurbId, load);
  }

  private ask(id: SignedFileId): Observable<Reply<SignedFileJson, string>> {
    if (typeof id === 'string') return this.api.post(signedUrlApi.file, { fileId: id });
    switch (id.kind) {
      case 'OrgFileId':
        return this.api.post(signedUrlApi.orgFile, { orgId: id.orgId, fileId: id.fileId });
      case 'ProfileFileId':
        return this.api.post(signedUrlApi.profileFile, { profileId: id.profileId, fileId: id.fileId });
      case 'VendorAnswerFileId':
        return this.api.post(signedUrlApi.vendorAnswer, { orgId: id.orgId, vendorId: id.vendorId, customId: id.customId });
      case 'OrgProposalFileId':
        return this.api.post(signedUrlApi.proposal, { orgId: id.orgId, proposalId: id.proposalId, customId: id.customId });
      case 'ChatBlurbId':
        return this.api.post(signedUrlApi.blurb, { chatId: `${id.chatId}`, blurbId: id.blurbId });
    }
  }
}

export function signedFile({ file, expires }: SignedFileJson): SignedFile {
  return { name: plainFileName(file.filename), url: fileAddress(file.url) ?? '', expires: new Date(expires ?? NEVER) };
}

/** Why there is no address, in words. */
export function signedUrlError({ reason = '', message, isOutage }: Extract<Reply<object, string>, { readonly success: false }>): Error {
  if (isOutage) return new OutageError();
  if (message) return new Error(message);
  return new Error(
    reason.endsWith('.NOT_FOUND')
      ? $localize`:@@file_lib.download.not_found:This file no longer exists.`
      : $localize`:@@file_lib.download.forbidden:You do not have permission to open this file.`,
  );
}
