import { inject, Injectable } from '@angular/core';
import { plainFileName } from '@core/files/file-name';
import type { ChatBlurbId } from '@core/ids/chat-id';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { map } from 'rxjs';
import { fileAddress } from '../json-fields';
import { chatApi, type EmailJson } from './chat.api';

/** The emails that have arrived in chats. Asks anew each time, as the addresses in the answers expire. */
@Injectable({ providedIn: 'root' })
export class ChatEmailService {
  private readonly http = inject(HttpApiCallService);

  /** With `contentRef`, the `signedUrl` is that of an attachment. */
  read({ chatId, blurbId }: ChatBlurbId, contentRef?: string) {
    return this.http
      .post(chatApi.readEmail, { chatId: `${chatId}`, blurbId, ...(contentRef && { contentRef }) })
      .pipe(map((reply) => (reply.success ? { ...reply, signedUrl: fileAddress(reply.signedUrl), email: emailFrom(reply.email) } : reply)));
  }
}

function emailFrom(email: EmailJson['email']): EmailJson['email'] {
  return email && { ...email, attachments: email.attachments.map((it) => ({ ...it, filename: plainFileName(it.filename) })) };
}
