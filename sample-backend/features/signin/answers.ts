/*
 * Checks the answers that somebody gives for an event against what the event offers, and throws at
 * the first one that does not fit. Choices are compared with the event's own lists, then come the
 * days, the length of self-written keywords and, last, the number of keywords per form. It returns
 * nothing and changes nothing, so it has to run before the answers are stored.
 */
import { Day } from '../../../src/core/time/day.api';
import type { OnboardFormJson } from '../../../src/repositories/organization/onboard-form';
import type { OrganizationJson } from '../../../src/repositories/organization/organization.api';
import type { JoinDetails } from '../../../src/repositories/org-profile/org-profile.api';
import { checkValue } from '../../records/requests';
import { isDayOf } from '../../records/period-range';
import { refuse } from '../../server/protocol';
import type { Person } from '../people/people.data';

/** Refuses answers that an event does not offer, and more keywords than its questions allow. */
export function checkAnswers(event: OrganizationJson, person: Person, details: JoinDetails): void {
  const { category, visit = [], remoteDays = [], enroll = [] } = details;
  const [keywords, seeking, topics] = [details.keywords ?? [], details.seeking ?? [], details.topics ?? []];
  const writein = details.writein ?? {};
  const forms = event.onboardForm ?? [];
  const checkAll = (values: readonly string[], offered: readonly string[] = []) => values.forEach((it) => checkValue(it, offered));
  checkAll(category ? [category] : [], event.categories ?? []);
  checkAll([...keywords, ...seeking], Object.keys(event.keywordLabelsSource ?? {}));
  checkAll(topics, event.topics ?? []);
  checkAll(details.geo?.regions ?? [], Object.keys(event.geoLabelsSource ?? {}));
  // Keys that the person already has are accepted too, even if no form of this event asks for
  // them.
  checkAll(Object.keys(writein), [...forms.flatMap(ownKeyOf), ...Object.keys(person.writein ?? {})]);
  checkAll(
    enroll,
    forms.flatMap((form) => (form.kind === 'OnboardFormMeet' ? [...(form.meet ?? []), ...(form.meetPhone ?? [])] : [])),
  );
  if (![...visit, ...remoteDays].every((day) => isDayOf(event, Day.fromJson(day))))
    throw refuse('BAD_REQUEST', undefined, 'Not a day of the event.');
  if (Object.values(writein).some((text) => text.length > 30)) throw refuse('BAD_REQUEST', undefined, 'A keyword is too long.');

  for (const form of forms) {
    if (!('countMax' in form) || !form.countMax) continue;
    const chosen = (form.target === 'SEEKING' ? seeking : keywords).filter((it) => form.keywords?.includes(it));
    // A self-written keyword counts like a chosen one, unless its text is empty. With a countMax
    // of 3, two chosen and one written pass, while three chosen and one written are refused.
    if (chosen.length + ownKeyOf(form).filter((key) => writein[key]).length > form.countMax)
      throw refuse('BAD_REQUEST', undefined, `There can be ${form.countMax} keywords at most.`);
  }
}

function ownKeyOf(form: OnboardFormJson): readonly string[] {
  return 'writein' in form && form.writein ? [form.writein] : [];
}
