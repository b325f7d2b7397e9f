import type { HyperlinkAction } from '../../src/core/hyperlinks/hyperlink.api';
import type { BackendVersionJson } from '../../src/core/push/channel.api';
import type { ChannelMessageJson } from '../../src/core/requests/call';
import { MINUTE, SECOND } from '../../src/core/time/time-units';
import { Channels } from './channels';
import { type LinkOptions, Links } from './links';
import { Tokens } from './tokens';
import type { World } from '../world';

export interface Mail {
  readonly to: string;
  /** The name of the sender, if it is not the system itself. */
  readonly from?: string;
  readonly subject: string;
  readonly text: string;
  readonly link?: string;
  /** The language that it is written in, and that its link opens in. */
  readonly locale?: string;
  /** The e-mail as it looks, if it has a layout. It is made when somebody looks at it. */
  readonly html?: () => Promise<string>;
}

export interface ReceivedCall {
  readonly path: string;
  readonly time: number;
  readonly accountId?: string;
  readonly body: unknown;
  /** It was not refused. */
  isDone?: boolean;
}

/** A planned failure or delay for the next calls of a path. */
export interface Failure {
  readonly status?: number;
  readonly reason?: string;
  readonly times?: number;
  readonly delay?: number;
  /** The call does its work first: only its response fails, or waits. */
  readonly isCarriedOut?: boolean;
  /** The call never gets a response. */
  readonly isSilent?: boolean;
  /** The response contains only `success`. */
  readonly isEmpty?: boolean;
}

/** A browser or a phone that wants push notifications. */
export interface Device {
  readonly accountId: string;
  readonly isApp: boolean;
  readonly badge: number;
}

/** The version in src/index.html. */
const firstVersion: BackendVersionJson = { version: '2.30.52', versionInt: 1393, minVersionInt: 1393, appVersionInt: 1393 };

/** A record of any kind. */
interface WorldRecord {
  readonly id: string;
  readonly orgId?: string;
  readonly agencyId?: string;
  readonly profileId?: string | null;
  readonly eventId?: string;
  readonly vendorId?: string;
  readonly postId?: string;
  readonly pageId?: string;
  readonly productId?: string;
  readonly catalogId?: string;
  readonly proposalId?: string;
  readonly spotId?: string;
  /** The ids of accounts. */
  readonly admins?: readonly string[] | null;
}
type RecordOf<K extends keyof World> = WorldRecord & (World[K] extends Map<string, infer R> ? R : never);

/** The messages sent to clients when a record changes. Kinds that are not listed send none. */
const changeMessages: Readonly<Partial<Record<keyof World, readonly ChannelMessageJson['type'][]>>> = {
  account: ['FILOFAX_CHANGE'],
  agency: ['AGENCY_CHANGE'],
  booking: ['BOOKING_CHANGE'],
  catalog: ['CATALOG_CHANGE'],
  connection: ['CONNECTION_CHANGE'],
  creditConfig: ['CREDIT_CHANGE'],
  event: ['ORG_CHANGE'],
  person: ['PROFILE_CHANGE'],
  session: ['LECTURE_CHANGE', 'ORG_CACHE_CHANGE'],
  lectureForm: ['SPEAKER_FORM_LECTURE'],
  livestream: ['LIVESTREAM_CHANGE'],
  invitation: ['LECTURE_INVITE_CHANGE'],
  exhibitor: ['VENDOR_CHANGE', 'ORG_CACHE_CHANGE'],
  boothRoster: ['VENDOR_BOOTH_ROSTER_CHANGE'],
  post: ['POST_CHANGE'],
  page: ['PAGE_CHANGE'],
  product: ['PRODUCT_CHANGE'],
  proposal: ['PROPOSAL_CHANGE'],
  spot: ['SPOT_CHANGE'],
};

export interface StorageSettings {
  /** How long the signed address of a file works, in milliseconds. */
  readonly lifetime: number;
  /** The most bytes that a file may have. */
  readonly limit: number;
  /** How long a new video of a gallery takes until it can be played, in milliseconds. */
  readonly conversion: number;
  /** How long an export takes that is made in the background, in milliseconds. */
  readonly generation: number;
}

const storageSettings: StorageSettings = {
  lifetime: 10 * MINUTE,
  limit: 200 * 1024 ** 2,
  conversion: 5 * SECOND,
  generation: 3 * SECOND,
};

/** The sample backend's whole state, in memory. */
export class Backend {
  readonly tokens: Tokens;
  readonly channels = new Channels();
  readonly failures = new Map<string, Failure>();
  /** By the id of their session. */
  readonly devices = new Map<string, Device>();
  version = firstVersion;
  storage = storageSettings;
  /** No call is answered, and nothing is pushed. */
  isAway = false;
  /** The match server of speed dates is away. */
  areMatchesAway = false;
  /** The application's URL, for the links in e-mails. */
  url = '';
  links: Links;
  /** The times of the latest wrong passwords, by account. */
  readonly wrongPasswords = new Map<string, readonly number[]>();
  world: World;
  outbox: Mail[] = [];
  calls: ReceivedCall[] = [];

  constructor(
    private readonly createWorld: () => World,
    readonly password = 'sample-password',
  ) {
    this.tokens = new Tokens(password, ({ accountId = '', sessionId }) => {
      const { hash, sessionKey = hash, kept } = this.world.password.get(accountId) ?? {};
      return kept && kept.sessionId === sessionId ? kept.sessionKey : sessionKey;
    });
    this.links = new Links(this.tokens);
    this.world = createWorld();
  }

  /** Records a call, without its secrets, and returns the failure that is planned for it. */
  receive(call: ReceivedCall): Failure | undefined {
    const body: unknown = JSON.parse(JSON.stringify(call.body ?? null, (key, value) => (/password|jwt/i.test(key) ? '***' : value)));
    this.calls.push(Object.assign(call, { body }));
    if (this.isAway) return { status: 503 };
    const failure = this.failures.get(call.path);
    if (failure) {
      const times = (failure.times ?? 1) - 1;
      if (times > 0) this.failures.set(call.path, { ...failure, times });
      else this.failures.delete(call.path);
    }
    return failure;
  }

  /** Saves a record, and notifies clients of the change. */
  save<K extends keyof World>(kind: K, record: RecordOf<K>): void {
    const records = this.world[kind] as Map<string, WorldRecord>;
    const before = records.get(record.id);
    records.set(record.id, record);
    this.tellOfChange(kind, record);
    this.tellAdmins(kind, before, record);
  }

  remove(kind: keyof World, record: WorldRecord): void {
    this.world[kind].delete(record.id);
    this.tellOfChange(kind, record);
    this.tellAdmins(kind, record);
  }

  /** Whoever becomes an organiser of an event, or an administrator of an agency, finds it among their own; whoever was one no longer does. */
  private tellAdmins(kind: keyof World, before?: WorldRecord, now?: WorldRecord): void {
    if (kind !== 'event' && kind !== 'agency') return;
    const [old, current] = [before?.admins ?? [], now?.admins ?? []];
    const changed = [...old.filter((id) => !current.includes(id)), ...current.filter((id) => !old.includes(id))];
    for (const id of changed) this.channels.tell(id, { type: 'FILOFAX_CHANGE', data: {} });
  }

  private tellOfChange(kind: keyof World, { id, orgId = id, ...record }: WorldRecord): void {
    const { agencyId, profileId, eventId, vendorId, postId, pageId, productId, catalogId, proposalId, spotId } = record;
    const data = {
      orgId,
      agencyId,
      profileId,
      eventId,
      vendorId,
      postId,
      pageId,
      productId,
      catalogId,
      spotId,
      proposalIdList: proposalId && [proposalId],
    };
    for (const type of changeMessages[kind] ?? []) this.channels.tellAll({ type, data }, orgId);
  }

  /** Puts an e-mail into the outbox, with a link that only its recipient gets. */
  sendLink(mail: Omit<Mail, 'link'>, action: HyperlinkAction, options: Omit<LinkOptions, 'to'> = {}): void {
    const { locale = 'EN_US' } = mail;
    const path = locale === 'EN_US' ? 'action' : `hyperlink/${locale.toLowerCase()}`;
    this.outbox.push({ ...mail, link: `${this.url}/#/${path}/${this.links.make(action, { ...options, to: mail.to })}` });
  }

  reset(): void {
    this.world = this.createWorld();
    this.links = new Links(this.tokens);
    this.outbox = [];
    this.calls = [];
    this.failures.clear();
    this.devices.clear();
    this.version = firstVersion;
    this.storage = storageSettings;
    this.isAway = false;
    this.areMatchesAway = false;
    this.wrongPasswords.clear();
    this.channels.reset();
  }
}
