/*
 * Holds the list logic of the quick filters, apart from the component. Stored buttons have no ids,
 * so identified derives them from the content that buttonJson gives; editing and deleting then
 * look a button up by that id in the latest list. Both return a new list, or undefined when the id
 * is gone, and the caller has to treat undefined as a conflict. The table and the form fields
 * describe the same buttons for display and for the dialog.
 */
import { TranslatedText, type TranslatedTextJson } from '@core/locale/translated-text.api';
import { type CardFields, ownField, translatedField } from '../card/settings-card';
import type { EventSource } from '../frame/console-page';
import type { AdminTable } from '../table/admin-table';

type StoredButton = EventSource['filterConfig']['lecture']['quick']['buttons'][number];
export type QuickFilter = StoredButton & { readonly id: string };

interface ButtonJson {
  readonly label?: TranslatedTextJson;
  readonly tags?: readonly string[];
  readonly row?: number;
}

/**
 * Serves both as what is sent and as the basis of the ids. The id and orgId are left out, so a
 * button gives the same text before and after identified. A further field here would also change
 * what counts as the same button.
 */
export const buttonJson = ({ labelSource, tags, row }: StoredButton): ButtonJson => ({ label: labelSource.toJson(), tags, row });

export const newButton = (orgId: string): QuickFilter => ({
  ...{ id: '', orgId, tags: [], row: 0 },
  label: undefined,
  labelSource: TranslatedText.makeEmpty(),
});

/** They are stored without ids. These stay the same while others come, go or move. */
export function identified(buttons: readonly StoredButton[]): readonly QuickFilter[] {
  // The text covers label, tags and row, so a change to one of them gives the button another id.
  const keys = buttons.map((button) => JSON.stringify(buttonJson(button)));
  // The number counts equal buttons further up, which keeps the ids unique: two identical ones end
  // in 0 and 1. Different buttons in between do not count, so moving them changes no id.
  return buttons.map((button, i) => ({ ...button, id: `${keys[i]} ${keys.slice(0, i).filter((key) => key === keys[i]).length}` }));
}

/** The list with a button as it was edited, or with a new one at the end. Undefined if others have changed or deleted that button. */
export function withButton(
  buttons: readonly QuickFilter[],
  edited: QuickFilter | undefined,
  { label, tags }: ButtonJson,
): readonly QuickFilter[] | undefined {
  // A field that is missing adds nothing to the object, so the edited button keeps its former
  // value. An empty list of tags is not missing and does replace the former tags.
  const fields = { ...(label && { labelSource: TranslatedText.fromJson(label) }), ...(tags && { tags }) };
  // The empty id and orgId do no harm here, as buttonJson leaves both out before the list is sent.
  if (!edited) return [...buttons, { ...newButton(''), ...fields }];
  return replaced(buttons, edited, [{ ...edited, ...fields }]);
}

/** The same for a button that is deleted. */
export const withoutButton = (buttons: readonly QuickFilter[], deleted: QuickFilter) => replaced(buttons, deleted, []);

/**
 * The check comes first because flatMap alone would return an unchanged list for an unknown id,
 * and the caller would take that for success. With one button in by it is replaced at its place;
 * with an empty array it disappears.
 */
function replaced(buttons: readonly QuickFilter[], { id }: QuickFilter, by: readonly QuickFilter[]): readonly QuickFilter[] | undefined {
  return buttons.some((it) => it.id === id) ? buttons.flatMap((it) => (it.id === id ? by : it)) : undefined;
}

export function quickFiltersTable(buttons: readonly QuickFilter[], labels: ReadonlyMap<string, string>): AdminTable<QuickFilter> {
  return {
    key: 'QUICK_FILTER_BUTTONS_GRID',
    rowId: ({ id }) => id,
    // The order is the place in the list and not the field row, in line with reorder, which sets
    // buttons by their index.
    orderOf: ({ id }) => buttons.findIndex((it) => it.id === id),
    columns: [
      {
        ...{ id: 'label', title: $localize`:@@org_admin.label_list.label:Label`, width: 280, isTitle: true, isPerLocale: true },
        // The text in all its languages is handed over, as the column is marked as isPerLocale.
        value: ({ labelSource }) => labelSource,
      },
      {
        ...{ id: 'tags', title: $localize`:@@org_admin.quick_filters.tags:Filters by`, width: 360 },
        // A button may still name a tag that has no label any more. It then shows a substitute
        // text instead of the bare id.
        value: ({ tags }) => tags.map((tag) => labels.get(tag) ?? $localize`:@@paged_select_lib.not_available:Not available`),
      },
    ],
  };
}

/** `tags` is a template of the page. */
export const buttonFields: CardFields<QuickFilter, ButtonJson> = {
  label: translatedField({
    label: $localize`:@@org_admin.label_list.label:Label`,
    required: true, // the programme leaves out buttons without one
    maxlength: 250,
    helpBox: 'QUICK_FILTER_BUTTONS_EDITOR_DIALOG',
    read: ({ labelSource }) => labelSource,
    send: (label) => ({ label }),
  }),
  tags: ownField({
    label: $localize`:@@org_admin.quick_filters.tags:Filters by`,
    // A set for choosing, which also drops duplicates; send turns it back into an array, since
    // JSON would write a set as an empty object.
    read: ({ tags }): ReadonlySet<string> => new Set(tags),
    send: (tags) => ({ tags: [...tags] }),
  }),
};
