/*
 * Checks for which calls the button is rendered. The services give fixed answers, the chat running
 * phone 'a' and meetings open to all, so that only the call shown and the call entered make the
 * difference.
 */
import { TestBed } from '@angular/core/testing';
import { ChatId } from '@core/ids/chat-id';
import { VideoCallAccess } from '@features/agenda/shared/video-call-access';
import { ChatService } from '@repositories/chat/chat.service';
import { PhoneService } from '@repositories/phone/phone.service';
import { of } from 'rxjs';
import type { ChatCall } from '../chat-view';
import { EnterCallButtonComponent } from './enter-call-button.component';

const chatId = ChatId.fromGroupId('crew');
const call: ChatCall = { chatId, phoneId: 'a' };
/**
 * Has no phoneId, so only the eventId can tell that the user is in it.
 */
const meeting: ChatCall = { chatId, eventId: 'lunch' };

// Each row holds the end of the title, the call shown, the call the user is in, and whether a
// button is expected.
it.each<[string, ChatCall, { readonly phoneId: string; readonly eventId?: string } | undefined, boolean]>([
  ['is there for a call that runs', call, undefined, true],
  ['is gone when the call has ended', { chatId, phoneId: 'old' }, undefined, false],
  ['is gone while the user is in the call', call, { phoneId: 'a' }, false],
  ['is gone while the user is in the call of the meeting', meeting, { phoneId: 'b', eventId: 'lunch' }, false],
  ['is there while the user is in another call', meeting, { phoneId: 'a' }, true],
])('The way into a call %s', async (_, shown, entered, isOffered) => {
  TestBed.configureTestingModule({
    providers: [
      { provide: ChatService, useValue: { chatModel: () => of({ phoneId: 'a' }) } },
      { provide: PhoneService, useValue: { entered: of(entered) } },
      { provide: VideoCallAccess, useValue: { canEnter: () => of(true), isStarting: of(false) } },
    ],
  });
  const fixture = TestBed.createComponent(EnterCallButtonComponent);
  fixture.componentRef.setInput('call', shown);
  // toObservable emits from an effect, so canEnter is still undefined before this and no button
  // would be found.
  await fixture.whenStable();
  expect(!!(fixture.nativeElement as HTMLElement).querySelector('button')).toBe(isOffered);
});
