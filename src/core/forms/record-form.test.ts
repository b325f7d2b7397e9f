/*
 * Plays a user and other people who change the same record at once, and checks what the form
 * keeps, sends and asks about. Setting control values stands for typing, and `follow` for a record
 * that arrives. The `save` helper begins a save and leaves its end to `reply`, so that a test can
 * type or let a record arrive in between. What comes of it is read from `changes()`, the dirty
 * state of the group and the arguments of the run callback.
 */
import { Validators } from '@angular/forms';
import { firstValueFrom, type Observable, of, Subject } from 'rxjs';
import { Locale } from '../locale/locale.api';
import { TranslatedText, type TranslatedTextJson } from '../locale/translated-text.api';
import { EntityModel } from '../store/model';
import type { Outcome } from '../view-model/user-action';
import { askAboutTexts, type TextChoice } from './others-texts';
import { type Fields, RecordForm } from './record-form';
import { settled } from '../requests/doubts';

interface Booth {
  readonly name: TranslatedTextJson;
  readonly hall: string;
  readonly isOpen: boolean;
  readonly opens: string;
  readonly photos: readonly string[];
  readonly logo: object;
}
/**
 * `times` is no field of Booth: `isOpen` and `opens` both send into it, and the form joins their
 * parts into one object.
 */
type Changes = { readonly [K in keyof Booth]?: unknown } & { readonly times?: object };

/**
 * The controls begin with null, before the first `follow` fills them, which is why the validator
 * of `name` has to cope with a missing value.
 */
const fields = {
  name: {
    validators: [({ value }) => (value?.isEmpty() ? { required: true } : null)],
    read: ({ name }: Booth) => TranslatedText.fromJson(name),
    send: (name: TranslatedText) => ({ name: name.toJson() }),
  },
  hall: { isCode: true, inWords: (hall: string) => `Hall ${hall}`, read: ({ hall }: Booth) => hall, send: (hall: string) => ({ hall }) },
  isOpen: { read: ({ isOpen }: Booth) => isOpen, send: (isOpen: boolean) => ({ times: { isOpen } }) },
  opens: {
    validators: [Validators.required],
    // While `isOpen` is false the control is disabled, so its required validator does not run and
    // the empty `opens` of `stored` leaves the form valid.
    isShown: ({ isOpen }) => !!isOpen,
    read: ({ opens }: Booth) => opens,
    send: (opens: string) => ({ times: { opens } }),
  },
  photos: { read: ({ photos }: Booth) => photos, send: (photos: readonly string[]) => ({ photos }) },
  logo: { read: ({ logo }: Booth) => logo, send: (logo: object) => ({ logo }) },
} satisfies Fields<Booth, Changes>;

const stored: Booth = { name: { EN_US: 'Quay', DE_DE: 'Kai' }, hall: 'A', isOpen: false, opens: '', photos: ['crane'], logo: {} };
const { EN_US, DE_DE } = Locale;

describe('RecordForm', () => {
  let form: RecordForm<Booth, Changes, typeof fields>;
  let isDirty: () => boolean;
  const type = (locale: Locale, text: string) => form.group.controls.name.setValue(form.values.name.withText(locale, text));
  /** A save whose answer the test gives. */
  const save = () => {
    const answer = new Subject<Outcome>();
    let sent!: Changes;
    // With a plain object as the source there is no record to read again, so the callback runs
    // while `firstValueFrom` subscribes, and `sent` is set before this helper returns. A question
    // to the user would come in between.
    const end = firstValueFrom(
      form.save((changes) => {
        sent = changes;
        return answer;
      }),
    );
    const reply = async (outcome: Outcome) => {
      answer.next(outcome);
      answer.complete();
      return end;
    };
    return { sent, reply };
  };

  beforeEach(() => {
    form = new RecordForm<Booth, Changes, typeof fields>(fields, stored);
    isDirty = () => form.group.dirty;
  });

  it('sends only differences, and is dirty only while there are some', () => {
    expect([isDirty(), form.changes()]).toEqual([false, {}]);
    type(DE_DE, 'Kaikante');
    form.group.patchValue({ isOpen: true, opens: '9:00' });
    expect([isDirty(), form.changes()]).toEqual([
      true,
      { name: { EN_US: 'Quay', DE_DE: 'Kaikante' }, times: { isOpen: true, opens: '9:00' } },
    ]);
    type(DE_DE, 'Kai');
    // `opens` keeps its 9:00, but does not exist while `isOpen` is false: its control is disabled
    // and pristine, and adds nothing to the changes.
    form.group.patchValue({ isOpen: false });
    expect([isDirty(), form.changes()]).toEqual([false, {}]);
  });

  it('neither checks nor sends a field that does not exist with the present values', () => {
    expect(form.group.valid).toBe(true);
    form.group.patchValue({ isOpen: true });
    expect(form.group.valid).toBe(false);
    // The two fields under `times` are missing at the top level, which `toEqual` treats like
    // undefined. The empty `opens` is sent although it is invalid, as `all()` does not look at
    // validity.
    expect(form.all()).toEqual({ ...stored, isOpen: undefined, opens: undefined, times: { isOpen: true, opens: '' } });
    form.reset();
    expect([form.group.valid, isDirty()]).toEqual([true, false]);
  });

  it('follows others while the user types, and sends the newest text with the user’s own changes', () => {
    type(EN_US, 'Quayside');
    form.group.patchValue({ photos: ['crane', 'ship'] });
    form.follow({ ...stored, name: { EN_US: 'Quay 2', DE_DE: 'Kaikante' }, hall: 'B', photos: ['dock', 'crane'] });
    expect(form.values.hall).toBe('B');
    // Lists are merged by entry: others put dock before crane, the user added ship, and both stay.
    // `hall` is no change, as the user had not touched it.
    expect(form.changes()).toEqual({ name: { EN_US: 'Quayside', DE_DE: 'Kaikante' }, photos: ['dock', 'crane', 'ship'] });
    form.follow({ ...stored, name: { EN_US: 'Quayside', DE_DE: 'Kaikante' }, photos: ['dock', 'crane', 'ship'] });
    expect([isDirty(), form.changes()]).toEqual([false, {}]);
  });

  it('leaves alone a field whose value stays, since somebody could be typing there', () => {
    const typed = vi.fn();
    type(EN_US, 'Quayside');
    // Subscribed after the typing, so that only `follow` could cause a call. The merged name is
    // still Quayside and Kai, equal to what the control holds, so `fill` skips it.
    form.group.controls.name.valueChanges.subscribe(typed);
    form.follow({ ...stored, name: { EN_US: 'Quay 2', DE_DE: 'Kai' }, hall: 'B' });
    expect(typed).not.toHaveBeenCalled();
  });

  it('keeps what was typed during a save, and shows what the backend has made of the rest', async () => {
    type(EN_US, 'Quayside ');
    form.group.patchValue({ photos: ['crane', 'upload'] });
    const { sent, reply } = save();
    type(DE_DE, 'Kaikante');
    // Held back until the save ends. By then the text with the trailing space counts as stored and
    // gives way to the one without, as upload does to ship, while Kaikante, typed since, stays.
    form.follow({ ...stored, name: { EN_US: 'Quayside', DE_DE: 'Kai', FR_FR: 'Quai' }, photos: ['crane', 'ship'] });
    await reply(undefined);
    expect(sent).toMatchObject({ photos: ['crane', 'upload'] });
    expect([isDirty(), form.changes()]).toEqual([true, { name: { EN_US: 'Quayside', DE_DE: 'Kaikante', FR_FR: 'Quai' } }]);
  });

  it('has nothing more to save after a save, also before the record has arrived', async () => {
    form.group.patchValue({ hall: 'C' });
    await save().reply(undefined);
    expect([isDirty(), form.values.hall]).toEqual([false, 'C']);
    form.follow({ ...stored, hall: 'C1' });
    expect([isDirty(), form.values.hall]).toEqual([false, 'C1']);
  });

  it('keeps what was saved of a new record when the event that it is for is read again', async () => {
    type(EN_US, 'Pier');
    form.group.patchValue({ hall: 'B' });
    await save().reply(undefined);
    form.group.patchValue({ hall: 'C' });
    // The same values as in the source followed last are no news, so Pier and B stay as stored,
    // and only C is a change.
    form.follow({ ...stored });
    expect([form.values.name.toJson(), form.changes()]).toEqual([{ EN_US: 'Pier', DE_DE: 'Kai' }, { hall: 'C' }]);
    form.follow({ ...stored, name: { EN_US: 'Jetty' } });
    expect(form.values.name.toJson()).toEqual({ EN_US: 'Jetty' });
  });

  it('keeps everything when a save is refused, beside what others have saved meanwhile', async () => {
    type(EN_US, 'Quayside');
    const { reply } = save();
    form.follow({ ...stored, name: { EN_US: 'Quay', DE_DE: 'Kaikante' } });
    expect(await reply('Not now')).toBe('Not now');
    expect([isDirty(), form.changes()]).toEqual([true, { name: { EN_US: 'Quayside', DE_DE: 'Kaikante' } }]);
  });

  it('has saved when the answer is lost and the record, read again, has what was typed', async () => {
    type(EN_US, 'Quayside');
    const lost = { status: 'ERROR', isUncertain: true } as const;
    expect(await save().reply(lost)).toBe(lost);
    const { reply } = save();
    // Held back until the answer is lost. Then the form follows it and becomes pristine, which
    // turns the uncertain outcome into undefined, a success.
    form.follow({ ...stored, name: { ...stored.name, EN_US: 'Quayside' } });
    expect(await reply(lost)).toBeUndefined();
    expect(isDirty()).toBe(false);
    // An approval, or an e-mail, for which nothing has to be typed.
    expect(await save().reply(lost)).toBe(lost);
  });

  it('takes an answer that comes too late for one in time, and keeps what was typed since', async () => {
    const done = { success: true } as const;
    const miss = () => {
      const late = new Subject<Outcome & object>();
      const end = firstValueFrom(form.save<Outcome>(() => settled(of({ success: false as const, isUncertain: true as const, late }))));
      return () => (late.next(done), end);
    };
    type(EN_US, 'Quayside');
    const first = miss();
    // Takes effect at once, as a save in doubt no longer holds records back.
    form.follow({ ...stored, hall: 'C' });
    expect(form.values.hall).toBe('C');
    type(DE_DE, 'Kaikante');
    // The late success makes only what was sent count as stored: Quayside, but not Kaikante. As
    // that is still unsaved, the caller gets a message instead of `done`.
    expect([typeof (await first()), isDirty(), form.stored.name.toJson()]).toEqual(['string', true, { EN_US: 'Quayside', DE_DE: 'Kai' }]);
    const second = miss();
    expect([await second(), isDirty()]).toEqual([done, false]);
  });

  describe('when a text was changed by somebody else, too', () => {
    const asked = vi.fn<Parameters<typeof askAboutTexts>[0]>();
    const theirs = { ...stored, name: { EN_US: 'Pier', DE_DE: 'Mole' }, hall: 'B' };

    beforeEach(() => {
      asked.mockReset();
      askAboutTexts(asked);
      type(EN_US, 'Quayside');
    });

    // A row has the choice and what is sent then. With THEIRS the save still runs, but without
    // changes, since Pier has replaced Quayside in the form. Without a choice nothing runs, and
    // the user's text stays unsaved.
    it.each<[TextChoice, object | undefined]>([
      ['OWN', { name: { EN_US: 'Quayside', DE_DE: 'Mole' } }],
      ['THEIRS', {}],
      [undefined, undefined],
    ])('lets the user read it before a save, and does what they choose: %s', async (choice, sent) => {
      asked.mockResolvedValue(choice);
      form.follow(theirs);
      const run = vi.fn((_: Changes) => of(undefined));
      const end = await firstValueFrom(form.save<Outcome>(run));
      expect(asked.mock.calls).toEqual([[[{ theirs: 'Pier', own: 'Quayside' }]]]);
      expect(run.mock.calls).toEqual(sent ? [[sent]] : []);
      expect([typeof end, isDirty()]).toEqual(sent ? ['undefined', false] : ['string', true]);
    });

    it('also asks about a value that is no text, if the form can say it in words', async () => {
      asked.mockResolvedValue('THEIRS');
      form.reset();
      form.group.patchValue({ hall: 'C', photos: [] });
      form.follow({ ...stored, hall: 'B' });
      await firstValueFrom(form.save<Outcome>(() => of(undefined)));
      expect(asked.mock.calls).toEqual([[[{ theirs: 'Hall B', own: 'Hall C' }]]]);
      // THEIRS gives up only what others have changed, too: the emptied `photos` remain the
      // user's.
      expect(form.values).toMatchObject({ hall: 'B', photos: [] });
    });

    it.each([
      ['a record', (record: EntityModel & Booth) => record],
      ['more than a record, which its screen puts together', (record: EntityModel & Booth) => ({ ...record, record })],
    ])('reads the record again before that, as there may have been no message: a form of %s', async (_, sourceOf) => {
      const read = (): Observable<EntityModel> => {
        // A form whose source is itself a record follows what was read directly. With a composed
        // source it waits for a limited time until somebody calls `follow`, as happens here after
        // 100 milliseconds.
        setTimeout(() => form.follow(sourceOf(model(theirs, 2))), 100);
        return of(model(theirs, 2));
      };
      const model = (booth: Booth, mtime: number) =>
        Object.assign(new EntityModel('id', new Date(mtime), { atime: 0, isFromCache: false }, undefined, read), booth);
      form = new RecordForm<Booth, Changes, typeof fields>(fields, sourceOf(model(stored, 1)));
      type(DE_DE, 'Kaikante');
      asked.mockResolvedValue('OWN');
      const run = vi.fn((_: Changes) => of(undefined));
      await firstValueFrom(form.save<Outcome>(run));
      expect(run.mock.calls).toEqual([[{ name: { EN_US: 'Pier', DE_DE: 'Kaikante' } }]]);
      expect(asked).toHaveBeenCalledTimes(1);
    });

    it('does not ask about what the user has seen, or has written themselves', async () => {
      form.reset();
      form.follow(theirs);
      type(EN_US, 'Jetty');
      await save().reply({ status: 'ERROR', isUncertain: true });
      type(EN_US, 'Jetties');
      // The record now has Jetty, which was sent without an answer. It differs from Jetties, but
      // the form recognises it as the user's own text and does not ask.
      form.follow({ ...theirs, name: { ...theirs.name, EN_US: 'Jetty' } });
      await save().reply(undefined);
      expect([asked.mock.calls, isDirty()]).toEqual([[], false]);
    });
  });

  it('sends nothing that has become wrong while the record was read again', async () => {
    const read = new Subject<undefined>();
    const record = new EntityModel('id', new Date(1), { atime: 0, isFromCache: false }, undefined, () => read);
    form = new RecordForm<Booth, Changes, typeof fields>(fields, Object.assign(record, stored));
    type(EN_US, 'Quayside');
    const run = vi.fn(() => of(undefined));
    const end = firstValueFrom(form.save<Outcome>(run));
    // Makes the form invalid after the save began with a valid one, so nothing is sent. A form
    // that is invalid from the start is not held back by this check.
    form.group.patchValue({ name: TranslatedText.makeEmpty() });
    read.next(undefined);
    read.complete();
    expect([typeof (await end), run.mock.calls, isDirty()]).toEqual(['string', [], true]);
  });

  it('finds its file in the record after an answer was lost, and saves the rest', async () => {
    form.group.patchValue({ logo: { id: 'temp', fileInfo: { tempFileId: 'temp' } }, hall: 'C' });
    await save().reply({ status: 'ERROR', isUncertain: true });
    const answers: Outcome[] = ['It is used up', undefined];
    const run = vi.fn((_: Changes) => {
      // Arrives during the save with the file under its url. After the refusal, the form takes
      // this for the file of the earlier, unanswered save, and `logo` is no longer a change.
      form.follow({ ...stored, logo: { url: '/logo.png' } });
      return of(answers.shift());
    });
    expect(await firstValueFrom(form.save<Outcome>(run))).toBeUndefined();
    // The refusal leads to one repetition, with what is still unsaved. A second refusal would go
    // to the caller.
    expect(run.mock.calls.map(([changes]) => Object.keys(changes))).toEqual([['hall', 'logo'], ['hall']]);
  });
});
