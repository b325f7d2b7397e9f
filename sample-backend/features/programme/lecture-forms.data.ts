import { subHours } from 'date-fns';
import type { LectureFormJson } from '../../../src/repositories/lecture-form/lecture-form.api';

/** Changes by speakers that no organiser has approved yet. */
export const makeLectureForms = (now: number): readonly (LectureFormJson & { readonly id: string; readonly orgId: string })[] => [
  {
    id: 'session8',
    orgId: 'expo',
    eventId: 'session8',
    mtime: subHours(now, 3).getTime(),
    editor: 'sam',
    name: {
      EN_US: 'The quiet lorry: what I would do differently',
      DE_DE: 'Der leise Lastwagen: was ich anders machen würde',
    },
    needsApproval: true,
  },
];
