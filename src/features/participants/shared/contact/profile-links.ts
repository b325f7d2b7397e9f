import { socialAddress, type SocialNetwork } from '@core/links/social-link';
import type { icons } from '@ui-kit/icons/icons';

export interface SocialLinkView {
  readonly icon: keyof typeof icons;
  readonly name: string;
  readonly link: string;
}

export interface WebsiteView {
  readonly name: string;
  readonly link: string;
}

/** Returns the address that a link leads to; undefined for one that must not be opened. */
type AddressOf = (link: string) => string | undefined;

type Network = Exclude<SocialNetwork, 'website'>;

const looks: Readonly<Record<Network, Omit<SocialLinkView, 'link'>>> = {
  facebook: { name: 'Facebook', icon: 'kiv-facebook' },
  instagram: { name: 'Instagram', icon: 'kiv-instagram' },
  linkedin: { name: 'LinkedIn', icon: 'kiv-linkedin' },
  twitter: { name: 'X', icon: 'kiv-x' },
  xing: { name: 'Xing', icon: 'kiv-xing' },
  youtube: { name: 'YouTube', icon: 'kiv-youtube' },
};
const twitter = { name: 'Twitter', icon: 'kiv-twitter' } as const;
const twitterAddress = /^https:\/\/(www\.)?twitter\.com\//i;

/** The website of a person or an exhibitor. */
export function websiteOf({ website }: { readonly website: string }, addressOf: AddressOf): WebsiteView | undefined {
  const link = website && addressOf(website);
  return link ? { link, name: website.replace(/^https?:\/\//i, '').replace(/\/$/, '') } : undefined;
}

/** The profiles of a person or an exhibitor in these networks, as far as they have one. */
export function socialLinks<N extends Network>(
  profile: Readonly<Record<N, string>>,
  networks: readonly N[],
  addressOf: AddressOf,
  isCompany = false,
): readonly SocialLinkView[] {
  return networks.flatMap((network) => {
    const link = addressOf(socialAddress(network, profile[network], isCompany) ?? '');
    return link ? { ...(twitterAddress.test(link) ? twitter : looks[network]), link } : [];
  });
}
