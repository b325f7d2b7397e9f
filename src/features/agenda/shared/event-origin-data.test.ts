import { TestBed } from '@angular/core/testing';
import { ChatId } from '@core/ids/chat-id';
import { ChatNameService } from '@features/chat/shared/names/chat-name.service';
import { ContactService } from '@repositories/contact/contact.service';
import { type EventModel, EventService } from '@repositories/event/event.service';
import { ProfileService } from '@repositories/org-profile/profile.service';
import { OrganizationService } from '@repositories/organization/organization.service';
import { firstValueFrom, of } from 'rxjs';
import { EventOriginDataService } from './event-origin-data.service';

const isNormal = () => true;
const profiles = [
  { profileId: 'sam', photo: 'anybody.svg', isDefaultPhoto: true, isNormal },
  { profileId: 'clara', photo: 'clara.jpg', isDefaultPhoto: false, isNormal },
];

it.each<[string, Partial<EventModel>, object | undefined]>([
  [
    'the event, with a speaker who has a photo',
    { originKind: 'ORG', orgId: 'expo', speakers: ['sam', 'clara'] },
    { name: 'Expo', photo: 'clara.jpg' },
  ],
  ['the event, if none has', { originKind: 'ORG', orgId: 'expo', speakers: ['sam'] }, { name: 'Expo', photo: 'expo.svg' }],
  ['the inviter', { originKind: 'STANDALONE', creator: 'ben' }, { name: '', photo: 'ben.jpg' }],
  ['the chat', { originKind: 'GROUP', origin: ChatId.parse('GROUP-night') }, { name: 'GROUP-night', photo: 'night.jpg' }],
  ['nothing that is known', { originKind: 'PAIR' }, undefined],
])('shows as the origin of a meeting %s', async (_, fields, expected) => {
  const fakes = [
    [OrganizationService, { organizationModel: () => of({ name: 'Expo', logo: 'expo.svg', isNormal }) }],
    [ProfileService, { profileModelArray: (ids: readonly string[]) => of(profiles.filter(({ profileId }) => ids.includes(profileId))) }],
    [ContactService, { contactModel: (id: string) => of({ photo: `${id}.jpg`, isNormal }) }],
    [ChatNameService, { identity: (id: ChatId) => of({ title: `${id}`, picture: { kind: 'PHOTO', url: 'night.jpg' } }) }],
    [EventService, {}],
  ] as const;
  TestBed.configureTestingModule({ providers: fakes.map(([provide, useValue]) => ({ provide, useValue })) });
  const event = { ...fields, isNormal } as EventModel;
  const origin = await firstValueFrom(TestBed.inject(EventOriginDataService).getOrigin(event));
  expect(origin).toEqual(expected && { event, ...expected });
});
