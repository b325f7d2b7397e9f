/**
 * Customer-specific settings. The page holds them as JSON in the setting "deployment"; missing fields come from `defaultDeployment`.
 * Code reads them with `inject(DEPLOYMENT)`. The sample's are in sample-backend/world/deployment.ts.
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
  /** The page with a video player that the onboarding of an event ends with, by event id. */
  readonly introVideos: Readonly<Record<string, string>>;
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
  /**
   * Where smaller versions of pictures are, by how a picture's URL begins: `{ "https://img.example/": "{url}?width={width}" }`.
   * Other pictures are loaded in their full size.
   */
  readonly resizedImages: Readonly<Record<string, string>>;
  /** Added to `shellFrames`, so that a deployment need not repeat that list to add its customers' sites. */
  readonly customerShellFrames: readonly string[];
  /**
   * The pairs of keywords that fit each other, by event id: whoever seeks one finds the people who offer the other. All other keywords
   * fit themselves.
   */
  readonly keywordCounterparts: Readonly<Record<string, readonly (readonly [string, string])[]>>;
  /** The site that shows places which are not on an event's own map. Devices of Apple open them in their map app instead. */
  readonly mapSite: string;
}

export interface LoginProvider {
  /** The name shown to users. */
  readonly name: string;
  /** As in the backend path "/ext/<key>/login". Absent if the app cannot start this login, as for a ticketing system. */
  readonly key?: string;
  /** Overrides the edition's own `loginButton` and `loginOrgId` on the first screen. */
  readonly button?: { readonly label: string; readonly orgId?: string };
}

export interface SigninOverride {
  /** False hides "Sign up" on the first screen, and "Register now" on both login screens. */
  readonly loginPassword?: { readonly showRegisterOption?: boolean };
  /** The first screen. */
  readonly ticketMenu?: {
    /** Offers to scan a QR code, on devices with a camera. */
    readonly codeButton?: boolean;
    /** False hides the button; an object makes it log in with that provider. */
    readonly joinButton?: false | { readonly label: string; readonly loginVia: string };
    readonly loginButton?: { readonly label: string };
    /** The customer's own text, or our translated text that points to the personal link in the e-mail. */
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
  introVideos: {},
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
  resizedImages: {},
  keywordCounterparts: {},
  mapSite: 'https://www.google.com',
};
