import { inject, Injectable } from '@angular/core';
import type { SafeResourceUrl } from '@angular/platform-browser';
import type { OrgAnonConfigId } from '@core/ids/org-ids';
import { IframeSanitizerService } from '@core/links/iframe-sanitizer.service';
import { RegistrationOption } from '@core/session/claims.api';
import { WidgetParams } from '@core/view-model/widget-params';
import { OrgAnonRegistrationService } from '@navigation/signin/org-anon-registration.service';
import { ExternalJsonWebTokenService } from '@repositories/file/external-json-web-token.service';
import { OrgAccessPermissionsService } from '@repositories/org-access/org-access-permissions.service';
import { map, type Observable, of, startWith, Subject, switchMap } from 'rxjs';

export type PageFrameView =
  /** REFUSED: the address is not one that a frame may show. */
  | { readonly status: 'LOADING' | 'FAILED' | 'REFUSED' }
  | { readonly status: 'SHOWN'; readonly src: SafeResourceUrl; readonly address: string }
  /** The other service knows only participants. `registration` is set for a visitor who can become one. */
  | { readonly status: 'CLOSED'; readonly registration?: OrgAnonConfigId };

export type PageFrameEvent = { readonly type: 'RETRY' } | { readonly type: 'REGISTER'; readonly orgAnonConfigId: OrgAnonConfigId };

/** Loads the address once for each template: a frame that gets another one starts anew. */
@Injectable()
export class PageFrameViewModel {
  private readonly tokens = inject(ExternalJsonWebTokenService);
  private readonly sanitizer = inject(IframeSanitizerService);
  private readonly access = inject(OrgAccessPermissionsService);
  private readonly registration = inject(OrgAnonRegistrationService);
  private readonly retries = new Subject<void>();

  readonly params = new WidgetParams<{ readonly orgId: string; readonly urlTemplate: string }>();
  readonly view: Observable<PageFrameView> = this.params.changes.pipe(
    switchMap((params) =>
      this.retries.pipe(
        startWith(undefined),
        map(() => params),
      ),
    ),
    switchMap(({ orgId, urlTemplate }) =>
      this.tokens.replaceUrlTemplate(orgId, urlTemplate).pipe(
        switchMap((address) => (address === undefined ? this.withoutToken(orgId) : of(this.frame(address)))),
        startWith({ status: 'LOADING' } as const),
      ),
    ),
  );

  handle(event: PageFrameEvent): void {
    switch (event.type) {
      case 'RETRY':
        return this.retries.next();
      case 'REGISTER':
        return void this.registration.handleRegistrationOption(event.orgAnonConfigId);
    }
  }

  private frame(address: string): PageFrameView {
    const src = this.sanitizer.sanitize(address);
    return src ? { status: 'SHOWN', src, address } : { status: 'REFUSED' };
  }

  /** Visitors without an account never get a token. */
  private withoutToken(orgId: string): Observable<PageFrameView> {
    return of(orgId).pipe(
      this.access.orgAnonConfigOrFalse(),
      map((visitor) => {
        if (!visitor) return { status: 'FAILED' };
        return { status: 'CLOSED', registration: visitor.registrationOption === RegistrationOption.NONE ? undefined : visitor.getId() };
      }),
    );
  }
}
