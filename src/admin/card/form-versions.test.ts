/*
 * Puts `FormVersions` through the life of a proposal: it arrives, is edited, saved, decided on or
 * withdrawn. A test feeds it records through `follow`, as a store would, edits the version that
 * shows, and holds back the answer to a save, so that a newer record can come before or after that
 * answer. Of the three fields, `name` has a control in each version, while `hall` and `isOpen`
 * share theirs, and many expectations rest on that difference.
 */
import { Locale } from '@core/locale/locale.api';
import { TranslatedText, type TranslatedTextJson } from '@core/locale/translated-text.api';
import type { Outcome } from '@core/view-model/user-action';
import { firstValueFrom, Subject } from 'rxjs';
import { FormVersions } from './form-versions';
import { type CardFields, textField, toggle, translatedField } from './settings-card';

interface Booth {
  readonly name: TranslatedTextJson;
  readonly hall: string;
  readonly isOpen: boolean;
}
type Changes = Partial<Booth>;

/**
 * `satisfies` checks the fields but keeps their precise type, which is what lets the tests reach
 * `controls.name` and `values.name` without casts.
 */
const fields = {
  name: translatedField({
    label: 'Name',
    hasVersions: true,
    required: true,
    read: ({ name }) => TranslatedText.fromJson(name),
    send: (name) => ({ name }),
  }),
  hall: textField({ label: 'Hall', read: ({ hall }) => hall, send: (hall) => ({ hall }) }),
  isOpen: toggle({ label: 'Open', read: ({ isOpen }) => isOpen, send: (isOpen) => ({ isOpen }) }),
} satisfies CardFields<Booth, Changes>;

const stored: Booth = { name: { EN_US: 'Quay', DE_DE: 'Kai' }, hall: 'A', isOpen: false };
const { EN_US, DE_DE } = Locale;

describe('FormVersions', () => {
  let versions: FormVersions<Booth, Changes, typeof fields>;
  // A function, as the form behind it changes with `show`, `follow` and the end of a save; a value
  // read once would belong to the version that showed then.
  const values = () => versions.form().values;
  const isDirty = () => versions.isDirty;
  // Replaces one language of the current text and keeps the others. It acts on whichever version
  // shows, so the order of `show` and `type` matters.
  const type = (locale: Locale, text: string) => versions.group.controls.name.setValue(values().name.withText(locale, text));
  const follow = (official: Booth, proposal?: Booth) =>
    versions.follow(official, proposal && { record: proposal, editor: 'olga', time: new Date(0) });
  /** A save whose answer the test gives. */
  const save = () => {
    const answer = new Subject<Outcome>();
    // Filled in while `save` runs, since `firstValueFrom` subscribes at once. That is why a test
    // can read `sent` before it replies.
    let sent!: Changes;
    const end = firstValueFrom(
      versions.save((changes) => {
        sent = changes;
        return answer;
      }),
    );
    // The value has to come before the completion: `firstValueFrom` rejects if a stream ends
    // without one. Awaiting the reply also lets the `finalize` of the save run, which chooses
    // again which version shows.
    const reply = async () => {
      answer.next(undefined);
      answer.complete();
      return end;
    };
    return { sent, reply };
  };

  beforeEach(() => (versions = new FormVersions<Booth, Changes, typeof fields>(fields)));

  it('keeps what was typed in each version, and saves the one that shows with the other fields', async () => {
    const proposal = { ...stored, name: { EN_US: 'Harbour', DE_DE: 'Hafen' } };
    follow(stored, proposal);
    versions.show(false);
    type(DE_DE, 'Kaikante');
    versions.show(true);
    // The name control of the proposal is untouched, so its group is clean, but `isDirty` looks at
    // both versions and finds “Kaikante” in the official one.
    expect([values().name.toJson(), versions.group.dirty, isDirty()]).toEqual([proposal.name, false, true]);
    type(EN_US, 'The harbour');
    versions.group.patchValue({ hall: 'C' });
    // The server changes the German text while the English one is being edited. The two are merged
    // by language, so the save below has “The harbour” beside “Der Hafen”.
    follow({ ...stored, isOpen: true }, { ...proposal, isOpen: true, name: { EN_US: 'Harbour', DE_DE: 'Der Hafen' } });

    const { sent, reply } = save();
    // An approval sends what differs from the official record: `hall` went from A to C, while
    // `isOpen` is true in both records by now and stays out.
    expect(sent).toEqual({ name: { EN_US: 'The harbour', DE_DE: 'Der Hafen' }, hall: 'C' });
    await reply();
    follow({ ...stored, isOpen: true, name: { EN_US: 'The harbour', DE_DE: 'Der Hafen' }, hall: 'C' });
    // The proposal is gone, but the German text typed into the official version at the start is
    // still unsaved. Its change also carries the English text that has just been approved.
    expect([versions.proposal(), isDirty(), versions.form().changes()]).toEqual([
      undefined,
      true,
      { name: { EN_US: 'The harbour', DE_DE: 'Kaikante' } },
    ]);
  });

  it('has nothing more to save once a proposal is approved, also if the record shows it before the answer comes', async () => {
    const approved = { ...stored, name: { EN_US: 'Harbour', DE_DE: 'Hafen' } };
    follow(stored, approved);
    const { reply } = save();
    // The record overtakes the answer: it already equals the proposal while the save is still
    // open.
    follow(approved);
    await reply();
    expect([values().name.toJson(), isDirty()]).toEqual([approved.name, false]);
  });

  it('lets go of a proposal that is decided on once nothing is typed there', async () => {
    follow(stored, { ...stored, name: { EN_US: 'Harbour' } });
    type(EN_US, 'The harbour');
    const { reply } = save();
    follow({ ...stored, name: { EN_US: 'The harbour' } });
    // No proposal is pending any more, but the text typed into it is not confirmed yet, so
    // `choose` keeps the one it had. After the reply nothing is typed there, and it is dropped.
    expect(versions.isApproval()).toBe(true);
    await reply();
    expect([versions.isApproval(), isDirty()]).toEqual([false, false]);
  });

  it('shows a proposal that comes later, but not in place of what is being typed', () => {
    const proposal = { ...stored, name: { EN_US: 'Harbour' } };
    follow(stored);
    // `hall` is shared, so typing there does not count as typing in the official version, and the
    // proposal may still take over.
    versions.group.patchValue({ hall: 'B' });
    follow(stored, proposal);
    expect(versions.isApproval()).toBe(true);
    follow(stored);
    // With the proposal withdrawn, this goes into the official name. When the proposal returns,
    // `choose` finds that control dirty and leaves the official version on the screen.
    type(EN_US, 'The quay');
    follow(stored, proposal);
    expect([versions.isApproval(), values().name.toJson()]).toEqual([false, { EN_US: 'The quay', DE_DE: 'Kai' }]);
  });

  it('counts only the errors of the version that shows', () => {
    follow(stored, { ...stored, name: { EN_US: 'Harbour' } });
    versions.show(false);
    // Empties the required name of the official version alone. The proposal has its own name
    // control, so it stays valid once it shows.
    versions.group.patchValue({ name: TranslatedText.makeEmpty() });
    expect(versions.group.valid).toBe(false);
    versions.show(true);
    expect(versions.group.valid).toBe(true);
  });
});
