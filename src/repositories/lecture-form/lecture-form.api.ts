import { TranslatedText, type TranslatedTextJson } from '@core/locale/translated-text.api';
import { type ById, call } from '@core/requests/call';
import { reasonEnum } from '@core/requests/reason-enum';
import { CustomDataCollection } from '../organization/custom-field/custom-data';
import type { CustomData } from '../organization/custom-field/custom-field.api';
import { date, fileAddress, flag, type JsonOf, object, optionalText } from '../json-fields';
import { purchaseReference, type PurchaseReferenceJson } from '../purchase/purchase';
import { type LecturePartCollectionJson, lectureParts } from './lecture-parts';

const optionalTexts = (json?: TranslatedTextJson) => json && TranslatedText.fromJson(json);

/** What speakers and exhibitors propose for a session; absent where they leave it as it is. */
export const readLectureForm = object(
  {
    /** The account id of the last editor. */
    editor: optionalText,
    name: optionalTexts,
    description: optionalTexts,
    descriptionHtml: optionalText,
    descriptionIsMarkdown: (json?: boolean) => json,
    topics: (json?: readonly string[]) => json,
    customData: (json?: readonly CustomData[]) => json && CustomDataCollection.fromJson(json),
    backgroundImage: fileAddress,
    partCollection: (json: LecturePartCollectionJson | undefined, orgId) => json && lectureParts.source(json, orgId),

    /** The session is published. */
    isPublished: flag,
    /** It holds changes that no organiser has approved. */
    needsApproval: flag,
    isTechRequirementsEnabled: flag,
    isDeckEnabled: flag,
    extId: optionalText,
    /** Set for a session that an exhibitor has bought. */
    purchase: (json?: PurchaseReferenceJson) => json && purchaseReference(json),
    purchaseTime: date,
  },
  ({ editor }) => ({ isPristine: !editor }),
);

export type LectureFormJson = JsonOf<typeof readLectureForm> & { readonly eventId: string; readonly mtime: number };

export const lectureFormApi = {
  names: { id: 'eventId', byId: 'formById' },
  read: call<{ readonly orgId: string; readonly eventIdList: readonly string[] }, { readonly formById: ById<LectureFormJson> }>()({
    url: '/api/v1/org/lecture/form/read',
    log: 'Read lecture forms',
    reasonEnum: reasonEnum('ReadLectureFormReason'),
    payload: ['formById'],
  }),
};
