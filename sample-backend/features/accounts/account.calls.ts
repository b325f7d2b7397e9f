/*
 * Answers the calls with which logged-in users read and change their own account: profile,
 * subscription, billing, e-mail addresses, providers and password. Most changes end in `save`,
 * which lays them over the caller's account, stores the result and announces it on the account's
 * channel. A profile update first copies shared fields to the user's person in each event. A
 * further e-mail address takes two calls: one mails a link, and the other reads that link and adds
 * the address.
 */
import type { LoginVia } from '../../../src/core/session/login-via.api';
import { DAY } from '../../../src/core/time/time-units';
import { WantEmail } from '../../../src/repositories/account/account-model';
import { changedItems, withPictures } from '../../records/media';
import { only } from '../../records/present';
import { checkKeys, checkValue } from '../../records/requests';
import { accountApi, type AccountChanges, type ProviderJson } from '../../../src/repositories/account/account.api';
import { changePassword, isAddress, isPasswordOf, normalizedEmail, ownerOfEmail } from './accounts';
import { findEvent, profileIdOf } from '../../records/event-access';
import { sharedFields } from '../people/people.data';
import { noMedia } from '../people/personal-media.data';
import { accountJson, enterEvent } from './own-account';
import { type Caller, on, refuse } from '../../server/protocol';
import type { Account } from '../../world';
import { clock } from '../../server/clock';
import { mailIn, systemMails } from '../emails/system-mails';

/** The fields that users can change themselves. */
const changeable: Readonly<Record<keyof AccountChanges, true>> = {
  firstName: true,
  lastName: true,
  photo: true,
  locale: true,
  timezone: true,
  wantEmail: true,
  wantReminderNotification: true,
  digest: true,
  isBetaEnabled: true,
  isFirstRunComplete: true,
  lastSwitchedOrgId: true,
  jobTitle: true,
  companyName: true,
  location: true,
  country: true,
  website: true,
  useBranding: true,
  brandingPrimaryColor: true,
  brandingTextLeft: true,
  brandingTextRight: true,
  brandingTextFooter: true,
  brandingPhoto: true,
  wallpaper: true,
  botWebhook: true,
  workingDay: true,
  chatConfig: true,
  isReachableVideo: true,
  isReachableChat: true,
  gallery: true,
  portfolio: true,
};

/** The answer has the account; the user's other devices read it. */
function save({ backend, world, account, claims }: Caller, changes: Partial<Account>) {
  // A key that is present with the value undefined clears the field, while a missing key keeps it.
  // Callers rely on this difference.
  const changed = { ...account, ...changes };
  world.account.set(account.id, changed);
  backend.channels.tell(account.id, { type: 'FILOFAX_CHANGE', data: {} }, claims);
  return accountJson(backend, changed);
}

/** The recordings, pictures and documents that the user shows in every event. */
function saveMedia(caller: Caller, { gallery, portfolio }: AccountChanges): void {
  const { account, world } = caller;
  // Somebody without stored media starts from an empty record. Below, a list that was not sent
  // spreads nothing, so an update of the gallery leaves the portfolio alone.
  const media = world.personalMedia.get(profileIdOf(account.id)) ?? noMedia(account.id);
  world.personalMedia.set(media.id, {
    ...media,
    ...(gallery && { gallery: { ...media.gallery!, items: changedItems(caller, media.gallery!, gallery) } }),
    ...(portfolio && { portfolio: { ...media.portfolio!, items: changedItems(caller, media.portfolio!, portfolio) } }),
  });
}

/** Changes the person in all events in the same way as the account. */
function updatePeople({ backend, world, account }: Caller, changes: Partial<Account>, hasNewMedia: boolean): void {
  // The names are filled with empty strings only to complete the object. The next line drops what
  // was not sent; without it, a change of the photo alone would blank the names in all events.
  const shared = { ...sharedFields(changes), firstName: changes.firstName ?? '', lastName: changes.lastName ?? '' };
  // A field with `Source` in its name is matched to the change without it, as people keep some
  // texts under that longer name.
  const fields = only(shared, (name) => name.replace('Source', '') in changes);
  // Their page also shows how they can be reached, which is read from the account, and their media.
  const isShown = hasNewMedia || 'isReachableChat' in changes || 'isReachableVideo' in changes;
  // Even with no field to copy, a change of media or reachability goes on, so that the person gets
  // a new `mtime`.
  if (!isShown && !Object.keys(fields).length) return;
  for (const person of world.person.values())
    if (person.accountId === account.id) backend.save('person', { ...person, ...fields, mtime: clock.now() });
}

on(accountApi.read, ['LOGIN'], (_, { backend, account }) => accountJson(backend, account));

on(accountApi.info, ['LOGIN'], (_, { account, claims }) => {
  const { email, isUnproved, history } = account;
  // Older entries may lack a session or a date; they are sent as an empty string and 0.
  const logins = (history ?? []).map(({ sessionId, date }) => ({ sessionId: sessionId ?? '', date: date ?? 0 }));
  return { email, isEmailValidated: !isUnproved, sessions: [claims!.sessionId!], history: logins };
});

on(accountApi.update, ['LOGIN'], ({ gallery, portfolio, ...changes }, caller) => {
  // One unknown name refuses the whole update before anything is stored. `gallery` and `portfolio`
  // are already taken out, as they are kept apart from the account.
  if (Object.keys(changes).some((name) => !(name in changeable))) return refuse('BAD_REQUEST');
  checkValue(changes.wantEmail, WantEmail.values);
  const { account, backend } = caller;
  const { lastSwitchedOrgId: orgId, chatConfig } = changes;
  if (orgId) findEvent(caller, orgId);
  // Both names are needed to build `name`, even if only one is sent: a stored "Ada" and a new last
  // name "Byrne" give "Ada Byrne".
  const { firstName, lastName } = { ...accountJson(backend, account), ...changes };
  const withPhotos = withPictures(caller, changes, 'photo', 'brandingPhoto');
  const hasNewMedia = !!(gallery ?? portfolio);
  if (hasNewMedia) saveMedia(caller, { gallery, portfolio });
  // Gets only what was sent, not the completed names, so that unchanged names are not written to
  // the people.
  updatePeople(caller, withPhotos as Partial<Account>, hasNewMedia);
  // The later entries override the spread: an absent `locale` keeps the current one, and
  // `chatConfig` is merged key by key instead of being replaced.
  return save(caller, {
    ...withPhotos,
    ...(orgId && enterEvent(account, orgId)),
    locale: changes.locale ?? account.locale,
    chatConfig: { ...account.chatConfig, ...chatConfig },
    firstName,
    lastName,
    name: [firstName, lastName].filter(Boolean).join(' '),
  } as Partial<Account>);
});

on(accountApi.updateSubscription, ['LOGIN'], ({ subscription, promotionCode }, caller) => {
  if (promotionCode && promotionCode !== 'WELCOME') return refuse('NOT_FOUND');
  const now = clock.now();
  const period = subscription === 'FREE' ? {} : { subscriptionStart: now, subscriptionEnd: now + 365 * DAY };
  // The undefined dates remove the former period, which `save` would otherwise keep; a paid
  // subscription then sets them again for 365 days from now.
  return save(caller, { subscription, subscriptionStart: undefined, subscriptionEnd: undefined, ...period });
});

on(accountApi.updateBilling, ['LOGIN'], ({ deleteStripe, paymentMethodId }, caller) => {
  if (deleteStripe) return save(caller, { ccLast4: undefined });
  // "pm_sample_1234" gives "1234"; any other form, or none, is refused.
  const ccLast4 = /^pm_sample_(\d{4})$/.exec(paymentMethodId ?? '')?.[1];
  return ccLast4 ? save(caller, { ccLast4 }) : refuse('BAD_REQUEST');
});

on(accountApi.sendEmailAliasLink, ['LOGIN'], ({ email, primary, hyperlink }, { backend, account }) => {
  const to = normalizedEmail(email);
  if (!isAddress(to)) return refuse('INVALID_EMAIL');
  if (ownerOfEmail(backend, to)) return refuse('EMAIL_IN_USE');
  if (hyperlink) backend.links.read(hyperlink);
  // Where the user goes on after the confirmation: to the link that was sent along, or else to the
  // e-mail settings.
  const next = hyperlink ?? backend.links.make({ actionType: 'SETTINGS', actionTarget: 'SETTINGS_EMAIL' });
  const mail = { to, ...mailIn(account.locale, systemMails.EMAIL_ALIAS) };
  // The account is not changed yet. The link carries its id, the normalized address and whether
  // that becomes the primary one, for `addEmailAlias` to read.
  backend.sendLink(mail, { actionType: 'EMAIL_ALIAS', accountId: account.id, email: to, isPrimary: primary }, { next });
  return {};
});

on(accountApi.addEmailAlias, ['LOGIN'], (request, caller) => {
  checkKeys(request, ['hyperlink', 'action']);
  const { hyperlink } = request;
  const { action, options } = caller.backend.links.read(hyperlink, 'EMAIL_ALIAS');
  const { accountId, email, isPrimary } = action;
  if (accountId !== caller.account.id) return refuse('FORBIDDEN');
  // Asked again, as somebody else may have taken the address since the e-mail was sent.
  if (ownerOfEmail(caller.backend, email)) return refuse('EMAIL_IN_USE');
  // Follows the checks, so a refused call does not use up the link.
  caller.backend.links.useUp(hyperlink);
  const alias = [...(caller.account.alias ?? []), email];
  // With the primary address a, the alias b and the new address c, a primary c leaves the aliases
  // a and b; otherwise c is just appended.
  const account = save(caller, isPrimary ? withPrimary({ ...caller.account, alias }, email) : { alias });
  return { account, ...(options.next && { hyperlink: options.next }) };
});

on(accountApi.updateEmailAlias, ['LOGIN'], ({ email, mutation }, caller) => {
  const { account, backend, claims } = caller;
  // Only additional addresses pass, which keeps the primary one from being deleted here.
  if (!account.alias?.includes(email)) return refuse('NOT_FOUND');
  if (mutation === 'DELETE') return { account: save(caller, { alias: account.alias.filter((it) => it !== email) }) };
  // The claims contain the e-mail address, so a new primary one needs a newly signed token.
  return { account: save(caller, withPrimary(account, email)), jwt: backend.tokens.sign({ ...claims!, email }) };
});

/** The account keeps its former e-mail address. */
function withPrimary({ alias, email: former }: Account, email: string) {
  // Taking the new address out of the aliases keeps it from being listed twice.
  return { email, alias: [former, ...(alias ?? []).filter((it) => it !== email)] };
}

function providersOf({ providers = [], email }: Account): { readonly providers: readonly ProviderJson[] } {
  return { providers: providers.map((loginVia) => ({ loginVia: loginVia as ReturnType<typeof LoginVia.toJson>, email })) };
}

on(accountApi.listProviders, ['LOGIN'], (_, { account }) => providersOf(account));

on(accountApi.removeProvider, ['LOGIN'], ({ loginVia }, { account, world }) => {
  // Removing a provider that is not listed changes nothing and is no error.
  const changed = { ...account, providers: account.providers?.filter((it) => it !== loginVia) };
  world.account.set(account.id, changed);
  return providersOf(changed);
});

on(accountApi.changePassword, ['LOGIN'], ({ oldPassword, newPassword }, { backend, account, claims }) => {
  if (!isPasswordOf(backend, account, oldPassword)) return refuse('WRONG_PASSWORD');
  // At least 8 characters, not all of them letters from A to Z: "longpassword" is refused,
  // "longpass1" is accepted.
  if (newPassword.length < 8 || /^[A-Za-z]*$/.test(newPassword)) return refuse('INVALID_NEW_PASSWORD');
  // The claims tell which session is to survive the change.
  changePassword(backend, account, claims!, newPassword);
  return {};
});

on(accountApi.sendDeleteAccountVerificationEmail, ['LOGIN'], (_, { backend, account }) => {
  // Only sends the e-mail; the account stays as it is.
  backend.outbox.push({ to: account.email, ...mailIn(account.locale, systemMails.accountDeletion) });
  return {};
});
