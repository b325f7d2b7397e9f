import { TestBed } from '@angular/core/testing';
import { ChatId } from '@core/ids/chat-id';
import { OrgProfileId } from '@core/ids/org-ids';
import { type ListStatus, StatusArray } from '@core/store/status-array';
import { ChatService } from '@repositories/chat/chat.service';
import { LecturePhone } from '@repositories/lecture/read-lecture';
import { EventLectureService } from '@repositories/lecture/lecture.service';
import { OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { PhoneTrackService } from '@repositories/phone/phone-track.service';
import { PhoneType } from '@repositories/phone/phone-type';
import { BehaviorSubject, of } from 'rxjs';
import { type Discussion, DiscussionsService } from './discussions.service';

const chatIdOf = (name: string) => ChatId.parse(`LECTURE-expo-${name}`);
const lecture = (name: string, fields: object = {}) => ({
  ...{ name, chatId: chatIdOf(name), speakers: ['host'], phone: LecturePhone.EVERYONE, phoneType: PhoneType.JITSI, isNormal: () => true },
  ...{ ctime: new Date(0), period: { start: new Date(0) } },
  ...fields,
});

it('shows the discussions whose chats are known, each with those who are in its call', () => {
  const lectures = [
    lecture('busy'),
    lecture('quiet'),
    lecture('closed'),
    lecture('left', { speakers: ['hidden'] }),
    lecture('planned', { speakers: [] }),
    lecture('talk', { phone: LecturePhone.ENROLLED }),
    lecture('elsewhere', { phoneType: PhoneType.URL }),
    lecture('unreadable', { isNormal: () => false }),
  ];
  const chats = new BehaviorSubject(new Map<ChatId, object>([[chatIdOf('busy'), { phoneId: 'call' }]]));
  const chat = (isNormal: boolean) => ({ isNormal: () => isNormal });
  const tracks = new BehaviorSubject(new Map<string, object>());
  const person = (id: string, isNormal = true) =>
    [OrgProfileId.make('expo', id), { fullName: id, isNormal: () => isNormal, isSpecialExists: () => !isNormal }] as const;
  const profiles = new Map([person('host'), person('guest'), person('hidden', false)]);
  TestBed.configureTestingModule({
    providers: [
      { provide: EventLectureService, useValue: { list: () => of(new StatusArray(lectures, 'COMPLETE')) } },
      { provide: ChatService, useValue: { chatModelMap: () => chats } },
      { provide: PhoneTrackService, useValue: { all: tracks, loadMembers: vi.fn() } },
      { provide: OrgProfileService, useValue: { orgProfileProjectionMap: () => of(profiles) } },
    ],
  });
  let shown: readonly string[] = [];
  let status: ListStatus = 'INITIAL';
  const show = ({ lecture, creator, isAbandoned, count, members }: Discussion) =>
    `${lecture.name} by ${isAbandoned ? 'nobody' : creator?.fullName}, ${count}: ${members.map(({ fullName }) => fullName).join()}`;
  const watching = TestBed.inject(DiscussionsService)
    .list('expo')
    .subscribe((list) => ([shown, status] = [list.array.map(show), list.status]));

  expect([shown, status]).toEqual([['busy by host, undefined: '], 'PARTIAL']);
  chats.next(
    new Map([
      ...chats.value,
      [chatIdOf('quiet'), chat(true)],
      [chatIdOf('closed'), chat(false)],
      [chatIdOf('left'), chat(true)],
      [chatIdOf('planned'), chat(true)],
    ]),
  );
  tracks.next(
    new Map([
      ['call', { members: ['guest', 'hidden', 'unknown'].map((profileId) => ({ profileId })) }],
      ['other', { members: [] }],
    ]),
  );
  const open = ['busy by host, 3: guest', 'quiet by host, 0: ', 'closed by host, undefined: '];
  expect([shown, status]).toEqual([[...open, 'left by nobody, 0: ', 'planned by undefined, 0: '], 'COMPLETE']);
  watching.unsubscribe();
});
