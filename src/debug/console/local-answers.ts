import { inject, Injectable } from '@angular/core';
import type { ById } from '@core/requests/call';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { map, type Observable, of } from 'rxjs';

// eslint-disable-next-line @typescript-eslint/no-explicit-any -- the requests and replies of all calls
type Any = any;

/** The part of an entity's `*.api.ts` by which its records are read. */
export interface Reads {
  readonly names: { readonly id: string; readonly byId: string; readonly many?: string };
  readonly read: { readonly url: string };
  readonly list?: { readonly url: string };
}

/** Answers in place of the backend what is asked about records that only this page has. */
@Injectable({ providedIn: 'root' })
export class LocalAnswers {
  private readonly http = inject(HttpApiCallService);

  /** `answer` gives the reply to a request, or undefined if the backend has to answer it. */
  add<R extends object>(answer: (url: string, request: Partial<R>) => object | undefined): void {
    this.intercept((url, request, post) => {
      const reply = answer(url, request);
      return reply ? of({ success: true, ...reply }) : post(request);
    });
  }

  /** Has the backend list and read these records of one kind, too, next to its own. */
  addRecords({ names, read, list }: Reads, orgId: string, records: ById<object>): void {
    const { id, byId, many = '' } = names;
    const ids = `${id}List`;
    const listed = Object.values(records).flatMap((it) => (it.success ? it.model : []));
    const isHere = (it: string) => Object.hasOwn(records, it);

    this.intercept((url, request, post) => {
      if (url === list?.url && (request.orgId ?? '') === orgId && !request.cursor)
        return post(request).pipe(map((reply) => (reply.success ? { ...reply, [many]: [...reply[many], ...listed] } : reply)));

      const asked: readonly string[] = (url === read.url && request[ids]) || [];
      const found = Object.fromEntries(asked.filter(isHere).map((it) => [it, records[it]]));
      const others = asked.filter((it) => !isHere(it));
      if (asked.length === others.length) return post(request);
      const rest = others.length ? post({ ...request, [ids]: others }) : of({ success: true });
      return rest.pipe(map((reply) => (reply.success ? { ...reply, [byId]: { ...reply[byId], ...found } } : reply)));
    });
  }

  /** `answer` decides about the request alone, and `post` sends it on as the call that it belongs to. */
  private intercept(answer: (url: string, request: Any, post: (request: Any) => Observable<Any>) => Observable<Any>): void {
    const post = this.http.post.bind(this.http);
    this.http.post = (call, request, ...rest) => answer(call.url, request, (it) => post(call, it, ...rest));
  }
}
