import { inject, Injectable } from '@angular/core';
import { plainFileName } from '@core/files/file-name';
import { ChatBlurbId, ChatId } from '@core/ids/chat-id';
import { log } from '@core/log/logger';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { LoginService } from '@core/session/login.service';
import { type NoPage, type Page, searchBuilder } from '@core/store/incremental-search';
import type { TextRun } from '@core/values/search-text';
import { map, type Observable, of } from 'rxjs';
import { blurbFromJson } from '../chat/blurb-json';
import { newestFirst } from '../chat/blurb-list';
import type { BlurbModel } from '../chat/blurb-model';
import { type ChatHitJson, chatSearchApi, SearchContextReason } from './chat-search.api';

/** A message that a search has found. */
export interface ChatHit {
  readonly chatBlurbId: ChatBlurbId;
  /** Who has written it. */
  readonly accountId: string;
  readonly time: Date;
  /** The part of its text around the match. */
  readonly snippet: readonly TextRun[];
}

const isGone: readonly unknown[] = [SearchContextReason.NOT_FOUND, SearchContextReason.FORBIDDEN];
const nothing: Page<ChatHit> = { results: [] };

/** Finds messages by their text. */
@Injectable({ providedIn: 'root' })
export class ChatSearchService {
  private readonly http = inject(HttpApiCallService);
  private readonly ownAccountId = inject(LoginService).accountId();

  /** Searches one chat, or with `null` all chats of the user. Without a text it finds nothing. */
  readonly searchBuilder = searchBuilder(
    (chatId: ChatId | null, { text }: { readonly text: string }, cursor): Observable<Page<ChatHit> | NoPage> =>
      text
        ? this.http
            .post(chatSearchApi.search, { chatId: chatId && `${chatId}`, query: text, cursor })
            .pipe(map((reply) => (reply.success ? { results: reply.blurbs.flatMap(hitFromJson), cursor: reply.cursor } : reply)))
        : of(nothing),
  );

  /**
   * A found message among its neighbours, the newest first. `text` is what was searched for. Empty if the user can no longer read the
   * message; undefined if the messages could not be loaded.
   */
  context({ chatId, blurbId }: ChatBlurbId, text: string): Observable<readonly BlurbModel[] | undefined> {
    return this.http.post(chatSearchApi.context, { chatId: `${chatId}`, blurbId, query: text }).pipe(
      map((reply) => {
        if (!reply.success) return isGone.includes(reply.reason) ? [] : undefined;
        const blurbs = reply.blurbs.map((json) => blurbFromJson(json, chatId, this.ownAccountId)).sort(newestFirst);
        return blurbs.some((it) => it.blurbId === blurbId) ? blurbs : [];
      }),
    );
  }
}

/** Nothing for a message in a kind of chat that this version does not know. */
function hitFromJson({ chatId, blurbId, blurbType, accountId, time, snippet }: ChatHitJson): readonly ChatHit[] {
  try {
    const chatBlurbId = ChatBlurbId.make(ChatId.parse(chatId), blurbId);
    const runs = runsOf(snippet);
    // Its text is the name of the file.
    const shown = /\bFILE$/.test(blurbType) ? runs.map((run) => ({ ...run, text: plainFileName(run.text) })) : runs;
    return [{ chatBlurbId, accountId, time: new Date(time), snippet: shown }];
  } catch {
    log.error('cannot read a found message:', chatId);
    return [];
  }
}

/** The text of a snippet. Nothing else of its HTML is used, because people have written it. */
function runsOf(html: string): readonly TextRun[] {
  // A parsed document stays inert: it runs no scripts and loads nothing.
  const { body } = new DOMParser().parseFromString(html, 'text/html');
  const texts = document.createTreeWalker(body, NodeFilter.SHOW_TEXT);
  const runs: TextRun[] = [];
  while (texts.nextNode()) {
    const { parentElement, textContent } = texts.currentNode;
    runs.push({ text: textContent ?? '', isMatch: !!parentElement?.closest('b') });
  }
  return runs;
}
