import { TestBed } from '@angular/core/testing';
import { ChatId } from '@core/ids/chat-id';
import { ChatNameService } from '@features/chat/shared/names/chat-name.service';
import { ContactService } from '@repositories/contact/contact.service';
import type { PhoneModel } from '@repositories/phone/phone.service';
import { lastValueFrom, of } from 'rxjs';
import { CallerService } from './caller.service';

it.each([
  ['a contact', 'PAIR-anna-vera', 'anna', { title: 'Anna' }, { name: 'Anna', place: '' }],
  ['a group', 'GROUP-team', 'anna', { title: 'Team' }, { name: 'Anna W.', place: 'Team' }],
  ['a visitor of the own stand', 'VENDOR_USER-expo-quay-anna', 'anna', { title: 'Anna W.' }, { name: 'Anna W.', place: 'Quayline' }],
  ['somebody unknown', 'VENDOR_USER-expo-quay-anna', 'gone', { title: 'A visitor' }, { name: 'A visitor', place: '' }],
])('says who calls, and where: %s', async (_, chat, creatorId, identity, caller) => {
  const [chatId, exhibitor] = [ChatId.parse(chat), { title: 'Quayline' }];
  const names = { identity: () => of(identity), exhibitor: () => of(exhibitor), isExhibitorsView: () => chat.startsWith('VENDOR') };
  const contact = { isNormal: () => creatorId === 'anna', nameOrEmail: 'Anna W.' };
  TestBed.configureTestingModule({
    providers: [
      { provide: ChatNameService, useValue: names },
      { provide: ContactService, useValue: { contactModel: () => of(contact) } },
    ],
  });
  expect(await lastValueFrom(TestBed.inject(CallerService).caller({ chatId, creatorId } as PhoneModel))).toEqual(caller);
});
