import type { Locator, Page } from '@playwright/test';

/** A form, and how to get there. `scope` in its functions is the dialog, or the page without one. */
export interface FormRow {
  /** The URL after "#" of the form, or of the screen that opens it. */
  readonly address: string;
  /** What to press there, by the names of buttons, links or menu items. */
  readonly press?: readonly (string | RegExp)[];
  /** The label of a text field; by default the first one. */
  readonly field?: string | RegExp;
  /** For forms without a text field: what the user changes there. */
  readonly change?: (scope: Locator, page: Page) => Promise<unknown>;
  /** For a form that the other device does not have. */
  readonly only?: 'desktop' | 'phone';
}

/** Every form of the app in which something can be lost, by who fills it in. */
export const forms: Readonly<Record<string, Readonly<Record<string, FormRow>>>> = {
  olga: {
    'a new post': { address: '/org/expo/news/create/TEXT' },
    'a post': { address: '/org/expo/news/edit/post4' },
    'a settings card': { address: '/org/expo/admin/general/settings', only: 'desktop' },
  },
};
