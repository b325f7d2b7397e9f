import { type EnumValue, stringEnum } from '../values/string-enum';
import { CompositeId } from './composite-id';
import { OrgEventId, OrgPostId, OrgVendorId } from './org-ids';

export const ChatType = stringEnum('ChatType', [
  'PAIR',
  'PROFILE',
  'GROUP',
  'VENDOR',
  'VENDOR_ANON',
  'VENDOR_USER',
  'EVENT',
  'LECTURE',
  'MEET',
  'COMMENT',
  'ORGA',
  'POST',
]);
export type ChatType = EnumValue<typeof ChatType>;

/** The identity of a chat: its kind and the ids it is built from. On the wire "<kind>-<id>-<id>…". */
export class ChatId extends CompositeId {
  private static readonly instances = new Map<string, ChatId>();
  readonly kind = 'ChatId';

  private constructor(
    unique: string,
    readonly chatType: ChatType,
    private readonly parts: readonly string[],
  ) {
    super(unique);
  }

  static parse(text: string): ChatId {
    const [name = '', ...parts] = text.split('-');
    const known = this.instances.get(text);
    if (known) return known;
    const chatType = ChatType.getValue(name);
    if (!parts.length || parts.includes('')) throw new Error(`not a chat id: ${text}`);
    const id = new ChatId(text, chatType, parts);
    this.instances.set(text, id);
    return id;
  }

  static fromPairId(accountId: string, otherAccountId: string): ChatId {
    return this.make(ChatType.PAIR, ...[accountId, otherAccountId].sort());
  }

  static fromProfileId(profileId: string, otherProfileId: string): ChatId {
    return this.make(ChatType.PROFILE, ...[profileId, otherProfileId].sort());
  }

  static fromGroupId(groupId: string): ChatId {
    return this.make(ChatType.GROUP, groupId);
  }

  static fromEventId(eventId: string): ChatId {
    return this.make(ChatType.EVENT, eventId);
  }

  static fromOrgEventId({ orgId, eventId }: OrgEventId): ChatId {
    return this.make(ChatType.LECTURE, orgId, eventId);
  }

  static fromOrgPostId({ orgId, postId }: OrgPostId): ChatId {
    return this.make(ChatType.POST, orgId, postId);
  }

  static fromOrgId(orgId: string): ChatId {
    return this.make(ChatType.ORGA, orgId);
  }

  static fromOrgVendorId({ orgId, vendorId }: OrgVendorId): ChatId {
    return this.make(ChatType.VENDOR, orgId, vendorId);
  }

  static fromOrgVendorAccountId({ orgId, vendorId }: OrgVendorId, accountId: string): ChatId {
    return this.make(ChatType.VENDOR_USER, orgId, vendorId, accountId);
  }

  static fromOrgVendorSessionId({ orgId, vendorId }: OrgVendorId, sessionId: string): ChatId {
    return this.make(ChatType.VENDOR_ANON, orgId, vendorId, sessionId);
  }

  groupId(): string {
    return this.onlyPart(ChatType.GROUP);
  }

  /** The meeting or session that the chat belongs to. */
  eventId(): string {
    return this.chatType === ChatType.EVENT ? this.onlyPart(ChatType.EVENT) : this.orgEventId().eventId;
  }

  /** The same, of chats that name its event as well. */
  orgEventId(): OrgEventId {
    const [orgId, eventId] = this.partsOf(ChatType.LECTURE, ChatType.MEET, ChatType.COMMENT) as [string, string];
    return OrgEventId.make(orgId, eventId);
  }

  orgVendorId(): OrgVendorId {
    const [orgId, vendorId] = this.partsOf(ChatType.VENDOR, ChatType.VENDOR_ANON, ChatType.VENDOR_USER) as [string, string];
    return OrgVendorId.make(orgId, vendorId);
  }

  /** Who writes to the exhibitor: an account, or the session of a visitor who has none. */
  visitorId(): string {
    return this.partsOf(ChatType.VENDOR_ANON, ChatType.VENDOR_USER)[2] as string;
  }

  orgPostId(): OrgPostId {
    const [orgId, postId] = this.partsOf(ChatType.POST) as [string, string];
    return OrgPostId.make(orgId, postId);
  }

  /** Of the chat of a whole event. */
  orgId(): string {
    return this.onlyPart(ChatType.ORGA);
  }

  /** The other account of a chat between two accounts. */
  remoteId(accountId: string): string {
    return this.otherPart(ChatType.PAIR, accountId);
  }

  /** The other profile of a chat between two profiles. */
  remoteProfileId(profileId: string): string {
    return this.otherPart(ChatType.PROFILE, profileId);
  }

  private static make(chatType: ChatType, ...parts: readonly string[]): ChatId {
    return this.parse([ChatType.getName(chatType), ...parts].join('-'));
  }

  private onlyPart(chatType: ChatType): string {
    return this.partsOf(chatType)[0] as string;
  }

  private otherPart(chatType: ChatType, own: string): string {
    const [first, second] = this.partsOf(chatType) as [string, string];
    return first === own ? second : first;
  }

  private partsOf(...chatTypes: readonly ChatType[]): readonly string[] {
    if (!chatTypes.includes(this.chatType)) throw new Error(`${this} is no chat of type ${chatTypes.map((it) => ChatType.getName(it))}`);
    return this.parts;
  }
}

/** One message of a chat. */
export class ChatBlurbId extends CompositeId {
  private static readonly instances = new Map<string, ChatBlurbId>();
  readonly kind = 'ChatBlurbId';

  private constructor(
    unique: string,
    readonly chatId: ChatId,
    readonly blurbId: string,
  ) {
    super(unique);
  }

  static make(chatId: ChatId, blurbId: string): ChatBlurbId {
    const unique = `${chatId}-${blurbId}`;
    const known = this.instances.get(unique) ?? new ChatBlurbId(unique, chatId, blurbId);
    this.instances.set(unique, known);
    return known;
  }
}
