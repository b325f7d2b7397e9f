import { inject } from '@angular/core';
import { defer, EMPTY, expand, map, type Observable, reduce } from 'rxjs';
import type { Call, Reply } from '../requests/call';
import { promptly, type PromptReply } from '../requests/doubts';
import { HttpApiCallService } from '../requests/http-api-call.service';
import { type Declaration, ownerOf } from './declaration';
import type { Answer } from './entity-builder';
import { metaOf, type ModelMeta } from './model';

// eslint-disable-next-line @typescript-eslint/no-explicit-any -- its payload has the names of the declaration
export type AnyReply = Reply<Record<string, any>, string>;
export type AnyCall = Call<object, object>;

/** What a read has brought. */
export interface ReadAnswers {
  /** One for each id; undefined where the backend could not be reached, or what it says cannot be read. */
  readonly answers: readonly (Answer | undefined)[];
  readonly meta: ModelMeta;
}

interface Page {
  readonly reply: AnyReply;
  /** Undefined if the page could not be read. */
  readonly records?: readonly object[];
  readonly isLast: boolean;
}

/** Speaks with the backend about one kind of entity: makes the requests, and finds the records in the answers. */
export class EntityCalls<Id> {
  private readonly http = inject(HttpApiCallService);
  private readonly readExtras?: (orgId: string) => object;
  private readonly listExtras?: () => object;

  constructor(private readonly declaration: Declaration) {
    this.readExtras = declaration.request?.();
    this.listExtras = declaration.listRequest?.();
  }

  /** Reads ids of one group. `isLook`: the user sees them already, and waits for nothing. */
  read(ids: readonly Id[], asksSource: boolean, isLook = false): Observable<ReadAnswers> {
    const { api, id: kind, readKey, readRequest, isRecordOf } = this.declaration;
    const { id: idName, byId, one } = api.names;
    const parts = ids.map((id) => readKey?.(id) ?? kind.ownPart(id));
    const open = (asksSource && api.readSource) || api.read;
    const call = isLook ? { ...open, isBackground: true } : open;
    const level = api.readSource ? {} : { source: asksSource };
    const batch = readRequest?.(parts, asksSource) ?? { ...this.commonParts(ids[0]!), [`${idName}List`]: parts, ...level };
    const asked = byId || readRequest ? batch : this.address(ids[0]!);
    return this.http.post(call, { ...asked, ...this.readExtras?.(this.ownerOf(ids[0])) }).pipe(
      map((reply: AnyReply) => ({
        answers: parts.map((part, i) => {
          if (!reply.success) return refusal(call, reply);
          const answer: Answer | undefined = byId ? reply[byId]?.[part] : { success: true, model: one ? reply[one] : reply };
          return answer?.success && isRecordOf?.(answer.model, ids[i]) === false ? { success: false, reason: 'NOT_FOUND' } : answer;
        }),
        meta: metaOf(reply),
      })),
    );
  }

  /** The same for a list. */
  look(orgId: string): Observable<Page> {
    return this.pages(orgId, { ...this.declaration.api.list!, isBackground: true });
  }

  /** Reads one page of a list after the other, up to the first failure. */
  pages(orgId: string, list: AnyCall = this.declaration.api.list!, further = this.listExtras?.()): Observable<Page> {
    const { pageSize, firstCursor = null, api } = this.declaration;
    const limit = pageSize === 'ANY' ? {} : { limit: pageSize };
    const page = (cursor: string | null): Observable<Page> =>
      this.http.post(list, { ...this.ownerPart(orgId), ...further, ...(pageSize && { ...limit, cursor }) }).pipe(
        map((reply: AnyReply) => ({
          reply,
          records: reply.success ? reply[api.names.many!] : undefined,
          // Without a cursor to send, the first page would be read again and again.
          isLast: !(reply.success && pageSize && reply.more && reply.cursor),
        })),
      );
    return page(firstCursor).pipe(expand(({ reply, isLast }) => (isLast ? EMPTY : page((reply as { readonly cursor?: string }).cursor!))));
  }

  /** The records of all pages; undefined if one of them could not be read. Emits once. */
  wholeList(orgId: string, list?: AnyCall, further?: object): Observable<readonly object[] | undefined> {
    return this.pages(orgId, list, further).pipe(
      reduce<Page, readonly object[] | undefined>((all, { records }) => all && records && [...all, ...records], []),
    );
  }

  create(call: AnyCall, request: object): Observable<PromptReply<AnyReply>> {
    return defer(() => promptly(() => this.http.post(call, request)));
  }

  /** Changes of one record reach the backend one after the other. */
  change(call: AnyCall, id: Id, changes: object): Observable<PromptReply<AnyReply>> {
    return defer(() => promptly(() => this.http.post(call, { ...this.address(id), ...changes }, `${this.declaration.name} ${id}`)));
  }

  /** The parts that name a record in a request. */
  address(id: Id): object {
    const { api, id: kind } = this.declaration;
    return { ...this.commonParts(id), [api.names.id]: kind.ownPart(id) };
  }

  /** Ids of one group can be read together. */
  groupOf(id: Id): string {
    return Object.values(this.commonParts(id)).join('-');
  }

  /** What a request says of the place within its organisation, such as a catalogue. */
  withinOf(from: object): object | undefined {
    const { within } = this.declaration.api.names;
    return within ? { [within]: Reflect.get(from, within) } : undefined;
  }

  private commonParts(id: Id): object {
    return { ...this.ownerPart(this.ownerOf(id)), ...this.withinOf(id as object) };
  }

  private ownerOf(id: unknown): string {
    return ownerOf(id, this.declaration.api.names);
  }

  private ownerPart(ownerId: string): object {
    return ownerId ? { [this.declaration.api.names.owner ?? 'orgId']: ownerId } : {};
  }
}

/** Turns the refusal of a whole read into the answer for each of its ids. */
function refusal({ reasonEnum }: AnyCall, { reason }: { readonly reason?: string }): Answer | undefined {
  return reason ? { success: false, reason: reasonEnum.getName(reason as never) } : undefined;
}
