import { call } from '@core/requests/call';
import { reasonEnum } from '@core/requests/reason-enum';

/**
 * The form that a link opens: what somebody says about themselves as a speaker, or the exhibitors that they work for. WYSIWYG: these are
 * edited on their own pages.
 */
export type FormLinkType = 'SPEAKER' | 'EDIT_VENDOR' | 'EDIT_VENDOR_WYSIWYG';

/** For organisers, who pass the links on. */
export const formLinkApi = {
  read: call<{ readonly linkType: FormLinkType; readonly orgId: string; readonly profileId: string }, { readonly link: string }>()({
    url: '/api/v1/config/form-link/read',
    log: 'Read form link',
    reasonEnum: reasonEnum('ReadFormLinkReason'),
    payload: ['link'],
  }),
};
