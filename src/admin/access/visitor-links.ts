import { RegistrationOption } from '@core/session/claims.api';
import { type AnonConfigFields, LoginOrgSubscription } from '@repositories/anon-config/anon-config.api';
import type { OrgAnonConfigModel } from '@repositories/anon-config/anon-config.service';

/** A link for visitors without an account, as it stands in the form. */
export interface VisitorLink {
  /** Identifies the row, also before the link is stored. */
  readonly key: string;
  /** What the backend has; absent for a new link. */
  readonly stored?: OrgAnonConfigModel;
  readonly name: string;
  /** The ticket categories that visitors get. The form shows the first, and sets one at most. */
  readonly tickets: readonly string[];
  readonly registrationOption: RegistrationOption;
  readonly isOrgMenuEnabled: boolean;
  readonly loginOrgSubscription: LoginOrgSubscription;
  /** To be deleted when the form is saved. */
  readonly isRemoved?: boolean;
  /** Why it could not be saved. */
  readonly error?: string;
}

export function visitorLink(stored: OrgAnonConfigModel): VisitorLink {
  const { name, tickets, registrationOption, isOrgMenuEnabled, loginOrgSubscription } = stored;
  return { key: stored.getId().anonConfigId, stored, name, tickets, registrationOption, isOrgMenuEnabled, loginOrgSubscription };
}

export function newVisitorLink(): VisitorLink {
  return {
    key: `new-${crypto.randomUUID()}`,
    name: '',
    tickets: [],
    registrationOption: RegistrationOption.MIVORA,
    isOrgMenuEnabled: false,
    loginOrgSubscription: LoginOrgSubscription.SUBSCRIPTION,
  };
}

/** What the backend gets of a new link. */
export function visitorLinkFields({
  name,
  tickets,
  registrationOption,
  isOrgMenuEnabled,
  loginOrgSubscription,
}: VisitorLink): AnonConfigFields {
  return {
    name: name.trim(),
    tickets,
    registrationOption: RegistrationOption.toJson(registrationOption),
    isOrgMenuEnabled,
    loginOrgSubscription: LoginOrgSubscription.toJson(loginOrgSubscription),
  };
}

/** What has changed of a stored link. */
export function changesOf(link: VisitorLink): Partial<AnonConfigFields> {
  const before = link.stored && visitorLinkFields(visitorLink(link.stored));
  const isChanged = ([name, value]: [string, unknown]) =>
    JSON.stringify(value) !== JSON.stringify(before?.[name as keyof AnonConfigFields]);
  return Object.fromEntries(Object.entries(visitorLinkFields(link)).filter(isChanged));
}

/** Whether there is something to send. */
export function isUnsaved(link: VisitorLink): boolean {
  return !link.stored || !!link.isRemoved || Object.keys(changesOf(link)).length > 0;
}

/** How the save of one link has ended. */
export interface SavedLink {
  readonly sent: VisitorLink;
  /** As it is stored now, or as it was sent with the error. Undefined once it is deleted. */
  readonly now?: VisitorLink;
}

/** The form after a save. What the user has changed meanwhile stays, and belongs to the stored link from now on. */
export function afterSave(links: readonly VisitorLink[], saved: readonly SavedLink[]): readonly VisitorLink[] {
  const byKey = new Map(saved.map((it) => [it.sent.key, it]));
  return links.flatMap((link) => {
    const { sent, now } = byKey.get(link.key) ?? { sent: link, now: link };
    return link === sent ? (now ?? []) : { ...link, stored: now?.stored };
  });
}
