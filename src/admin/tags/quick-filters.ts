import { TranslatedText, type TranslatedTextJson } from '@core/locale/translated-text.api';
import { type CardFields, ownField, translatedField } from '../card/settings-card';
import type { EventSource } from '../frame/console-page';
import type { AdminTable } from '../table/admin-table';

export type QuickFilter = EventSource['filterConfig']['lecture']['quick']['buttons'][number];

interface ButtonJson {
  readonly label?: TranslatedTextJson;
  readonly tags?: readonly string[];
  readonly row?: number;
}

export const jsonOf = ({ labelSource, tags, row }: QuickFilter): ButtonJson => ({ label: labelSource.toJson(), tags, row });

export const newButton = (orgId: string): QuickFilter => ({
  ...{ orgId, tags: [], row: 0 },
  label: undefined,
  labelSource: TranslatedText.makeEmpty(),
});

const keyOf = (button: QuickFilter) => JSON.stringify(jsonOf(button));

/** The list with a button as it was edited, or with a new one at the end. */
export function withButton(
  buttons: readonly QuickFilter[],
  edited: QuickFilter | undefined,
  { label, tags }: ButtonJson,
): readonly QuickFilter[] {
  const fields = { ...(label && { labelSource: TranslatedText.fromJson(label) }), ...(tags && { tags }) };
  const index = edited ? buttons.findIndex((it) => keyOf(it) === keyOf(edited)) : -1;
  const button = { ...(edited ?? newButton('')), ...fields };
  return index < 0 ? [...buttons, button] : buttons.map((it, i) => (i === index ? button : it));
}

export function withoutButton(buttons: readonly QuickFilter[], deleted: QuickFilter): readonly QuickFilter[] {
  return buttons.filter((it) => keyOf(it) !== keyOf(deleted));
}

export function quickFiltersTable(buttons: readonly QuickFilter[], labels: ReadonlyMap<string, string>): AdminTable<QuickFilter> {
  return {
    key: 'QUICK_FILTER_BUTTONS_GRID',
    rowId: (button) => `${buttons.indexOf(button)}`,
    orderOf: (button) => buttons.indexOf(button),
    columns: [
      {
        ...{ id: 'label', title: $localize`:@@org_admin.label_list.label:Label`, width: 280, isTitle: true, isPerLocale: true },
        value: ({ labelSource }, locale) => labelSource.getText(locale),
      },
      {
        ...{ id: 'tags', title: $localize`:@@org_admin.quick_filters.tags:Filters by`, width: 360 },
        value: ({ tags }) => tags.map((tag) => labels.get(tag) ?? tag),
      },
    ],
  };
}

/** `tags` is a template of the page. */
export function buttonFields(hasTags: boolean): CardFields<QuickFilter, ButtonJson> {
  return {
    label: translatedField({
      label: $localize`:@@org_admin.label_list.label:Label`,
      maxlength: 250,
      helpBox: 'QUICK_FILTER_BUTTONS_EDITOR_DIALOG',
      read: ({ labelSource }) => labelSource,
      send: (label) => ({ label }),
    }),
    tags: ownField({
      label: $localize`:@@org_admin.quick_filters.tags:Filters by`,
      isShown: () => hasTags,
      read: ({ tags }): ReadonlySet<string> => new Set(tags),
      send: (tags) => ({ tags: [...tags] }),
    }),
  };
}
