/*
 * Builds the onboarding questions of three events as plain objects at load time. Each entry goes
 * through `question`, which ties the allowed settings to the kind named in its first argument and
 * keeps the texts in English and German under `Source` names. The order within each array is the
 * order in which the questions are listed for that event. Keyword questions refer to keywords by
 * id, either to the whole shared list or to a few ids written out by hand.
 */
import type { OnboardFormJson } from '../../../src/repositories/organization/onboard-form';
import { keywords, keywordSections, type Texts, texts } from '../../world/words';

type Kind = OnboardFormJson['kind'];
/**
 * Picks the variant of `OnboardFormJson` whose `kind` is `K`, then drops `kind`, which `question`
 * sets itself, and the four texts, which are passed as sources instead. For
 * 'OnboardFormMultiKeyword', settings such as `target`, `keywords`, `countMax` and `writein`
 * remain.
 */
type Settings<K extends Kind> = Omit<Extract<OnboardFormJson, { readonly kind: K }>, 'kind' | 'title' | 'text' | 'local' | 'remote'>;

/**
 * `K` is inferred from the first argument, so the compiler checks the settings of each call
 * against that one kind. The title is required, while the other three texts may be left out.
 */
function question<K extends Kind>(
  kind: K,
  titleSource: Texts,
  settings: Settings<K> & { readonly textSource?: Texts; readonly localSource?: Texts; readonly remoteSource?: Texts },
) {
  // The cast through `unknown` switches off the compiler's check of the result, which carries
  // `titleSource` where the declared type has `title`. The `satisfies` at the end of `questions`
  // therefore proves little about a single question; the parameter types above do that work.
  return { kind, titleSource, ...settings } as unknown as OnboardFormJson;
}

const offer = texts('What I offer', 'Was ich biete');
const search = texts('What I am looking for', 'Was ich suche');
/**
 * One array shared by four questions, so changing it in place would change all of them. A new
 * keyword reaches these questions by itself, but not the checkbox and single keyword questions,
 * whose ids are listed by hand.
 */
const all = keywords.map(({ id }) => id);

/** What people are asked when they join an event. Together, the events ask every kind of question. */
export const questions = {
  expo: [
    question('OnboardFormCategory', texts('What fits you best?', 'Was passt am besten zu Ihnen?'), { allowChange: true }),
    question('OnboardFormMultiKeyword', offer, { target: 'SKILLS', keywords: all, countMax: 3, writein: 'own-offer' }),
    question('OnboardFormMultiKeyword', search, { target: 'SEEKING', keywords: all, countMax: 3, writein: 'own-search' }),
    question('OnboardFormVisitDays', texts('When I am here', 'Wann ich da bin'), {}),
    question('OnboardFormText', texts('Why I am here', 'Warum ich hier bin'), {}),
    question('OnboardFormGeoRegion', texts('Where I work', 'Wo ich arbeite'), {}),
  ],
  summit: [
    question('OnboardFormLocalOrRemote', texts('How I take part', 'Wie ich teilnehme'), {
      allowChange: true,
      textSource: texts('Whatever happens in the halls is streamed as well.', 'Was in den Hallen geschieht, wird auch übertragen.'),
      localSource: texts('I come to Bremen', 'Ich komme nach Bremen'),
      remoteSource: texts('I watch online', 'Ich sehe online zu'),
    }),
    question('OnboardFormHierarchicalKeyword', offer, {
      target: 'SKILLS',
      keywords: all,
      sections: keywordSections.map(({ id, keywords }) => ({ title: id, keywords })),
      countMax: 3,
    }),
    question('OnboardFormCheckbox', search, {
      target: 'SEEKING',
      keywords: ['harbours', 'cold-chain', 'charging', 'routing', 'data', 'funding'],
      countMin: 1,
      countMax: 3,
    }),
    question('OnboardFormTopics', texts('What I want to hear about', 'Wovon ich hören möchte'), {}),
    question('OnboardFormVisitDays', texts('When I am here', 'Wann ich da bin'), {}),
    question('OnboardFormRemoteDays', texts('When I watch online', 'Wann ich online zusehe'), {}),
    question('OnboardFormMeet', texts('Will you join the pilot on a tour of the harbour?', 'Fahren Sie mit der Lotsin durch den Hafen?'), {
      meet: ['summit4'],
    }),
    question('OnboardFormSocial', texts('Where to find me', 'Wo man mich findet'), {}),
  ],
  forum: [
    question('OnboardFormMultiKeyword', offer, { target: 'SKILLS', keywords: all, countMax: 3 }),
    question('OnboardFormSingleKeyword', search, {
      target: 'SEEKING',
      keywords: ['kerb', 'data', 'lockers', 'funding'],
      writein: 'own-search',
    }),
    question('OnboardFormFreeBusy', texts('When to call me', 'Wann man mich anrufen kann'), {}),
    question('OnboardFormPortfolio', texts('Papers worth reading', 'Lesenswerte Unterlagen'), {
      textSource: texts('Share a plan, a study or a talk with the others.', 'Teilen Sie einen Plan, eine Studie oder einen Vortrag.'),
    }),
    question('OnboardFormGallery', texts('Pictures of your kerb', 'Bilder von Ihrem Bordstein'), {
      textSource: texts('What does it look like where you load and unload?', 'Wie sieht es aus, wo Sie laden und entladen?'),
    }),
  ],
} satisfies Readonly<Record<string, readonly OnboardFormJson[]>>;
