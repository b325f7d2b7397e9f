import type { OnboardFormField } from '@repositories/organization/onboard-form';
import type { OrganizationModel } from '@repositories/organization/organization.service';
import type { OrgProfileModel } from '@repositories/org-profile/org-profile.service';

/** A keyword of a person, as a tag. */
export interface KeywordTag {
  readonly keyword: string;
  readonly label: string;
  /** It fits the user. */
  readonly isMatch: boolean;
  /** The colour that organisers have picked for the keyword. */
  readonly color?: string;
}

/** What a person has written in place of the keywords of a question. */
export interface WriteInKeyword {
  /** The question's key. */
  readonly key: string;
  readonly label: string;
}

type Organization = Pick<OrganizationModel, 'keywordLabels' | 'keywordColors'>;

/** The tags of keywords that fit the user, then of others. Keywords without a label are left out. */
export function keywordTags(
  filled: readonly string[],
  outlined: readonly string[],
  writeIn: WriteInKeyword | undefined,
  organization: Organization | undefined,
): readonly KeywordTag[] {
  if (!organization) return [];
  const { keywordLabels, keywordColors } = organization;
  const tag = (keyword: string, label: string | undefined, isMatch: boolean): readonly KeywordTag[] =>
    label ? [{ keyword, label, isMatch, color: keywordColors.get(keyword) }] : [];
  return [
    ...filled.flatMap((it) => tag(it, keywordLabels.get(it), true)),
    ...outlined.flatMap((it) => tag(it, keywordLabels.get(it), false)),
    ...(writeIn ? tag(writeIn.key, writeIn.label, false) : []),
  ];
}

export function writeInKeyword({ writein }: Pick<OrgProfileModel, 'writein'>, field: OnboardFormField): WriteInKeyword | undefined {
  const key = 'writein' in field ? field.writein : undefined;
  const label = key && writein.get(key);
  return key && label ? { key, label } : undefined;
}
