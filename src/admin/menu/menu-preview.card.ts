/*
 * Builds a settings card from the tabs of an event, with made-up values in its fields. `fieldsOf`
 * chooses the fields by the kind of each tab, and `menuPreviewCard` merges them into one record.
 * Every `read` but that of a tab without settings takes its value from `sample`, and every `send`
 * gives an empty object, so no input ends up in a request.
 */
import type { ValidatorFn } from '@angular/forms';
import { Locale } from '@core/locale/locale.api';
import { TranslatedText } from '@core/locale/translated-text.api';
import { log } from '@core/log/logger';
import type { OrgMenuItem } from '@navigation/menu/org-menu-items';
import { OrgMenuState } from '@repositories/organization/org-menu-state';
import { of } from 'rxjs';
import { type CardFields, colorField, settingsCard, type SettingsCard, textField, toggle, translatedField } from '../card/settings-card';

/** The settings of the tabs that the preview has fields for. */
interface MenuCards {
  readonly isProgramTabEnabled: boolean;
  readonly programTabName: TranslatedText;
  readonly programTabColor: string;
  readonly anonymousAccess: boolean;
  readonly isParticipantsTabEnabled: boolean;
  readonly participantsTabName: TranslatedText;
  readonly participantsTabColor: string;
  readonly isAllParticipantsSubmenuTabEnabled: boolean;
  readonly isBestMatchesSubmenuTabEnabled: boolean;
  readonly bestMatchesSubmenuTabName: TranslatedText;
  readonly isSpeakersModeratorsSubmenuTabEnabled: boolean;
  readonly speakersModeratorsSubmenuTabName: TranslatedText;
}

/**
 * `object` stands for what is sent. As that is empty for each field, it needs no closer type.
 */
type Fields = CardFields<MenuCards, object>;

/**
 * Fills one language only, whatever language the page is shown in.
 */
const german = (text: string) => TranslatedText.makeSingle(Locale.DE_DE, text);

const sample: MenuCards = {
  isProgramTabEnabled: true,
  programTabName: german('Agenda'),
  programTabColor: '#ff0000',
  anonymousAccess: true,
  isParticipantsTabEnabled: true,
  participantsTabName: german('Teilnehmer'),
  participantsTabColor: '#ff0000',
  isAllParticipantsSubmenuTabEnabled: true,
  isBestMatchesSubmenuTabEnabled: true,
  bestMatchesSubmenuTabName: german('Best Matches'),
  isSpeakersModeratorsSubmenuTabEnabled: true,
  speakersModeratorsSubmenuTabName: german('Speakers und Moderatoren'),
};

/**
 * A text of nothing but spaces counts as empty. A value of null passes, because the optional call
 * then gives `undefined`.
 */
const hasText: ValidatorFn = ({ value }) => ((value as TranslatedText | null)?.trim().isEmpty() ? { required: true } : null);

const nothingToSend = () => ({});
/**
 * Use it with the names of boolean settings only. The type accepts any key of `MenuCards`, and
 * `!!` would turn a text or a colour into true.
 */
const flag = (name: keyof MenuCards, label: string, heading?: string) =>
  toggle<MenuCards, object>({ label, heading, read: (from) => !!from[name], send: nothingToSend });
/**
 * The cast hides the type of the setting, so `name` has to be one that holds a `TranslatedText`;
 * the compiler does not notice a wrong one.
 */
const nameOf = (name: keyof MenuCards, label: string) =>
  translatedField<MenuCards, object>({ label, validators: [hasText], read: (from) => from[name] as TranslatedText, send: nothingToSend });
const colorOf = (name: keyof MenuCards) =>
  colorField<MenuCards, object>({
    label: $localize`:@@org_admin.menu_edit.color:Tab colour`,
    // The template string is there for the type, as `name` could be any setting. A colour such as
    // #ff0000 comes out unchanged.
    read: (from) => `${from[name]}`,
    send: nothingToSend,
  });

const shown = $localize`:@@org_admin.menu_edit.shown:Show this tab`;
const tabName = $localize`:@@org_admin.menu_edit.name:Tab name`;

/**
 * Each name stands twice: as the key of the field in the card and as the setting that is read from
 * `sample`. Change both together. Only the first field gets the heading, so that it stands once
 * above the group.
 */
const programFields = (heading: string): Fields => ({
  isProgramTabEnabled: flag('isProgramTabEnabled', shown, heading),
  anonymousAccess: flag('anonymousAccess', $localize`:@@org_admin.menu_edit.anonymous:Open to visitors without an account`),
  programTabName: nameOf('programTabName', tabName),
  programTabColor: colorOf('programTabColor'),
});

/**
 * The list of all participants has a switch but no name to edit; the other two submenus have both.
 * The names are always there, whatever the switches say.
 */
const participantsFields = (heading: string): Fields => ({
  isParticipantsTabEnabled: flag('isParticipantsTabEnabled', shown, heading),
  isAllParticipantsSubmenuTabEnabled: flag(
    'isAllParticipantsSubmenuTabEnabled',
    $localize`:@@org_admin.menu_edit.all_participants:Show all participants`,
  ),
  isBestMatchesSubmenuTabEnabled: flag(
    'isBestMatchesSubmenuTabEnabled',
    $localize`:@@org_admin.menu_edit.best_matches:Show the best matches`,
  ),
  isSpeakersModeratorsSubmenuTabEnabled: flag(
    'isSpeakersModeratorsSubmenuTabEnabled',
    $localize`:@@org_admin.menu_edit.speakers:Show speakers and moderators`,
  ),
  participantsTabName: nameOf('participantsTabName', tabName),
  participantsTabColor: colorOf('participantsTabColor'),
  bestMatchesSubmenuTabName: nameOf(
    'bestMatchesSubmenuTabName',
    $localize`:@@org_admin.menu_edit.best_matches_name:Name of the best matches`,
  ),
  speakersModeratorsSubmenuTabName: nameOf(
    'speakersModeratorsSubmenuTabName',
    $localize`:@@org_admin.menu_edit.speakers_name:Name of speakers and moderators`,
  ),
});

/** A tab without settings of its own. */
const otherFields = (heading: string, index: number): Fields => ({
  [`tab${index}`]: textField<MenuCards, object>({
    ...{ heading, label: tabName, isReadOnly: true },
    hint: $localize`:@@org_admin.menu_edit.no_settings:The preview has no settings for this tab.`,
    // Shows the label of the tab itself, since `sample` has no entry for it.
    read: () => heading,
    send: nothingToSend,
  }),
});

function fieldsOf({ networkMenu, label }: OrgMenuItem, index: number): Fields {
  // The fields of these two kinds have fixed names, and the merge keeps one field for each name.
  switch (networkMenu.orgMenu) {
    case OrgMenuState.LECTURES:
      return programFields(label);
    case OrgMenuState.PARTICIPANTS:
      return participantsFields(label);
    // `index` is the position among all tabs and keeps the names apart: two such tabs at the
    // positions 1 and 3 become `tab1` and `tab3`, and neither replaces the other in the merge.
    default:
      return otherFields(label, index);
  }
}

/** The tabs of the event in their order, with sample values. Nothing is read from the event or saved. */
export function menuPreviewCard(tabs: readonly OrgMenuItem[]): SettingsCard<MenuCards, object> {
  // Without tabs, the merge gives an empty object and the card has no fields.
  return settingsCard<MenuCards, object>({
    title: $localize`:@@org_admin.menu_edit.tabs:Event tabs`,
    fields: Object.assign({}, ...tabs.map(fieldsOf)) as Fields,
    // The sample is there at once and cannot fail, so `retry` has nothing to do.
    source: () => () => ({ stored: of(sample), retry: () => undefined }),
    // Answers with `ERROR`, although nothing went wrong, so that the input is not reported as
    // saved. The message tells why.
    save: () => () => {
      log.debug('submit click');
      return of({ status: 'ERROR', message: $localize`:@@org_admin.menu_edit.not_saved:This is a preview: nothing was saved.` });
    },
  });
}
