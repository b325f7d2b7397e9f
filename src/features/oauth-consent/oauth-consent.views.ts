/*
 * Binds the consent screen to its component, which is loaded on first use and serves desktop and
 * phone alike.
 */
import { oAuthConsentScreens } from '@navigation/screens/oauth-consent-lib-route.service';
import type { ScreenViews } from '@navigation/screens/screen';

const consent = () => import('./oauth-consent.component').then((m) => m.OAuthConsentComponent);

export const oauthConsentViews: readonly ScreenViews[] = [[oAuthConsentScreens.consent, { desktop: consent, phone: consent }]];
