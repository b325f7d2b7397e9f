import { log } from '@core/log/logger';
import { type EnumValue, stringEnum } from '@core/values/string-enum';
import { Course } from './course';
import { count, flag, type JsonOf, list, object, oneOf, optionalText, text, texts, type ValueOf } from '../json-fields';

/** Where chosen keywords go: to what participants offer, to what they seek, or to both. */
export const KeywordTarget = stringEnum('KeywordTarget', ['SKILLS', 'SEEKING', 'BOTH']);
export type KeywordTarget = EnumValue<typeof KeywordTarget>;

const keywordFields = {
  keywords: texts,
  /** The keywords that are selected initially. */
  preselect: texts,
  target: oneOf(KeywordTarget, KeywordTarget.SKILLS),
  /** The key of a keyword that participants add themselves, if they may. */
  writein: optionalText,
  color: (json = '#000000') => json,
  weight: count,
};
/** How many keywords must and may be chosen. */
const countedFields = { ...keywordFields, countMin: count, countMax: count };
const sections = list(object({ title: text, keywords: texts }));
const plain = object({});
/** Whether somebody who has chosen before may choose again. */
const allowChange = flag;

/** What an event can ask of those who join. */
const kinds = {
  OnboardFormSingleKeyword: object(keywordFields),
  OnboardFormMultiKeyword: object(countedFields),
  OnboardFormCheckbox: object(countedFields),
  OnboardFormHierarchicalKeyword: object({ ...countedFields, sections }, (form) => {
    const titles = new Map(form.sections.flatMap(({ title, keywords }) => [title, ...keywords].map((keyword) => [keyword, title])));
    return {
      /** The title of the section that a keyword is in; for a title, the title itself. */
      firstLevel: (keyword: string) => titles.get(keyword),
    };
  }),
  OnboardFormCategory: object({ allowChange }),
  OnboardFormLocalOrRemote: object({ allowChange, text, local: text, remote: text }),
  OnboardFormText: plain,
  OnboardFormVisitDays: plain,
  OnboardFormRemoteDays: plain,
  OnboardFormTopics: plain,
  /** The regions in which participants look for contacts, and their country. */
  OnboardFormGeoRegion: plain,
  OnboardFormSocial: plain,
  OnboardFormFreeBusy: plain,
  /** Opts in to meetings, on site and by phone. */
  OnboardFormMeet: object({ meet: texts, meetPhone: texts }),
  OnboardFormPortfolio: object({ text }),
  OnboardFormGallery: object({ text }),
};

let lastId = 0;

const common = object(
  {
    title: text,
    /** The categories of participants that are asked; everybody when absent. */
    when: (json?: readonly string[]) => json,
    isPrivate: flag,
  },
  ({ when }, orgId) => ({
    /** A new id each time that the form is read from JSON. */
    id: `o${lastId++}`,
    orgId,
    isShownTo: (category: string) => !when || when.includes(category),
  }),
);

type Kinds = typeof kinds;
export type OnboardFormJson = { [K in keyof Kinds]: { readonly kind: K } & JsonOf<typeof common> & JsonOf<Kinds[K]> }[keyof Kinds];
export type OnboardFormField = { [K in keyof Kinds]: { readonly kind: K } & ValueOf<typeof common> & ValueOf<Kinds[K]> }[keyof Kinds];

function onboardFormField(json: OnboardFormJson, orgId: string): OnboardFormField | undefined {
  const { kind } = json;
  if (!Object.hasOwn(kinds, kind)) return undefined;
  return { kind, ...common(json, orgId), ...kinds[kind](json, orgId) } as OnboardFormField;
}

/** What is known of the participant when the forms are chosen. */
export interface ProfileConstraint {
  readonly category?: string;
  readonly course?: Course;
  /** The participant has joined before. */
  readonly isExisting?: boolean;
}

/** The forms of an event in their order. */
export class OnboardFormCollection {
  readonly localOrRemote: boolean;

  constructor(readonly forms: readonly OnboardFormField[]) {
    this.localOrRemote = forms.some((form) => form.kind === 'OnboardFormLocalOrRemote');
  }

  /** The forms for a participant, who may just have chosen a category. */
  forProfile(constraint: ProfileConstraint, category = constraint.category): readonly OnboardFormField[] {
    return this.deprecatedForCategory(constraint.category, category, constraint);
  }

  deprecatedForCategory(
    initialCategory: string | undefined,
    category: string | undefined,
    constraint: ProfileConstraint,
  ): readonly OnboardFormField[] {
    return this.forms.filter((form) => {
      const obstacle = obstacleTo(form, !!initialCategory, constraint);
      if (obstacle) log.debug('onboarding form left out:', form.kind, obstacle);
      return !obstacle && (!form.when || (!!category && form.isShownTo(category)));
    });
  }
}

function obstacleTo(form: OnboardFormField, hasCategory: boolean, { course, isExisting }: ProfileConstraint): string | undefined {
  if (form.kind === 'OnboardFormLocalOrRemote' && course !== Course.HYBRID) return 'not hybrid';
  const hasChosen = (form.kind === 'OnboardFormCategory' && hasCategory) || (form.kind === 'OnboardFormLocalOrRemote' && isExisting);
  return hasChosen && !form.allowChange ? 'not allowed to change' : undefined;
}

/** Forms that this version does not know are left out. */
export const readOnboardForm = list(onboardFormField, 'onboarding form');

export const onboardForm = (json: readonly OnboardFormJson[] | undefined, orgId: string) =>
  new OnboardFormCollection(readOnboardForm(json, orgId));
