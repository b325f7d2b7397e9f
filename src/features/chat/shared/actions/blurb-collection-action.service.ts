import { Injectable } from '@angular/core';
import type { BlurbAction } from '../chat-view';

/** Carries out what the messages of a chat ask for. */
@Injectable({ providedIn: 'root' })
export class BlurbCollectionActionService {
  handle(action: BlurbAction): void {
    void action;
  }
}
