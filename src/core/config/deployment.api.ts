/**
 * What a deployment sets for its customers. The page carries it as JSON, in the setting "deployment"; what that leaves out is as in
 * `defaultDeployment`. Code reads it with `inject(DEPLOYMENT)`. The sample's is in sample-backend/world/deployment.ts.
 */
export interface Deployment {
  /** The customers' own login systems, by the name that the backend sends as `loginVia`. */
  readonly loginProviders: Readonly<Record<string, LoginProvider>>;
  /** How the sign-in of a branded edition differs, by agency id. */
  readonly signinOverrides: Readonly<Record<string, SigninOverride>>;
  /** The code to join with, by agency id, for editions that were made without one. */
  readonly fallbackConferenceCodes: Readonly<Record<string, string>>;
  /** Events that every edition shows. */
  readonly alwaysAllowedOrgIds: readonly string[];
  /** Events whose registration pages do not show our logo. */
  readonly logoHiddenOrgIds: readonly string[];
  /** What a participant reads when a session is full, as HTML, by event id. */
  readonly sessionFullTexts: Readonly<Record<string, string>>;
  /**
   * Where the app may run besides the setting "frontend-server", by a label for the log. Each is a regular expression that has to
   * match the whole origin: `"https://(.+\\.)?customer\\.example"`.
   */
  readonly allowedOrigins: Readonly<Record<string, string>>;
  /**
   * The frames that the phone shells load: a host, and how the path begins. "*." stands for the domain and every host under it.
   * The shells hold the same list.
   */
  readonly shellFrames: readonly string[];
  /** Further ones, so that a deployment need not repeat the list to add its customers' sites. */
  readonly customerShellFrames: readonly string[];
}

export interface LoginProvider {
  /** What users call it. */
  readonly name: string;
  /** As in the backend's address "/ext/<key>/login". Absent if no login can begin in the app, as for a ticketing system. */
  readonly key?: string;
  /** Goes before the edition's own `loginButton` and `loginOrgId` on the first screen. */
  readonly button?: { readonly label: string; readonly orgId?: string };
}

export interface SigninOverride {
  /** False hides "Register now" on both login screens. */
  readonly loginPassword?: { readonly showRegisterOption?: boolean };
  /** The first screen. */
  readonly ticketMenu?: {
    /** Offers to use a join code, on devices with a camera. */
    readonly codeButton?: boolean;
    /** Hidden, or the login at a provider. */
    readonly joinButton?: false | { readonly label: string; readonly loginVia: string };
    readonly loginButton?: { readonly label: string };
    /** A text of the customer's, or our translated one that points to the personal link in the e-mail. */
    readonly loginHelp?: string | { readonly standard: 'PERSONAL_LINK' };
    /** A CSS length, as "90%". */
    readonly headerLogo?: { readonly size: string };
  };
}

export const defaultDeployment: Deployment = {
  loginProviders: {},
  signinOverrides: {},
  fallbackConferenceCodes: {},
  alwaysAllowedOrgIds: [],
  logoHiddenOrgIds: [],
  sessionFullTexts: {},
  allowedOrigins: {},
  shellFrames: [
    'www.google.com/maps/embed',
    '*.vimeo.com/',
    '*.sli.do/',
    '*.menti.com/',
    '*.mentimeter.com/',
    '*.simplex.tv/',
    '*.walls.io/',
    '*.flockler.com/',
    '*.analytics.edgekey.net/',
    'cdn.theoplayer.com/',
    '*.akamaihd.net/',
    'link.videoplatform.limelight.com/',
    '*.amazonaws.com/',
    '*.youtube.com/embed/',
    '*.livevoice.io/',
    'heyzine.com/',
    'www.flipbookpdf.net/',
  ],
  customerShellFrames: [],
};
