import { inject, Injectable } from '@angular/core';
import { FirebaseConfigService } from '@core/config/firebase-config.service';
import { log } from '@core/log/logger';
import { channelApi } from '@core/push/channel.api';
import { HeartbeatService } from '@core/push/heartbeat.service';
import { NativeFirebaseMessagingService } from '@core/push/native-firebase-messaging.service';
import { NotificationClearService } from '@core/push/notification-clear.service';
import { WebPushService } from '@core/push/web-push.service';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import type { Jwt } from '@core/session/jwt';
import { LoginService } from '@core/session/login.service';
import { LogoutActionService } from '@core/session/logout-action.service';
import { StorageService } from '@core/storage/storage.service';
import { WhitelabelConfigService } from '@repositories/whitelabel/whitelabel-config.service';
import { firstValueFrom } from 'rxjs';

/** How push notifications are delivered: not at all, through the browser's service worker, or through the phone shell. */
export type ChannelType = 'NONE' | 'FCM' | 'NATIVE';

interface PushSession {
  readonly accountId: string;
  readonly sessionId: string;
}

/** Storage key: the sessions that have ended on this phone, and for which the backend may still send notifications here. */
const ENDED_KEY = 'Mivora-push-ended';

/** The push channel, by which the backend reaches the user while the app is closed. */
@Injectable({ providedIn: 'root' })
export class ChannelService {
  private readonly api = inject(HttpApiCallService);
  private readonly login = inject(LoginService);
  private readonly native = inject(NativeFirebaseMessagingService);
  private readonly webPush = inject(WebPushService);
  private readonly notifications = inject(NotificationClearService);
  private readonly heartbeat = inject(HeartbeatService);
  private readonly whitelabel = inject(WhitelabelConfigService);
  private readonly firebase = inject(FirebaseConfigService);
  private readonly storage = inject(StorageService);
  private isOpen = false;

  constructor() {
    // Unregisters at logout, even a channel opened before this page load: the device's next user must not get this user's notifications.
    inject(LogoutActionService).farewells.push(() => {
      if (this.possibleType === 'NONE') return undefined;
      const { accountId, sessionId } = this.login.jwt?.decoded ?? {};
      if (this.native.isAvailable && accountId && sessionId) this.ended = [...this.ended, { accountId, sessionId }];
      return this.unregister();
    });
  }

  get channelType(): ChannelType {
    return this.isOpen ? this.possibleType : 'NONE';
  }

  /** Never rejects, and never asks the user. The heartbeat runs also where there is no push. */
  async open(jwt: Jwt): Promise<void> {
    if (this.native.isAvailable) this.unregisterEnded();
    try {
      if (this.possibleType === 'NATIVE') await this.openNative();
      if (this.possibleType === 'FCM') await this.openWeb(jwt);
    } catch (error) {
      log.error('failed to open a channel:', error);
    }
    log.debug('channelType', this.channelType);
    this.heartbeat.start();
  }

  /** Never rejects. */
  async close(): Promise<void> {
    this.heartbeat.stop();
    if (!this.isOpen) return log.debug('channel not opened');
    this.isOpen = false;
    await this.unregister();
  }

  async reconnect(): Promise<void> {
    const { jwt } = this.login;
    if (!jwt) throw new Error('must be logged in');
    await this.close();
    await this.open(jwt);
  }

  /** Asks for the browser's permission. Rejects if it is granted but push still cannot be set up. */
  async activatePushNotifications(): Promise<void> {
    if (!(await this.webPush.requestPermission())) return;
    await this.reconnect();
    if (!this.isOpen) throw new Error('no push channel');
  }

  private get possibleType(): ChannelType {
    if (!this.login.isLoggedIn()) return 'NONE';
    if (this.native.isAvailable) return 'NATIVE';
    return this.webPush.permission === 'granted' ? 'FCM' : 'NONE';
  }

  private async openNative(): Promise<void> {
    void this.register(await this.native.open());
    this.isOpen = true;
    this.notifications.clearAllLocal();
  }

  private async openWeb(jwt: Jwt): Promise<void> {
    const { success } = await this.register(await this.webPush.open(jwt));
    if (!success) throw new Error('the backend did not take the token');
    this.isOpen = true;
  }

  private unregister(): Promise<unknown> {
    this.notifications.clearAllLocal();
    const { accountId, sessionId } = this.login.jwt?.decoded ?? {};
    return Promise.all([
      this.delete({ accountId, sessionId }),
      this.possibleType === 'FCM' && this.webPush.close().catch((error) => log.error('failed to end web push:', error)),
    ]);
  }

  /** What a logout without a network has left. The backend takes it only from the same account, whose token the device no longer has. */
  private unregisterEnded(): void {
    const accountId = this.login.accountId();
    for (const session of this.ended) if (session.accountId === accountId) void this.delete(session);
  }

  private async delete(session: Partial<PushSession>): Promise<void> {
    const reply = await firstValueFrom(this.api.post(channelApi.deleteFcm, session));
    // A refusal is final, unless a second attempt came after the logout, without the token.
    if (reply.success || (reply.reason && this.login.isLoggedIn()))
      this.ended = this.ended.filter(({ sessionId }) => sessionId !== session.sessionId);
  }

  private get ended(): readonly PushSession[] {
    return JSON.parse(this.storage.get(ENDED_KEY) ?? '[]');
  }

  private set ended(sessions: readonly PushSession[]) {
    if (sessions.length) this.storage.set(ENDED_KEY, JSON.stringify(sessions));
    else this.storage.del(ENDED_KEY);
  }

  private register(endpoint: string) {
    return firstValueFrom(
      this.api.post(channelApi.createFcm, {
        endpoint,
        isApp: this.native.isAvailable,
        agencyId: this.whitelabel.agencyId ?? null,
        fcmProjectId: this.firebase.firebaseProject || null,
      }),
    );
  }
}
