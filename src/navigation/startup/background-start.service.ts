import { ApplicationRef, inject, Injectable, Injector } from '@angular/core';
import { importWhenConnected } from '@core/lazy-load/missing-code';
import { LoginService } from '@core/session/login.service';
import { SECOND } from '@core/time/time-units';
import { firstValueFrom, timer } from 'rxjs';
import { MenuService } from '../menu/menu.service';
import { UnreadService } from '../menu/unread.service';
import { BootLockService } from './boot-lock.service';

/** Starts what runs behind every screen of a session, and can wait until the first one is complete. */
@Injectable({ providedIn: 'root' })
export class BackgroundStartService {
  private readonly app = inject(ApplicationRef);
  private readonly bootLock = inject(BootLockService);
  private readonly injector = inject(Injector);
  private readonly login = inject(LoginService);
  private readonly menu = inject(MenuService);
  private readonly unread = inject(UnreadService);

  /** To be called once, at the start. */
  async start(): Promise<void> {
    if (!this.login.isAuthorized()) return;
    await this.bootLock.lock;
    await firstValueFrom(timer(SECOND));
    await this.app.whenStable();
    const services = await importWhenConnected(() => import('./background-services'));
    this.injector.get(services.ChannelMessageSubscriptionService).subscribeOrg(this.menu.orgId);
    if (!this.login.isLoggedIn()) return;
    this.injector.get(services.InboxUnreadCountService).count.subscribe(this.unread.chats);
    this.injector.get(services.OrgNewsService).eventWithNews(this.menu.orgId).subscribe(this.unread.newsOrgId);
  }
}
