import { Injectable } from '@angular/core';
import type { ChatId } from '@core/ids/chat-id';
import type { ChatFilePick, ChatUploadFile } from './chat-upload-files';

/** Sends messages. Each stands in its chat at once, with its `progress`, until it has arrived. */
@Injectable({ providedIn: 'root' })
export class ChatSendService {
  sendText(_chatId: ChatId, _text: string): void {}

  /** Sends a failed message again. */
  retry(_chatId: ChatId, _progressId: string): void {}

  /** Takes a failed message away. */
  remove(_chatId: ChatId, _progressId: string): void {}

  /** Shows an upload in the chat, and returns its progress id. */
  prepareUpload(_chatId: ChatId, _message: string, _picks: readonly ChatFilePick[]): string {
    return '';
  }

  setUploadPercent(_chatId: ChatId, _progressId: string, _pick: ChatFilePick, _percent: number): void {}

  completeUploadFile(_chatId: ChatId, _progressId: string, _pick: ChatFilePick, _file: NonNullable<ChatUploadFile['file']>): void {}

  /** Sends the messages with the files, all of which have been stored. */
  finalizeUpload(_chatId: ChatId, _progressId: string): void {}

  /** Shows that a file could not be stored. */
  failUpload(_chatId: ChatId, _progressId: string, _error: string): void {}
}
