import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { AbsoluteUrlService } from '@core/config/absolute-url.service';
import { decodeHyperlink, type Hyperlink } from '@core/hyperlinks/hyperlink.api';
import { OrgAnonConfigId } from '@core/ids/org-ids';
import { ReloadService } from '@core/session/reload.service';
import { HomeLibRouteService } from '@navigation/screens/home-lib-route.service';
import { LoginAnonymousLibRouteService } from '@navigation/signin/login-anonymous-lib-route.service';
import { LoginSigninLibRouteService } from '@navigation/signin/login-signin-lib-route.service';
import { firstValueFrom } from 'rxjs';
import { SampleAnonymousType, type SampleDeepLinkType, SampleHyperlinkType } from './sample-link-types';

/** Links as the backend sends them in emails, to try without an email. Only a backend for developers has them. */
@Injectable({ providedIn: 'root' })
export class SampleLinksService {
  private readonly http = inject(HttpClient);
  private readonly urls = inject(AbsoluteUrlService);
  private readonly reload = inject(ReloadService);
  private readonly home = inject(HomeLibRouteService);
  private readonly signin = inject(LoginSigninLibRouteService);
  private readonly visitors = inject(LoginAnonymousLibRouteService);

  /** `argument` is what the backend wants to know for such a link, as the email address that it is for. */
  openLandingLink(type: SampleHyperlinkType, argument: string): Promise<void> {
    return this.follow(landingPath(type, argument));
  }

  openDeepLink(type: SampleDeepLinkType): Promise<void> {
    return this.follow(`/api/v1/debug/e2e/deep-link/redirect/${type}`);
  }

  async openAnonymousLink(type: SampleAnonymousType): Promise<void> {
    await this.home.gotoHyperlinkAction((await this.loadAnonymousLink(type)).token);
  }

  loadPasswordReset(argument: string): Promise<Hyperlink> {
    return this.load(landingPath(SampleHyperlinkType.PASSWORD_RESET, argument));
  }

  async claimAdditionalTicket(argument: string): Promise<void> {
    await this.signin.gotoClaimAdditionalTicket(await this.load(landingPath(SampleHyperlinkType.TICKET, argument)));
  }

  /** Opens the page on which visitors register. */
  async register(): Promise<void> {
    const { action } = await this.loadAnonymousLink(SampleAnonymousType.ORG_ANON);
    if (action.actionType !== 'ORG_ANON') throw new Error(`not a link for visitors: ${action.actionType}`);
    await this.visitors.gotoRegisterAnonymous(OrgAnonConfigId.make(action.orgId, action.configId), false, true);
  }

  /** Leaves the page for a link, unless the backend has none. */
  private async follow(path: string): Promise<void> {
    const url = this.urls.uriFor(path);
    const answer = await fetch(url, { redirect: 'manual' }).catch(() => undefined);
    if (answer?.status === 404) throw new Error(`no sample link at ${path}`);
    this.reload.load(url);
  }

  private loadAnonymousLink(type: SampleAnonymousType): Promise<Hyperlink> {
    return this.load(`/api/v1/debug/e2e/anonymous/redirect/${type}`);
  }

  private async load(path: string): Promise<Hyperlink> {
    const { hyperlink } = await firstValueFrom(this.http.post<{ readonly hyperlink: string }>(this.urls.uriFor(path), null));
    return decodeHyperlink(hyperlink);
  }
}

function landingPath(type: SampleHyperlinkType, argument: string): string {
  return `/api/v1/debug/landing/hyperlink/redirect/${type}/${argument}`;
}
