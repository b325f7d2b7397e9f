/*
 * Builds the phone headers of an open chat and of the page about its person or group, as plain
 * objects without state. Both builders begin with what is least known: no view gives little more
 * than the back button, an unavailable chat gets a fixed title, and only then are the chat's own
 * fields read. The call and star buttons come from helpers that return an array of one or none, so
 * that either header can spread them among its buttons. Buttons carry their events as data, and
 * the component that shows the header decides who handles them.
 */
import { ChatType } from '@core/ids/chat-id';
import { chatCallLabel } from '@features/chat/shared/actions/chat-call-status';
import type { ChatIdentity } from '@features/chat/shared/names/chat-name.service';
import type { CardId } from '@features/participants/shared/card-id.service';
import { favoriteMobileHeaderButton, menuMobileHeaderButton, videoCallMobileHeaderButton } from '@navigation/mobile/mobile-header-button';
import type { MobileHeader } from '@navigation/mobile/show-mobile-header';
import type { ActionSheetAction } from '@ui-kit/action-sheet/action-sheet.component';
import type { ChatFilterEvent, ChatFilterView } from './chat-filter.view-model';
import type { InboxChatEvent, InboxChatView } from './inbox-chat.view-model';
import type { InboxProfileEvent } from './inbox-profile.view-model';

const back: MobileHeader<{ readonly type: 'GO_BACK' }> = { showGoBackButton: true, backEvent: { type: 'GO_BACK' } };
/**
 * This text is looked up once, when the module is loaded, so the translations have to be in place
 * by then. The labels inside the functions are looked up at each call.
 */
const unavailable = { ...back, title: $localize`:@@chats:Chats` };

/** Says which chat it is, and leads back. */
export function chatIdentityHeader({ title, picture }: ChatIdentity): typeof back {
  // A symbol becomes an icon. Everything else takes the photo branch, where a missing picture
  // leaves the url undefined.
  return { ...back, title, ...(picture?.kind === 'SYMBOL' ? { svgIcon: { name: picture.icon } } : { photo: picture?.url }) };
}

type ChatEvent = InboxChatEvent | ChatFilterEvent;
/**
 * The menu's actions are limited to `ChatEvent`, which leaves out OPEN_MENU, so an action cannot
 * open a further menu.
 */
export type MobileChatEvent =
  ChatEvent | { readonly type: 'OPEN_MENU'; readonly title: string; readonly actions: readonly ActionSheetAction<ChatEvent>[] };

/** The header of an open chat on a phone. Most of its actions are in a menu, as the name needs the space. */
export function mobileChatHeader(view?: InboxChatView, filter?: ChatFilterView): MobileHeader<MobileChatEvent> {
  // Nothing is known about the chat yet, so the title stays blank instead of saying that the chat
  // is unavailable.
  if (!view) return { ...back, title: '' };
  if (view.isUnavailable) return unavailable;
  const { chatId, header, hasProfile } = view;
  // The filter is chosen inside the menu, so the dot is what shows in the header that one is set.
  const menu = menuMobileHeaderButton({ hasDot: !!filter?.blurbFilter });
  return {
    ...chatIdentityHeader(header),
    subtitle: header.secondLine,
    badge: header.badge,
    titleEvent: hasProfile ? { type: 'OPEN_PROFILE', chatId } : undefined,
    rightButtons: [...callOf(view), { ...menu, event: { type: 'OPEN_MENU', title: header.title, actions: menuOf(view) } }],
  };
}

/**
 * Only the filter is there in every case. Without search and favourite but with settings, for
 * example, the list is filter, then settings.
 */
function menuOf(view: OpenChat): readonly ActionSheetAction<ChatEvent>[] {
  const { chatId, canSearch, hasSettings } = view;
  const search = { label: $localize`:@@inbox_lib.search.in_chat:Search in this chat`, icon: 'kiv-search' };
  const filter = { label: $localize`:@@chat_lib.filter.title:Filter messages`, icon: 'kiv-filter' };
  const settings = { label: $localize`:@@inbox_lib.chat_settings.title:Chat settings`, icon: 'kiv-settings' };
  return [
    ...(canSearch ? [{ ...search, event: { type: 'SEARCH', chatId } as const }] : []),
    { ...filter, event: { type: 'CHOOSE_FILTER' } },
    ...starOf(view).map(({ label, iconName, isActive, event }) => ({ label, icon: iconName, isSelected: isActive, event })),
    ...(hasSettings ? [{ ...settings, event: { type: 'OPEN_SETTINGS', chatId } as const }] : []),
  ];
}

/** The header of the page about a chat's other person or group, which shows the name itself. `cardId` is that of the person. */
export function mobileProfileHeader(view?: InboxChatView, cardId?: CardId | false): MobileHeader<InboxChatEvent | InboxProfileEvent> {
  if (!view) return back;
  if (view.isUnavailable) return unavailable;
  const fullName = view.header.title;
  const title = view.chatId.chatType === ChatType.GROUP ? $localize`:@@screens.group:Group` : fullName;
  // Undefined and false both leave the menu out, as there is no card id to put into its event.
  const menu = cardId ? [{ ...menuMobileHeaderButton(), event: { type: 'OPEN_PERSON_MENU', cardId, fullName } as const }] : [];
  return { ...back, title, hasOwnHeading: true, rightButtons: [...callOf(view), ...starOf(view), ...menu] };
}

/**
 * The helpers read fields that only this variant is sure to have, so the builders must rule out an
 * unavailable chat before calling them.
 */
type OpenChat = Extract<InboxChatView, { readonly isUnavailable: false }>;

function callOf({ call, chatId }: OpenChat) {
  if (!call) return [];
  // A call in the state 'RUNNING' gets a dot and 'BUSY' disables the button. Other states differ
  // only in the label.
  const button = videoCallMobileHeaderButton({ label: chatCallLabel(call), hasDot: call === 'RUNNING', disabled: call === 'BUSY' });
  return [{ ...button, event: { type: 'CALL' as const, chatId } }];
}

function starOf({ favorite }: OpenChat) {
  if (!favorite) return [];
  const { orgProfileId, isActive } = favorite;
  const button = favoriteMobileHeaderButton({ label: $localize`:@@inbox_lib.chat_header.favorite:Favourite`, isActive });
  // The event names the state that is wanted, not a toggle: while `isActive` is true, it asks for
  // `isFavorite` false.
  return [{ ...button, event: { type: 'MARK_FAVORITE' as const, orgProfileId, isFavorite: !isActive } }];
}
