/*
 * Holds the wording of a session's chat for each purpose it can have. `SessionChatService` picks
 * an entry by the `chatEngagement` of the lecture. The entries are constant objects, so its
 * `distinctUntilChanged` can drop repeats by comparing references; building them anew for each
 * call would let repeats through. Because the table is a full `Record`, a new value of
 * `ChatEngagement` does not compile until it has its texts here.
 */
import { ChatEngagement } from '@repositories/lecture/read-lecture';

/**
 * `$localize` fills these in once, when the module is loaded, so translations have to be loaded
 * before that.
 */
export interface EngagementTexts {
  readonly title: string;
  /** While nobody has written. */
  readonly empty: { readonly heading: string; readonly text: string };
  readonly placeholder: string;
}

/** What a session's chat says, by what it is for. */
export const engagementTexts: Readonly<Record<ChatEngagement, EngagementTexts>> = {
  [ChatEngagement.COMMENTS]: {
    title: $localize`:@@event_lib.lecture_engagement.title.comments:Comments`,
    empty: {
      heading: $localize`:@@event_lib.lecture_engagement.heading.comments:How do you like this session?`,
      text: $localize`:@@event_lib.lecture_engagement.blurb.comments:Be the first one to submit a comment!`,
    },
    placeholder: $localize`:@@event_lib.lecture_engagement.placeholder.comments:Add a comment`,
  },
  [ChatEngagement.ASK_SPEAKER]: {
    title: $localize`:@@event_lib.lecture_engagement.title.ask_speaker:Ask the speaker`,
    empty: {
      heading: $localize`:@@event_lib.lecture_engagement.heading.ask_speaker:No submissions yet`,
      text: $localize`:@@event_lib.lecture_engagement.blurb.ask_speaker:Be the first one to ask a question!`,
    },
    placeholder: $localize`:@@event_lib.lecture_engagement.placeholder.ask_speaker:Ask a question`,
  },
  [ChatEngagement.PARTICIPANTS]: {
    title: $localize`:@@event_lib.lecture_engagement.title.participants:Participant chat`,
    empty: {
      heading: $localize`:@@chat_lib.blurbs.empty:No messages yet`,
      text: $localize`:@@event_lib.lecture_engagement.blurb.participants:Be the first one to post a message to the group!`,
    },
    placeholder: $localize`:@@event_lib.lecture_engagement.placeholder.participants:Post a message`,
  },
};
