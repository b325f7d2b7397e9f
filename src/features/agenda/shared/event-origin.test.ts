import { TestBed } from '@angular/core/testing';
import type { ChatId } from '@core/ids/chat-id';
import { ChatNameService } from '@features/chat/shared/names/chat-name.service';
import type { EventJson } from '@repositories/event/event.api';
import { lastValueFrom, of } from 'rxjs';
import { eventsOf } from './events.testing';
import { EventOriginService } from './event-origin.service';

it.each<[string, Partial<EventJson>, string | undefined]>([
  ['an event, also if two people have arranged it in their chat', { orgId: 'expo', origin: 'PAIR-anna-ben' }, 'ORGA-expo'],
  ['the chat of a session for meetings', { origin: 'MEET-expo-talk' }, 'ORGA-expo'],
  ['a group', { origin: 'GROUP-crew' }, 'GROUP-crew'],
  ['the chat of two people', { origin: 'PAIR-anna-ben' }, undefined],
  ['nowhere', {}, undefined],
])('A meeting from %s names its origin', async (_, json, origin) => {
  const names = { identity: (chatId: ChatId) => of({ title: `${chatId}` }) };
  TestBed.configureTestingModule({ providers: [{ provide: ChatNameService, useValue: names }] });
  const [event] = eventsOf({ meeting: json });
  expect((await lastValueFrom(TestBed.inject(EventOriginService).origin(event!)))?.name).toBe(origin);
});
