import { call } from '../requests/call';
import { reasonEnum } from '../requests/reason-enum';

/** Build numbers, like `ConfigService.versionInt`. */
export interface BackendVersionJson {
  readonly version: string;
  readonly versionInt: number;
  /** The oldest supported web client. */
  readonly minVersionInt: number;
  /** The oldest supported phone app. */
  readonly appVersionInt: number;
}

export interface PushRegistrationJson {
  /** The device's token at the push service. */
  readonly endpoint: string;
  readonly isApp: boolean;
  /** Of a whitelabel edition. */
  readonly agencyId: string | null;
  readonly fcmProjectId: string | null;
}

/** Chats and events. */
export interface PlacesJson {
  readonly chatIds: readonly string[];
  readonly orgIds: readonly string[];
}

/** What a message of the type NOTIFICATION tells the user. */
export interface NotificationJson {
  readonly title: string;
  readonly body?: string;
  /** The token of the link that a click opens. */
  readonly hyperlink?: string;
}

/** The id tells heartbeats apart in logs. */
export const newHeartbeat = () => ({ progressId: Math.random().toString(36).slice(2, 8).padEnd(6, '0') });

export const channelApi = {
  createFcm: call<PushRegistrationJson>()({
    url: '/api/v1/channel/fcm',
    log: 'Channel FCM create',
    reasonEnum: reasonEnum('ChannelFcmReason'),
    isBackground: true,
  }),
  deleteFcm: call<{ readonly accountId?: string; readonly sessionId?: string }>()({
    url: '/api/v1/channel/delete',
    log: 'Channel FCM delete',
    reasonEnum: reasonEnum('ChannelDeleteReason'),
    isBackground: true,
  }),
  /** The chats and events whose messages the session wants although the user is no member of them. Replaces what it has asked for before. */
  subscribe: call<PlacesJson>()({
    url: '/api/v1/channel/subscribe',
    log: 'Channel subscribe',
    reasonEnum: reasonEnum('ChannelSubscribeReason'),
    isBackground: true,
  }),
  /** Sets the number on the app's icon. */
  update: call<{ readonly badge: number }>()({
    url: '/api/v1/channel/update',
    log: 'Channel update',
    reasonEnum: reasonEnum('ChannelUpdateReason'),
    isBackground: true,
  }),
  /** Its response carries pending messages, as any response can. */
  heartbeat: call<{ readonly progressId: string }, BackendVersionJson & { readonly time: number }>()({
    url: '/api/v1/channel/heartbeat',
    log: 'Channel heartbeat',
    reasonEnum: reasonEnum('ChannelHeartbeatReason'),
    isBackground: true,
    payload: ['version'],
  }),
};
