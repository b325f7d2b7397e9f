import type { ValidatorFn } from '@angular/forms';

interface Network {
  readonly address: string;
  /** What stands before the name of a person in the path. */
  readonly people?: string;
  /** The same for companies, if it differs. */
  readonly companies?: string;
  /** How the addresses of profiles begin, without "https://" and "www.". */
  readonly profile: RegExp;
}

/** The links on a profile, by their fields. */
const networks = {
  website: { address: 'https://', profile: /^[^\s/?#:@]+\.[^\s/?#:@.]{2,}(?=[/?#]|:\d+(?:[/?#]|$)|$)/ },
  facebook: { address: 'https://www.facebook.com/', profile: /^(?:facebook|fb)\.com\/[^\s/?#]+/i },
  linkedin: {
    address: 'https://www.linkedin.com/',
    people: 'in/',
    companies: 'company/',
    profile: /^linkedin\.com\/(?:in|pub|company|school|showcase)\/[^\s/?#]+/i,
  },
  twitter: { address: 'https://x.com/', profile: /^(?:x|twitter)\.com\/[^\s/?#]+/i },
  xing: {
    address: 'https://www.xing.com/',
    people: 'profile/',
    companies: 'pages/',
    profile: /^xing\.com\/(?:profile|companies|pages)\/[^\s/?#]+/i,
  },
  instagram: { address: 'https://www.instagram.com/', profile: /^instagram\.com\/[^\s/?#]+/i },
  youtube: { address: 'https://www.youtube.com/', people: '@', profile: /^youtube\.com\/[^\s/?#]+/i },
} satisfies Record<string, Network>;

export type SocialNetwork = keyof typeof networks;

/** Whether a text is the address of a profile in the network; for "website", of any page. */
export function isSocialAddress(network: SocialNetwork, text: string): boolean {
  const address = withoutScheme(text.trim());
  const { profile } = networks[network];
  return !/\s/.test(address) && (profile.test(address) || profile.test(address.replace(/^[\w-]+\./, '')));
}

/**
 * The address that a link on a profile leads to. People enter whole addresses, or only their name in the network: "anna", "@anna",
 * "company/quayline". Undefined for an empty text.
 */
export function socialAddress(network: SocialNetwork, text: string, isCompany = false): string | undefined {
  const trimmed = text.trim();
  if (!trimmed) return undefined;
  const link = withoutScheme(trimmed);
  const isAddress = link !== trimmed || isSocialAddress(network, link) || /^[^/]+\.[^/]+\//.test(link);
  if (isAddress) return `https://${link}`;
  const { address, people = '', companies = people }: Network = networks[network];
  return `${address}${link.includes('/') ? '' : isCompany ? companies : people}${link.replace(/^@/, '')}`;
}

function withoutScheme(link: string): string {
  return link.replace(/^[a-z][a-z\d+.-]*:\/\//i, '');
}

/** Accepts an empty field. The error has the network's name. */
export function socialAddressValidator(network: SocialNetwork): ValidatorFn {
  return ({ value }) => (!value?.trim() || isSocialAddress(network, value) ? null : { [network]: true });
}
