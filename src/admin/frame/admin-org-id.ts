import { injectScreen } from '@navigation/screens/inject-screen';

/** The event whose console is open, for its pages and cards. A page is created anew when the event changes. Needs an injection context. */
export function adminOrgId(): string {
  const { orgId = '' } = injectScreen().params;
  return orgId === 'none' ? '' : orgId; // on the pages of a whole agency
}
