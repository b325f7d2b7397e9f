/*
 * Defines two cards that edit the colour theme of an event: one for the palette, one for light or
 * dark. The fixed roles are built by `roleColor`, which shows a default for a missing colour and
 * sends a change for its role alone. The extra colours are edited and sent as one list.
 */
import { isHexColor } from '@core/values/colors';
import type { OrganizationFields } from '@repositories/organization/organization.api';
import { defaultColors, type ThemeColors } from '@ui-kit/theme/theme';
import { choice, colorField, ownField, settingsCard } from '../../card/settings-card';
import type { EventSource } from '../../frame/console-page';

/**
 * Derived from the event's own type, so that it follows the list's entries if they change.
 */
export type ExtraColor = EventSource['colorTheme']['extra'][number];

/**
 * A name of blanks does not count. The validator below applies this to the whole list: an empty
 * list passes, while one unfinished entry makes the field invalid.
 */
const isComplete = ({ name, color }: ExtraColor) => !!name.trim() && isHexColor(color);

/** A role without a colour follows Mivora's own. Only those that are changed here are sent, and stay as they are from then on. */
function roleColor(role: keyof ThemeColors, label: string, { hint = '', isBeside = false } = {}) {
  // The result is typed to read from an event and to send its fields, which lets the roles share
  // one card with the extra colours.
  return colorField({
    ...{ label, hint, isBeside },
    // The default is for display and is not stored by being shown. If an event has set `primary`
    // alone, `secondary` appears in the default colour.
    read: ({ colorTheme: { color } }: EventSource) => color[role] ?? defaultColors[role],
    // The key is computed, so a change of `warning` sends an object with `warning` in it and does
    // not mention the other roles.
    send: (color): OrganizationFields => ({ colorTheme: { color: { [role]: color } } }),
  });
}

export const colorPaletteCard = settingsCard({
  title: $localize`:@@org_admin.config_lib.color_palette:Colour palette`,
  helpBox: 'COLOR_PALETTE_EDITOR',
  fields: {
    primary: roleColor('primary', $localize`:@@org_admin.colors.primary:Primary`, {
      hint: $localize`:@@org_admin.colors.primary.hint:Buttons, links and what is selected. Emails have their own colour, beside their templates.`,
    }),
    secondary: roleColor('secondary', $localize`:@@org_admin.colors.secondary:Secondary`, { isBeside: true }),
    tertiary: roleColor('tertiary', $localize`:@@org_admin.colors.tertiary:Accent`),
    neutral: roleColor('neutral', $localize`:@@org_admin.colors.neutral:Neutral`, {
      hint: $localize`:@@org_admin.colors.neutral.hint:Gives texts, lines and backgrounds their tinge`,
      isBeside: true,
    }),
    success: roleColor('success', $localize`:@@org_admin.colors.success:Success`),
    warning: roleColor('warning', $localize`:@@org_admin.colors.warning:Warning`, { isBeside: true }),
    error: roleColor('error', $localize`:@@org_admin.colors.error:Error`),
    extra: ownField<readonly ExtraColor[]>({
      heading: $localize`:@@org_admin.colors.extra:More colours`,
      label: $localize`:@@org_admin.colors.extra:More colours`,
      validators: [({ value }) => (value?.every(isComplete) ? null : { incomplete: true })],
      read: ({ colorTheme: { extra } }) => extra,
      // Unlike a role, the list goes out whole: changing one of three colours sends all three, and
      // a removed one is simply absent.
      send: (extra) => ({ colorTheme: { extra } }),
    }),
  },
});

export const colorThemeCard = settingsCard({
  title: $localize`:@@org_admin.config_lib.color_theme:Colour theme`,
  helpBox: 'COLOR_THEME_EDITOR',
  fields: {
    isDark: choice({
      label: $localize`:@@org_admin.colors.theme:Light or dark`,
      choices: [
        { value: 'DEVICE', label: $localize`:@@org_admin.colors.theme.device:User settings` },
        { value: 'DARK', label: $localize`:@@org_admin.colors.theme.dark:Dark` },
        { value: 'LIGHT', label: $localize`:@@org_admin.colors.theme.light:Light` },
      ],
      // The check for undefined has to come first, since undefined is also falsy and would
      // otherwise be shown as LIGHT. True becomes DARK and false LIGHT.
      read: ({ colorTheme: { isDark } }) => (isDark === undefined ? 'DEVICE' : isDark ? 'DARK' : 'LIGHT'),
      // Null gives the choice back to each user.
      send: (mode) => ({ colorTheme: { isDark: mode === 'DEVICE' ? null : mode === 'DARK' } }),
    }),
  },
});
