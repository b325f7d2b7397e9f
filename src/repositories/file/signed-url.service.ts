import { Injectable } from '@angular/core';
import type { ChatBlurbId } from '@core/ids/chat-id';
import type { OrgApiClientId, OrgFileId, ProfileFileId } from '@core/ids/org-ids';
import { NEVER, Observable } from 'rxjs';

/** A file that only some people may read, with an address that works for a while. */
export interface SignedFile {
  readonly name: string;
  readonly url: string;
  readonly expires: Date;
}

/** A token by which another service knows the user. */
export interface ExternalJwt {
  readonly jwt: string;
  readonly expires: Date;
}

/** Any file with a signed address; a string is the id of a file. */
export type SignedFileId = string | OrgFileId | ProfileFileId | ChatBlurbId;

/** The addresses of files that only some people may read, and the tokens for other services. */
@Injectable({ providedIn: 'root' })
export class SignedUrlService {
  /** An address that works now, for a download. Rejects with an `Error` whose message can be shown to the user. */
  fresh(_id: SignedFileId): Promise<SignedFile> {
    return Promise.reject(new Error());
  }

  /** With `load`, an address that expires while there are subscribers is replaced by a new one. */
  file(_fileId: string, _load: boolean): Observable<SignedFile | undefined> {
    return NEVER;
  }

  orgFile(_orgFileId: OrgFileId, _load: boolean): Observable<SignedFile | undefined> {
    return NEVER;
  }

  profileFile(_profileFileId: ProfileFileId, _load: boolean): Observable<SignedFile | undefined> {
    return NEVER;
  }

  /** The attachment of a chat message. */
  blurb(_chatBlurbId: ChatBlurbId, _load: boolean): Observable<SignedFile | undefined> {
    return NEVER;
  }

  /** Those that have an address. */
  blurbMap(_ids: Iterable<ChatBlurbId>, _load: boolean): Observable<ReadonlyMap<ChatBlurbId, SignedFile>> {
    return NEVER;
  }

  externalJwt(_orgApiClientId: OrgApiClientId, _load: boolean): Observable<ExternalJwt | undefined> {
    return NEVER;
  }
}
