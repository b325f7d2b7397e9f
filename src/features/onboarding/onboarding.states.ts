import { ONBOARDING_STATE } from '@navigation/onboarding/onboarding-state';
import { namedState, type StateDeclaration } from '@navigation/states/state-declaration';

/** Not a screen of the menus: the next screen takes its place in the history. */
export const onboardingStates: readonly StateDeclaration[] = [
  namedState(ONBOARDING_STATE, {
    parent: 'ngx-fullscreen-layout',
    url: '/onboarding?orgId&hyperlink&conferenceCode&next&only',
    views: { 'fullscreen@ngx-fullscreen-layout': () => import('./page/onboarding-page.component').then((m) => m.OnboardingPageComponent) },
  }),
];
