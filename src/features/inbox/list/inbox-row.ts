import type { ChatId } from '@core/ids/chat-id';
import { written } from '@repositories/chat/blurb-type';
import { type BlurbPreviewModel, type ChatProjectionModel, isClosed } from '@repositories/chat/chat-model';
import type { UnreadModel } from '@repositories/unread/unread.service';

/** A chat in the list. Its name and preview are made when the row is drawn. */
export interface InboxRow {
  readonly chat: ChatProjectionModel;
  /** Undefined until it is known. */
  readonly unread?: UnreadModel;
}

/** Turns chats into rows, the latest first. A row whose chat has not changed stays the same object, so that it is not drawn anew. */
export class InboxRows {
  private known: ReadonlyMap<ChatId, InboxRow> = new Map();

  /** The open chat is shown even if it does not belong into the list, as a new one without messages. */
  make(chats: readonly ChatProjectionModel[], unreads: ReadonlyMap<ChatId, UnreadModel>, open?: ChatId): readonly InboxRow[] {
    const sortable = chats.flatMap((chat) => {
      const unread = unreads.get(chat.chatId);
      const belongs = chat.chatId === open || (!chat.isEmpty && (unread?.overrideIsVisible(chat) ?? chat.isVisible));
      const isShown = belongs && !isClosed(chat);
      return isShown ? [{ row: this.row(chat, unread), time: (unread?.overrideSortTime(chat) ?? chat.sortTime).getTime() }] : [];
    });
    const rows = sortable.sort((a, b) => b.time - a.time).map(({ row }) => row);
    this.known = new Map(rows.map((row) => [row.chat.chatId, row]));
    return rows;
  }

  private row(chat: ChatProjectionModel, unread?: UnreadModel): InboxRow {
    const known = this.known.get(chat.chatId);
    return known?.chat === chat && known.unread === unread ? known : { chat, unread };
  }
}

export function isWrittenBy({ accountId, blurbType }: BlurbPreviewModel, writer?: string): boolean {
  return accountId === writer && written.includes(blurbType);
}
