/*
 * Builds what the email dialog shows from two independent sources: the names of sender and
 * recipients, and the email itself with its page and attachments. Both start from the `SentEmail`
 * in `params` and are merged into one view, which follows later changes of either. A retry loads
 * only the content again and leaves the names alone.
 */
import { inject, Injectable } from '@angular/core';
import type { SafeResourceUrl } from '@angular/platform-browser';
import type { ChatBlurbId } from '@core/ids/chat-id';
import { IframeSanitizerService } from '@core/links/iframe-sanitizer.service';
import { WidgetParams } from '@core/view-model/widget-params';
import { ChatEmailService } from '@repositories/chat/chat-email.service';
import type { EmailAttachmentJson } from '@repositories/chat/chat.api';
import { ChatService } from '@repositories/chat/chat.service';
import { ContactService } from '@repositories/contact/contact.service';
import { FileDownloadService } from '@ui-kit/file-transfer/file-download.service';
import { combineLatest, map, type Observable, startWith, Subject, switchMap } from 'rxjs';

export interface SentEmail {
  readonly chatBlurbId: ChatBlurbId;
  /** The sender. */
  readonly accountId: string;
}

export interface EmailView {
  readonly status: 'LOADING' | 'FAILED' | 'READY';
  /** Names, or email addresses. Empty until they are known. */
  readonly from: string;
  readonly to: string;
  readonly subject: string;
  readonly attachments: readonly EmailAttachmentJson[];
  /** Undefined if it cannot be shown. */
  readonly page?: SafeResourceUrl;
}

export type EmailEvent = { readonly type: 'DOWNLOAD'; readonly attachment: EmailAttachmentJson } | { readonly type: 'RETRY' };

/**
 * The part of the view that loading decides. It shares no key with what `people` returns, so
 * neither overwrites the other when they are merged.
 */
type Content = Pick<EmailView, 'status' | 'subject' | 'attachments' | 'page'>;
const nothing = { subject: '', attachments: [] };

@Injectable()
export class EmailDialogViewModel {
  private readonly emails = inject(ChatEmailService);
  private readonly chats = inject(ChatService);
  private readonly contacts = inject(ContactService);
  private readonly frames = inject(IframeSanitizerService);
  private readonly downloads = inject(FileDownloadService);
  private readonly retries = new Subject<void>();

  readonly params = new WidgetParams<SentEmail>();
  /**
   * The first view has to wait for the names to emit, even if only with empty ones; the content
   * emits LOADING at once.
   */
  readonly view: Observable<EmailView> = this.params.changes.pipe(
    switchMap((email) => combineLatest([this.people(email), this.content(email)])),
    map(([people, content]) => ({ ...people, ...content })),
  );

  handle(event: EmailEvent): void {
    switch (event.type) {
      case 'DOWNLOAD':
        // Reads the params at the time of the click, so they must have been set before.
        return void this.downloads.downloadEmailAttachment(this.params.value.chatBlurbId, event.attachment);
      case 'RETRY':
        return this.retries.next();
    }
  }

  /**
   * The recipients are the members of the chat without the sender. As long as the chat is not
   * known or not normal there are none, and `to` is empty. Members without a known name are left
   * out: with Ben known and a third member unknown, `to` is "Ben", with no trailing comma.
   */
  private people({ accountId, chatBlurbId }: SentEmail): Observable<Pick<EmailView, 'from' | 'to'>> {
    return this.chats.chatModel(chatBlurbId.chatId, true).pipe(
      map((chat) => (chat?.isNormal() ? chat.members.filter((it) => it !== accountId) : [])),
      switchMap((others) =>
        this.contacts.contactMap([accountId, ...others], true).pipe(
          map((contacts) => ({
            from: contacts.get(accountId)?.nameOrEmail ?? '',
            to: others.flatMap((it) => contacts.get(it)?.nameOrEmail || []).join(', '),
          })),
        ),
      ),
    );
  }

  /**
   * The outer `startWith` triggers the first load, and each retry another one, dropping a load
   * that still runs. The inner one puts LOADING and empty fields in place of the earlier result,
   * so an old error does not stay during a retry.
   */
  private content({ chatBlurbId }: SentEmail): Observable<Content> {
    return this.retries.pipe(
      startWith(undefined),
      switchMap(() =>
        this.emails.read(chatBlurbId).pipe(
          map((reply): Content => {
            // A reply that succeeds but brings no email counts as failed too.
            if (!reply.success || !reply.email) return { status: 'FAILED', ...nothing };
            const { subject, attachments } = reply.email;
            // Without a signed address the email is still READY: subject and attachments appear,
            // only the page is undefined.
            const page = reply.signedUrl ? this.frames.sanitize(reply.signedUrl) : undefined;
            return { status: 'READY', subject, attachments: attachments.filter((it) => it.isVisible), page };
          }),
          startWith({ status: 'LOADING', ...nothing } as const),
        ),
      ),
    );
  }
}
