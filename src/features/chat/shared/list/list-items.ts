import type { Clock } from '@core/time/clock';
import { Day } from '@core/time/day.api';
import { MINUTE } from '@core/time/time-units';
import type { BlurbModel, EmailBlurb, MeetingBlurb, UploadBlurb } from '@repositories/chat/blurb-model';
import { answeredCalls, BlurbType } from '@repositories/chat/blurb-type';
import { NO_ACCOUNT_ID } from '@repositories/chat/chat.api';
import type { ContactModel } from '@repositories/contact/contact.service';
import type {
  BlurbCollectionOptions,
  DeliveryStatus,
  EmailItem,
  FutureItem,
  InvitationItem,
  SenderView,
  StreakBlurb,
  StreakItem,
  SystemItem,
  UploadItem,
} from '../chat-view';
import { accountsOf, type MeetingAnswer, systemText } from '../messages/system-text';

/** Stands above the messages of a day. */
export interface TimeHeaderItem {
  readonly modelType: 'TIME_HEADER';
  readonly trackBy: string;
  readonly day: Day;
}

/** Stands between what was read and what was unread when the chat was opened. */
export interface UnreadMarkerItem {
  readonly modelType: 'UNREAD_MARKER';
  readonly trackBy: string;
  readonly count: number;
}

export type ListItem = StreakItem | EmailItem | InvitationItem | UploadItem | SystemItem | FutureItem | TimeHeaderItem | UnreadMarkerItem;

/** What was unread when the chat was opened. */
export interface Unread {
  /** The time of the oldest of these messages. */
  readonly since: Date;
  readonly count: number;
}

/** Who has written the messages, by account id. */
export type Authors = ReadonlyMap<string, Pick<ContactModel, 'nameOrEmail' | 'isMyself' | 'photo'>>;

export interface ListData {
  /** The newest first. */
  readonly blurbs: readonly BlurbModel[];
  /** There are no older messages. */
  readonly isComplete: boolean;
  readonly unread?: Unread;
  /** Until when the other members have read. */
  readonly readUntil?: Date;
  readonly contacts: Authors;
  /** What those of `latestAnswers` say, by message id. */
  readonly replies?: ReadonlyMap<string, MeetingAnswer>;
  readonly options: BlurbCollectionOptions;
  /** A message that stands by itself, so that the list can mark it. */
  readonly found?: string;
}

/** A longer pause between two messages starts a new streak, because a streak shows only one time. */
const LONG_PAUSE = 10 * MINUTE;
/** Each new message makes the browser lay out its whole streak again. */
const MOST_IN_STREAK = 20;

/**
 * Finds the `count` newest messages of others, which were unread when the chat was opened. `isKnown` is false as long as older ones are
 * needed for it: the marker stands below the last message that was read.
 */
export function findUnread(
  blurbs: readonly BlurbModel[],
  count: number,
  isComplete: boolean,
): { readonly unread?: Unread; readonly isKnown: boolean } {
  let unread: Unread | undefined;
  for (const { blurbType, isMyself, progress, time } of blurbs) {
    if (progress) continue;
    if (unread?.count === count) return { isKnown: true, unread };
    if (!isMyself && !answeredCalls.includes(blurbType)) unread = { since: time, count: (unread?.count ?? 0) + 1 };
  }
  return { isKnown: isComplete, unread: isComplete ? unread : undefined };
}

const newTimes: readonly BlurbType[] = [BlurbType.PAIR_EVENT_COUNTER_PROPOSAL, BlurbType.PAIR_EVENT_AUTO_BALLOT_CHANGE];

/** The answers to invitations that nothing newer has replaced. The messages do not say what somebody has answered, but the meetings do. */
export function latestAnswers(blurbs: readonly BlurbModel[]): readonly MeetingBlurb[] {
  const replaced = new Set<string>();
  const answers: MeetingBlurb[] = [];
  for (const blurb of blurbs) {
    if (!('eventId' in blurb)) continue;
    const { accountId, blurbType, eventId } = blurb;
    if (newTimes.includes(blurbType)) replaced.add(eventId);
    if (blurbType !== BlurbType.PAIR_EVENT_RSVP) continue;
    const answer = `${eventId} ${accountId}`;
    if (!replaced.has(eventId) && !replaced.has(answer)) answers.push(blurb);
    replaced.add(answer);
  }
  return answers;
}

/** Turns the messages of a chat into the items of its list. Items whose data have not changed stay the same objects. */
export class ListItems {
  private items: readonly ListItem[] = [];
  /** The first messages of full parts of a streak, by `trackBy`. */
  private readonly fullParts = new Set<string>();
  private readonly senders = new Map<string, SenderView>();
  private readonly sentences = new WeakMap<BlurbModel, { readonly known: readonly unknown[]; readonly item: SystemItem | undefined }>();

  constructor(private readonly clock: Clock) {}

  /** The newest first. */
  of(data: ListData): readonly ListItem[] {
    const made = this.make(data);
    // Items come and go at the ends of the list: an unchanged one has kept its distance from one of them.
    const shift = this.items.length - made.length;
    const items = made.map((item, index) => sameAs(item, this.items[index + shift]) ?? sameAs(item, this.items[index]) ?? item);
    if (shift || items.some((item, index) => item !== this.items[index])) this.items = items;
    return this.items;
  }

  private make({ blurbs, isComplete, unread, readUntil, contacts, replies, options, found }: ListData): readonly ListItem[] {
    const isTopDown = options.direction === 'TOP_DOWN';
    const items: ListItem[] = [];
    let streak: StreakBlurb[] = [];
    let newer: BlurbModel | undefined;
    let day: Day | undefined;
    let toMark = unread;

    const common = (blurb: BlurbModel) => ({
      trackBy: blurb.trackBy,
      displayStyle: options.displayStyle,
      menuStyle: options.menuStyle,
      sender: this.sender(blurb, contacts),
      date: blurb.time,
      delivery: deliveryOf(blurb, readUntil),
    });
    const closeStreak = () => {
      const fromOldest = streak.reverse();
      // A full part stays as it is, whatever comes before or after it.
      const full = fromOldest.findIndex(({ trackBy }) => this.fullParts.has(trackBy));
      const missing = MOST_IN_STREAK - (Math.max(0, full) % MOST_IN_STREAK); // in the part before it
      while (fromOldest.length) {
        const last = fromOldest.length - 1;
        const blurbs = fromOldest.splice(Math.max(0, last - ((last + missing) % MOST_IN_STREAK)));
        if (blurbs.length === MOST_IN_STREAK) this.fullParts.add(blurbs[0]!.trackBy);
        const newest = blurbs.at(-1)!;
        // Most items are streaks, and spreading an object would take more time than everything else here.
        items.push({
          modelType: 'STREAK',
          trackBy: blurbs[0]!.trackBy,
          displayStyle: options.displayStyle,
          menuStyle: options.menuStyle,
          sender: this.sender(newest, contacts),
          date: newest.time,
          delivery: deliveryOf(newest, readUntil),
          direction: options.direction,
          blurbs,
        });
      }
      streak = [];
    };

    for (const blurb of blurbs) {
      if (toMark && blurb.time < toMark.since) {
        closeStreak();
        if (newer) items.push(unreadMarker(toMark));
        toMark = undefined;
      }
      const kind = kindOf(blurb);
      const sentence = kind === 'SIMPLE_SYS' ? this.sentence(blurb, contacts, replies?.get(blurb.blurbId)) : undefined;
      if (!kind || (kind === 'SIMPLE_SYS' && !sentence)) continue;

      const isNewDay = !day?.contains(blurb.time);
      const isAtFound = !!found && (blurb.blurbId === found || newer?.blurbId === found);
      if (isNewDay || isAtFound || kind !== 'STREAK' || !isOneStreak(newer, blurb, isTopDown)) closeStreak();
      if (isNewDay) {
        if (day && !isTopDown) items.push(timeHeader(day));
        day = Day.fromDate(blurb.time);
        if (isTopDown) items.push(timeHeader(day));
      }
      newer = blurb;

      switch (kind) {
        case 'STREAK':
          streak.push(blurb as StreakBlurb);
          break;
        case 'EMAIL':
          items.push({ modelType: kind, ...common(blurb), blurb: blurb as EmailBlurb });
          break;
        case 'EVENT_INVITATION':
          items.push({ modelType: kind, ...common(blurb), blurb: blurb as MeetingBlurb });
          break;
        case 'UPLOAD_PROGRESS':
          items.push({ modelType: kind, ...common(blurb), blurb: blurb as UploadBlurb });
          break;
        case 'FUTURE':
          items.push({ modelType: kind, trackBy: blurb.trackBy, blurb });
          break;
        case 'SIMPLE_SYS':
          items.push(sentence!);
      }
    }
    closeStreak();
    if (toMark && isComplete && newer) items.push(unreadMarker(toMark));
    if (day && !isTopDown) items.push(timeHeader(day));
    return items;
  }

  private sender({ accountId, isMyself }: BlurbModel, contacts: ListData['contacts']): SenderView {
    const known = this.senders.get(accountId);
    const { nameOrEmail: name = '', photo = '' } = contacts.get(accountId) ?? {};
    if (known?.name === name && known.photo === photo) return known;
    const sender: SenderView = { display: isMyself ? 'MYSELF' : accountId === NO_ACCOUNT_ID ? 'HIDDEN' : 'REMOTE', accountId, name, photo };
    this.senders.set(accountId, sender);
    return sender;
  }

  /** Undefined if there is nothing to say. */
  private sentence(blurb: BlurbModel, contacts: ListData['contacts'], answer?: MeetingAnswer): SystemItem | undefined {
    const known = [answer?.reply, answer?.meeting, ...accountsOf(blurb).map((accountId) => contacts.get(accountId))];
    const made = this.sentences.get(blurb);
    if (made && isSameValue(made.known, known)) return made.item;
    const { html, isComplete, action, call } = systemText(blurb, contacts, this.clock, answer);
    const item: SystemItem = { modelType: 'SIMPLE_SYS', trackBy: blurb.trackBy, date: blurb.time, html, action, call };
    const shown = html || !isComplete ? item : undefined;
    this.sentences.set(blurb, { known, item: shown });
    return shown;
  }
}

/** The newest message that can have a menu. The newest items come first. */
export function newestWithMenu(items: readonly ListItem[]): BlurbModel | undefined {
  for (const item of items) {
    const blurbs = item.modelType === 'STREAK' ? item.blurbs : item.modelType === 'EMAIL' ? [item.blurb] : [];
    const arrived = blurbs.filter(({ progress }) => !progress);
    if (arrived.length) return arrived.at(-1);
  }
  return undefined;
}

/** When the latest message of the items was written. The newest come first. */
export function latestDate(items: readonly ListItem[]): Date | undefined {
  return items.find((item) => 'date' in item)?.date;
}

/** The messages of others that came after a moment; the newest first. */
export function incomingSince(
  items: readonly ListItem[],
  time: Date,
): readonly { readonly sender: SenderView; readonly blurb: BlurbModel }[] {
  const incoming = [];
  for (const item of items) {
    if (!('date' in item)) continue;
    if (item.date <= time) break;
    if (!('sender' in item) || item.sender.display === 'MYSELF') continue;
    const blurbs = item.modelType === 'STREAK' ? item.blurbs.filter((it) => it.time > time).reverse() : [item.blurb];
    incoming.push(...blurbs.map((blurb) => ({ sender: item.sender, blurb })));
  }
  return incoming;
}

/** Which item shows a message; undefined for one that is not shown. */
function kindOf(blurb: BlurbModel): Exclude<ListItem['modelType'], 'TIME_HEADER' | 'UNREAD_MARKER'> | undefined {
  switch (blurb.blurbType) {
    case BlurbType.NONE:
      return undefined;
    case BlurbType.UNKNOWN:
      return 'FUTURE';
    case BlurbType.TEXT:
    case BlurbType.LINK:
    case BlurbType.IMAGE:
    case BlurbType.VIDEO:
      return 'STREAK';
    case BlurbType.FILE:
      return 'files' in blurb ? 'UPLOAD_PROGRESS' : 'STREAK';
    case BlurbType.EMAIL:
      return 'EMAIL';
    case BlurbType.EVENT_INVITATION:
    case BlurbType.PAIR_EVENT_INVITATION:
      return 'EVENT_INVITATION';
    case BlurbType.PAIR_EVENT_REMINDER:
    case BlurbType.PAIR_EVENT_SCHEDULED:
    case BlurbType.PAIR_EVENT_COUNTER_PROPOSAL:
    case BlurbType.PAIR_EVENT_AUTO_BALLOT_CHANGE:
    case BlurbType.PAIR_EVENT_RSVP:
    case BlurbType.PAIR_EVENT_LOCATION:
    case BlurbType.PAIR_EVENT_AUTO_LOCATION:
    case BlurbType.PAIR_EVENT_LOCATION_UNAVAIL:
    case BlurbType.PAIR_EVENT_CANCEL:
    case BlurbType.PAIR_EVENT_AUTO_CANCEL:
    case BlurbType.PAIR_EVENT_EXPIRED:
    case BlurbType.SYS_BALLOT_VOTE:
    case BlurbType.SYS_DUE_DATE:
    case BlurbType.SYS_LOCATION:
    case BlurbType.SYS_PERIOD_MOVE:
    case BlurbType.SYS_CANCEL_EVENT:
    case BlurbType.SYS_EVENT_STARTED:
    case BlurbType.SYS_LECTURE_RATE_SPEAKER:
    case BlurbType.SYS_CHANGE_MEMBERS:
    case BlurbType.SYS_CREATE_EVENT:
    case BlurbType.SYS_CREATE_FIX_EVENT:
    case BlurbType.SYS_CREATE_VIDEO:
    case BlurbType.SYS_CREATE_FIX_VIDEO:
    case BlurbType.SYS_PHONE_ACCEPTED:
    case BlurbType.SYS_PHONE_DECLINED:
    case BlurbType.SYS_PHONE_MISSED:
    case BlurbType.SYS_EVENT_RSVP:
    case BlurbType.SYS_KICK_EVENT:
    case BlurbType.SYS_KICK_GROUP:
    case BlurbType.PHONE_ANON:
    case BlurbType.PHONE_USER:
      return 'SIMPLE_SYS';
  }
}

function isOneStreak(newer: BlurbModel | undefined, blurb: BlurbModel, isTopDown: boolean): boolean {
  if (newer?.accountId !== blurb.accountId) return false;
  const [from, to] = [blurb.time.getTime(), newer.time.getTime()];
  // With the newest at the top, the time stands above all of them, and has to be that of each.
  return isTopDown ? Math.floor(from / MINUTE) === Math.floor(to / MINUTE) : Math.abs(to - from) < LONG_PAUSE;
}

function deliveryOf({ isMyself, progress, time }: BlurbModel, readUntil?: Date): DeliveryStatus {
  if (!isMyself) return 'NONE';
  return progress?.status ?? (readUntil && time <= readUntil ? 'READ' : 'SENT');
}

function timeHeader(day: Day): TimeHeaderItem {
  return { modelType: 'TIME_HEADER', trackBy: `day ${day.key}`, day };
}

function unreadMarker({ count }: Unread): UnreadMarkerItem {
  return { modelType: 'UNREAD_MARKER', trackBy: 'unread', count };
}

/** The known item, if the new one says the same. */
function sameAs(item: ListItem, known: ListItem | undefined): ListItem | undefined {
  if (known?.trackBy !== item.trackBy) return undefined;
  for (const key in item) if (!isSameValue(known[key as keyof ListItem], item[key as keyof ListItem])) return undefined;
  return known;
}

function isSameValue(a: unknown, b: unknown): boolean {
  if (a === b) return true;
  if (a instanceof Day && b instanceof Day) return a.equals(b);
  return Array.isArray(a) && Array.isArray(b) && a.length === b.length && a.every((it, index) => it === b[index]);
}
