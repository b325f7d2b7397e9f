/*
 * Opens the screen for claiming a further ticket, with an invitation made up on the spot, by
 * handing it to the route service at the press of a button.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { encodeHyperlink, type HyperlinkAction } from '@core/hyperlinks/hyperlink.api';
import { LoginSigninLibRouteService } from '@navigation/signin/login-signin-lib-route.service';
import { SampleComponent } from './sample.component';

const action: HyperlinkAction = { actionType: 'ORG_INVITE', orgId: 'expo', interactive: false };
/**
 * The token is encoded from the same action that is passed beside it, so the two agree. The second
 * argument is just a filler of 43 characters.
 */
const invitation = { action, token: encodeHyperlink(action, 'x'.repeat(43)) };

@Component({
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatButton, SampleComponent],
  template: `
    <mv-sample caption="A screen with sample tickets that nothing else leads to yet">
      <button matButton="outlined" (click)="routes.gotoClaimAdditionalTicket(invitation)">Claim a further ticket</button>
    </mv-sample>
  `,
})
export class SigninSection {
  protected readonly routes = inject(LoginSigninLibRouteService);
  /**
   * A template sees only members of its class, so the constant is repeated here.
   */
  protected readonly invitation = invitation;
}
