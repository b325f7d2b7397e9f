/** A link of an older e-mail, without a token of the backend: it may be forged. `OldLinkService` opens it. */
export interface EmailLink {
  /** The account that it is for; "any" or empty if it is for everybody. */
  readonly accountId: string;
  /** The one-time password of a link that logs in. */
  readonly otp?: string;
  readonly linkTarget: string;
  readonly linkId: string;
  readonly locale?: string;
  /** The address that it was sent to. */
  readonly email?: string;
  readonly conferenceCode?: string;
  /** Proves that its reader owns the address that it was sent to. */
  readonly validate?: string;
}

const options: readonly string[] = ['locale', 'email', 'accountId', 'conferenceCode', 'validate'] satisfies readonly (keyof EmailLink)[];

/** Reads "/link/<account>/<target>/<id>" and "/link-auth/<account>/<otp>/<target>/<id>". The query overrides the values in the path. */
export function emailLinkOf(address: string): EmailLink | undefined {
  const segments =
    /\/link\/(?<accountId>[^/?]*)\/(?<linkTarget>[^/?]*)\/(?<linkId>[^/?]*)/.exec(address) ??
    /\/link-auth\/(?<accountId>[^/?]*)\/(?<otp>[^/?]*)\/(?<linkTarget>[^/?]*)\/(?<linkId>[^/?]*)/.exec(address);
  if (!segments) return undefined;
  const [, query = ''] = address.split('?');
  const entries = [...new URLSearchParams(query.replaceAll('+', '%2B'))]; // an e-mail address can contain a plus
  const { accountId = '', linkTarget = '', linkId = '', ...rest } = segments.groups!;
  return {
    accountId,
    linkTarget,
    linkId,
    ...rest,
    ...Object.fromEntries(entries.filter(([key, value]) => value && options.includes(key))),
  };
}

/** The account that alone may open the link. */
export function linkOwner({ accountId }: EmailLink): string | undefined {
  return accountId && accountId !== 'any' ? accountId : undefined;
}
