import { inject, Injectable } from '@angular/core';
import type { ChatId } from '@core/ids/chat-id';
import { OrgProfileId } from '@core/ids/org-ids';
import { LoginService } from '@core/session/login.service';
import { StatusArray } from '@core/store/status-array';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { CallMembersService, type RunningCall } from '@features/calls/shared/call-members.service';
import type { ChatModel } from '@repositories/chat/chat-model';
import { ChatService } from '@repositories/chat/chat.service';
import { hasOpenCall, isDiscussion } from '@repositories/lecture/read-lecture';
import { EventLectureService, type LectureModel } from '@repositories/lecture/lecture.service';
import { type OrgProfileProjection, OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { PhoneTrackService } from '@repositories/phone/phone-track.service';
import { combineLatest, distinctUntilChanged, map, merge, type Observable, of, shareReplay, startWith, switchMap } from 'rxjs';
import { type JoinButton, joinButton } from './join-button';

interface Room {
  readonly lecture: LectureModel;
  readonly chat: Pick<ChatModel, 'phoneId' | 'iAmMember' | 'isNormal'>;
}

/** A video call that a participant has opened for everybody. */
export interface Discussion extends Room {
  readonly creator?: OrgProfileProjection;
  /** Whoever has started it is no longer in the event, and is not called when others come. */
  readonly isAbandoned: boolean;
  /** How many people are in the call; undefined until it is known, and if the chat is closed to the user, which would tell it. */
  readonly count?: number;
  /** Those of them whose profiles are known. */
  readonly members: readonly OrgProfileProjection[];
}

/** The discussions of an event, with the people who are in their calls. */
@Injectable({ providedIn: 'root' })
export class DiscussionsService {
  private readonly lectures = inject(EventLectureService);
  private readonly chats = inject(ChatService);
  private readonly profiles = inject(OrgProfileService);
  private readonly tracks = inject(PhoneTrackService);
  private readonly callMembers = inject(CallMembersService);
  private readonly login = inject(LoginService);
  private readonly time = inject(CurrentTimeFacade);

  list(orgId: string): Observable<StatusArray<Discussion>> {
    return this.withPeople(
      orgId,
      this.lectures.list(orgId, true).pipe(map((lectures) => lectures.filter((lecture) => lecture.isNormal() && hasOpenCall(lecture)))),
    );
  }

  /** The way into one of them. Undefined until it is known. */
  joinButton(lecture: LectureModel): Observable<JoinButton | undefined> {
    const discussion = this.withPeople(lecture.orgEventId.orgId, of(new StatusArray([lecture], 'COMPLETE')));
    return combineLatest([discussion, this.time.referenceDate]).pipe(
      map(([{ array }, now]) => array[0] && joinButton(array[0], now)),
      startWith<JoinButton | undefined>(undefined),
    );
  }

  /** A discussion is added when its chat was read. */
  private withPeople(orgId: string, lectures: Observable<StatusArray<LectureModel>>): Observable<StatusArray<Discussion>> {
    const rooms = lectures.pipe(
      switchMap(({ array, status }) =>
        this.chats
          .chatModelMap(
            array.map(({ chatId }) => chatId),
            true,
          )
          .pipe(
            map((chats) => {
              const found = withChats(array, chats);
              return new StatusArray(found, status === 'COMPLETE' && found.length < array.length ? 'PARTIAL' : status);
            }),
          ),
      ),
      shareReplay({ bufferSize: 1, refCount: true }),
    );
    const calls = rooms.pipe(
      map(({ array }) =>
        array.flatMap(({ lecture: { chatId }, chat: { phoneId } }): RunningCall[] => (phoneId ? [{ phoneId, chatId }] : [])),
      ),
      distinctUntilChanged((before, now) => `${before.map(({ phoneId }) => phoneId)}` === `${now.map(({ phoneId }) => phoneId)}`),
    );
    const discussions = combineLatest([rooms, this.tracks.all]).pipe(
      switchMap(([{ array, status }, tracks]) => {
        const inCall = ({ chat }: Room) => {
          if (chat.phoneId) return tracks.get(chat.phoneId)?.members?.map(({ profileId }) => profileId);
          return chat.isNormal() ? [] : undefined;
        };
        const profileIds = new Set(array.flatMap((room) => [...room.lecture.speakers, ...(inCall(room) ?? [])]));
        return this.profiles.orgProfileProjectionMap(OrgProfileId.addCommonOrgId(orgId, [...profileIds]), true).pipe(
          map((profiles) => {
            const known = (ids: readonly string[]) =>
              ids.flatMap((id) => profiles.get(OrgProfileId.make(orgId, id)) ?? []).filter((profile) => profile.isNormal());
            return new StatusArray(
              array.map((room): Discussion => {
                const [creator] = known(room.lecture.speakers);
                const ids = inCall(room);
                const isGone = (id: string) => !!profiles.get(OrgProfileId.make(orgId, id))?.isSpecialExists();
                const isAbandoned = isDiscussion(room.lecture) && room.lecture.speakers.length > 0 && room.lecture.speakers.every(isGone);
                return { ...room, creator, isAbandoned, count: ids?.length, members: known(ids ?? []) };
              }),
              status,
            );
          }),
        );
      }),
    );
    // Visitors without an account do not see who is in a call.
    return this.login.isLoggedIn() ? merge(discussions, this.callMembers.keepUpToDate(calls)) : discussions;
  }

  /** For a retry by the user. */
  retry(orgId: string): void {
    this.lectures.retryList(orgId);
  }
}

function withChats(lectures: readonly LectureModel[], chats: ReadonlyMap<ChatId, ChatModel>): readonly Room[] {
  return lectures.flatMap((lecture) => {
    const chat = chats.get(lecture.chatId);
    return chat ? [{ lecture, chat }] : [];
  });
}
