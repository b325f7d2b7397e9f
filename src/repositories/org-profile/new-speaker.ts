import type { NewSpeaker, SpeakerChanges } from './org-profile.api';

/**
 * What creates a person: the fields that are given, as an update would send them, and the defaults of all others. Whether it is a speaker is left
 * to the update that follows.
 */
export function newSpeaker(orgId: string, { isSpeaker: _, deletePhoto: __, ...given }: SpeakerChanges): NewSpeaker {
  return {
    orgId,
    ...{ firstName: '', lastName: '', email: null, locale: 'EN_US', country: null, category: null, note: '' },
    ...{ jobTitle: {}, companyName: {}, location: {}, bio: {}, bioIsMarkdown: true },
    ...{ website: '', facebook: '', twitter: '', linkedin: '', xing: '', instagram: '' },
    ...{ tickets: [], badges: [], customData: [] },
    ...{ isPublished: false, isHighlight: false, isVip: false, isPhotoLocked: false },
    ...given,
  };
}
