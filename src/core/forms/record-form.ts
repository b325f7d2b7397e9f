import { type AbstractControl, FormControl, FormGroup, type ValidatorFn, ValueChangeEvent } from '@angular/forms';
import {
  concatMap,
  defer,
  delay,
  finalize,
  first,
  forkJoin,
  from,
  identity,
  map,
  type Observable,
  type ObservableInput,
  of,
  startWith,
  takeLast,
  timeout,
} from 'rxjs';
import { inDoubt } from '../requests/doubts';
import { EntityModel } from '../store/model';
import { SECOND } from '../time/time-units';
import { isUncertain, type Outcome, outcomeError } from '../view-model/user-action';
import { isSame, joined, merged, seen, unseenTexts, withStoredFiles } from './merge';
import { choiceOfTexts, type LabelledText } from './others-texts';

/** What is in a form at present, by the names of its fields. */
export type FormValues = Readonly<Record<string, unknown>>;

/** One thing that a form edits of a record of type S, and sends as a part of C. */
export interface Field<V = unknown, S = unknown, C = unknown> {
  readonly read: (from: S) => V;
  /** What an update sends when it has changed. Nested settings are sent together with those of the other changed fields. */
  readonly send: (value: V, values: FormValues, stored: V, from: S) => C;
  readonly validators?: readonly ValidatorFn[];
  /** The field exists only with these values in the form. Its own value stays as it is. */
  readonly isShown?: (values: FormValues, from: S) => boolean;
  /** The value is a string without words for people: a code, an id or a colour. */
  readonly isCode?: boolean;
  /**
   * How the user reads a value that is no text, such as a time. Before a save replaces one that somebody else has saved meanwhile, they are asked, as
   * with texts.
   */
  readonly inWords?: (value: V, from: S) => string;
  /** For a value that changes as a whole. Otherwise changes are merged language by language and entry by entry. */
  readonly isSame?: (a: V, b: V) => boolean;
}

// eslint-disable-next-line @typescript-eslint/no-explicit-any -- fields with values of any type
export type Fields<S, C> = Readonly<Record<string, Field<any, S, C>>>;
export type ValuesOf<F> = { readonly [K in keyof F]: F[K] extends { readonly read: (from: never) => infer V } ? V : never };
type Name<F> = keyof F & string;
type ControlsOf<F> = { [K in keyof F]: FormControl<ValuesOf<F>[K]> };

/** How long a save waits until what was read again has reached the form, in milliseconds. */
const TO_ARRIVE = SECOND;
/** The same after a lost answer, when there may be nothing to wait for. */
const TO_ARRIVE_IF_ANY = 50;

const notSaved = $localize`:@@forms.others_changes.not_saved:Not saved yet, as this was changed meanwhile.`;

/**
 * The form of a record that others can change at the same time. What the user has changed stays, everything else follows the record, and only
 * differences are sent. Before a save replaces a text that somebody else has written meanwhile, the user reads it. The `group` is dirty exactly
 * while something in it is not saved.
 *
 *     readonly form = new RecordForm({ name: { read: (room: Room) => room.name, send: (name) => ({ name }) } });
 */
export class RecordForm<S, C, F extends Fields<S, C> = Fields<S, C>> {
  readonly fields: F;
  readonly group: FormGroup<ControlsOf<F>>;
  /** Emits the values at once, and after each change of them or of the record. */
  readonly edits: Observable<ValuesOf<F>>;

  /** What it follows: the record, perhaps with others. */
  source?: S;
  /** What the record has, by the names of the fields. */
  stored = {} as ValuesOf<F>;

  private readonly names: readonly Name<F>[];
  private readonly controls: Readonly<Record<string, FormControl<unknown>>>;
  /** What is stored, without what others have changed where the user has, too. */
  private known = {} as ValuesOf<F>;
  /** What was sent since the last success without an answer: the record may have it at any time. */
  private unanswered: readonly FormValues[] = [];
  /** There during a save, with what has arrived since it began. */
  private saving?: { arrived?: S };

  /** `shared`: controls of another form of the record. They belong to the one that is their parent. */
  constructor(fields: F & Fields<S, C>, source?: S, shared: Readonly<Record<string, AbstractControl>> = {}) {
    this.fields = fields;
    this.names = Object.keys(fields);
    const own = ({ validators = [] }: Pick<Field, 'validators'>) => new FormControl<unknown>(null, { validators: [...validators] });
    this.controls = Object.fromEntries(this.names.map((name) => [name, (shared[name] as FormControl) ?? own(fields[name]!)]));
    this.group = new FormGroup(this.controls) as unknown as typeof this.group;
    this.group.events.subscribe((event) => event instanceof ValueChangeEvent && this.check());
    this.edits = this.group.events.pipe(
      startWith(undefined),
      map(() => this.values),
    );
    if (source) this.follow(source);
  }

  get values(): ValuesOf<F> {
    return this.mapped((name) => this.controls[name]!.value);
  }

  /**
   * Whether others have changed the record since the save began that is running, as while the user reads a question. What it was about to send
   * would undo that.
   */
  get isOvertaken(): boolean {
    return isNewer(recordsOf(this.saving?.arrived), recordsOf(this.source));
  }

  /** Takes over what is stored now. During a save, this waits for its end. */
  follow(source: S): void {
    if (this.saving) return void (this.saving.arrived = source);
    const { values, stored, known, source: before } = this;
    const next = this.newest(source);
    this.source = source;
    this.stored = next;
    this.known = before ? this.mapped((name) => seen(known[name], values[name], stored[name], next[name])) : next;
    this.fill(before ? this.mapped((name) => this.merge(name, values[name], stored[name], next[name])) : next);
  }

  /** Forgets what the user has changed. */
  reset(): void {
    this.known = this.stored;
    for (const name of this.names) this.controls[name]!.reset(this.stored[name]);
  }

  /**
   * What an update sends: only what has changed, also within nested settings. A text or a list goes whole, with the changes of others. `from`: a form
   * of the same record that is to become like this one.
   */
  changes(from: Pick<this, 'stored' | 'source'> = this): C {
    const { values } = this;
    const changed = this.names.filter((name) => this.isChanged(name, values, from.stored));
    return this.sent(changed, from);
  }

  /** What creates a record: everything that shows. */
  all(): C {
    return this.sent(this.names);
  }

  /**
   * Runs a save, with the newest version of the record. Once it has worked, only what the user has typed meanwhile is still unsaved. It has also
   * worked when its answer is lost, and the record, read again, has what was typed.
   */
  save<T extends Outcome>(run: (changes: C) => ObservableInput<T>): Observable<T> {
    const wasValid = this.group.valid;
    // The user may have typed on until then.
    const isMeant = () => this.group.valid || !wasValid;
    return this.renewed().pipe(
      concatMap(() => this.mayReplace()),
      concatMap((isAllowed) => (isAllowed && isMeant() ? this.send(run) : of(notSaved as T))),
    );
  }

  private send<T extends Outcome>(run: (changes: C) => ObservableInput<T>, isRepeated = false): Observable<T> {
    return defer(() => {
      const { values: sent, stored } = this;
      const isTyped = this.group.dirty;
      this.saving = {};
      // While nobody knows how it ends, the user goes on with the record as it is.
      const doubt = inDoubt().subscribe(() => {
        this.unanswered = [...this.unanswered, sent];
        this.endSave();
      });
      return defer(() => run(this.changes())).pipe(
        takeLast(1),
        concatMap((outcome) => of(outcome).pipe(isUncertain(outcome) ? delay(TO_ARRIVE_IF_ANY) : identity)),
        concatMap((outcome) => {
          const wasInDoubt = this.unanswered.includes(sent);
          const earlier = this.unanswered.filter((it) => it !== sent);
          const hasWorked = outcomeError(outcome) === undefined;
          // Where the record has got another value since, it has told what became of it.
          if (hasWorked) this.settle(this.mapped((name) => (isSame(this.stored[name], stored[name]) ? sent : this.stored)[name]));
          else this.unanswered = isUncertain(outcome) ? [...earlier, sent] : earlier;
          this.endSave();
          if (hasWorked) return of(wasInDoubt && this.group.dirty ? (notSaved as T) : outcome);
          if (isUncertain(outcome) && isTyped && this.group.pristine) return of(undefined as T);
          if (isUncertain(outcome) || !earlier.length || isRepeated) return of(outcome);
          // The backend has refused what it had taken already, such as a file: the rest is still to be saved.
          return this.renewed().pipe(
            concatMap(() => {
              if (isSame(this.values, sent)) return of(outcome);
              return this.group.pristine ? of(undefined as T) : this.send(run, true);
            }),
          );
        }),
        finalize(() => {
          doubt.unsubscribe();
          this.endSave();
        }),
      );
    });
  }

  /** Reads the record again before something of it is replaced: there may have been no message of its newest version. */
  private renewed(): Observable<unknown> {
    return defer(() => {
      const { source } = this;
      const records = recordsOf(source);
      // Offline, the save fails by itself, and need not wait for another failure.
      if (this.group.pristine || !records.length || !navigator.onLine) return of(undefined);
      return forkJoin(records.map((it) => it.readAnew())).pipe(
        concatMap((found) => {
          const isBehind = () => isNewer(found, recordsOf(this.source));
          // Some forms show a record as it was when they were opened.
          if (isBehind() && this.source === source && isRecord(source)) this.follow(found[0] as S);
          return this.edits.pipe(
            first(() => !isBehind()),
            timeout({ first: TO_ARRIVE, with: () => of(undefined) }),
          );
        }),
      );
    });
  }

  /** Lets the user read what others have written where they have changed something, too. */
  private mayReplace(): Observable<boolean> {
    const { values, known, stored, source } = this;
    const texts = this.names.flatMap((name): readonly LabelledText[] => {
      const { inWords, isCode, label } = this.fields[name] as Field<unknown, S> & { readonly label?: string };
      const unseenBy = (own: FormValues) => {
        const [mine, before, theirs] = [own, known, stored].map((it) => (inWords ? inWords(it[name], source!) : it[name]));
        return unseenTexts(mine, before, theirs, typeof theirs === 'string' && (!!inWords || !isCode));
      };
      // They are the user's own if they were sent without an answer.
      const isOfOthers = ({ theirs }: LabelledText) => this.unanswered.every((sent) => unseenBy(sent).some((it) => it.theirs === theirs));
      const unseen = this.controls[name]!.enabled ? unseenBy(values) : [];
      return unseen.filter(isOfOthers).map((it) => ({ ...it, label }));
    });
    if (!texts.length) return of(true);
    return from(choiceOfTexts(texts)).pipe(
      map((choice) => {
        if (!choice) return false;
        if (choice === 'THEIRS') this.fill(this.mapped((name) => merged(this.stored[name], known[name], this.values[name])));
        this.known = this.stored;
        return true;
      }),
    );
  }

  /** The backend has taken these values, and perhaps made something else of them, as it will tell. Those that are missing are not saved yet. */
  settle(sent: FormValues): void {
    const settled = (values: FormValues) => this.mapped((name) => (this.controls[name]!.enabled ? sent : values)[name]);
    this.stored = settled(this.stored);
    this.known = settled(this.known);
    this.unanswered = [];
    this.check();
  }

  private endSave(): void {
    const { arrived } = this.saving ?? {};
    this.saving = undefined;
    if (arrived) this.follow(arrived);
  }

  private sent(names: readonly Name<F>[], { stored, source }: Pick<this, 'stored' | 'source'> = this): C {
    const { values } = this;
    return names
      .filter((name) => this.controls[name]!.enabled)
      .map((name) => this.fields[name]!.send(values[name], values, stored[name], source!))
      .reduce<C>(joined, {} as C);
  }

  /** What does not know of a save yet, such as the template of a new record, does not take it back. */
  private newest(source: S): ValuesOf<F> {
    const read = (from: S) => this.mapped((name) => this.fields[name]!.read(from));
    const next = read(source);
    if (!this.source || isNewer(recordsOf(source), recordsOf(this.source))) return next;
    const last = read(this.source);
    return this.mapped((name) => (isSame(next[name], last[name]) ? this.stored : next)[name]);
  }

  /** Fields that keep their value are left alone, since somebody could be typing there. */
  private fill(values: FormValues): void {
    const changed = this.own.filter((name) => !isSame(this.controls[name]!.value, values[name]));
    for (const name of changed) this.controls[name]!.setValue(values[name], { onlySelf: true });
    this.group.updateValueAndValidity(); // checks them together
  }

  private merge(name: Name<F>, typed: unknown, before: unknown, next: unknown): unknown {
    const { isSame } = this.fields[name]!;
    const own = this.unanswered.reduce((value, sent) => withStoredFiles(value, sent[name], before, next), typed);
    if (!isSame) return merged(own, before, next);
    return isSame(own, before) ? next : own;
  }

  /** Disables the fields that do not exist with the present values, so that they are neither checked nor sent, and marks the changed ones. */
  private check(): void {
    const { source, values } = this;
    if (!source) return;
    for (const name of this.own) {
      const control = this.controls[name]!;
      const isEnabled = this.fields[name]!.isShown?.(values, source) ?? true;
      if (isEnabled !== control.enabled) control[isEnabled ? 'enable' : 'disable']();
      // What was typed may be no value at all, such as half a date.
      const isBroken = control.dirty && control.invalid;
      control[isEnabled && (isBroken || this.isChanged(name, values)) ? 'markAsDirty' : 'markAsPristine']();
    }
  }

  private isChanged(name: Name<F>, values: FormValues, stored = this.stored): boolean {
    return !(this.fields[name]!.isSame ?? isSame)(values[name], stored[name]);
  }

  private mapped(value: (name: Name<F>) => unknown): ValuesOf<F> {
    return Object.fromEntries(this.names.map((name) => [name, value(name)])) as ValuesOf<F>;
  }

  private get own(): readonly Name<F>[] {
    return this.names.filter((name) => this.controls[name]!.parent === (this.group as FormGroup));
  }
}

function isRecord(it: unknown): it is EntityModel {
  return it instanceof EntityModel && it.isNormal();
}

/** The source itself, or those that it consists of. */
function recordsOf(source: unknown): readonly EntityModel[] {
  return isRecord(source) ? [source] : Object.values(source ?? {}).filter(isRecord);
}

function isNewer(records: readonly (EntityModel | undefined)[], last: readonly EntityModel[]): boolean {
  return records.some((it, i) => it && (!last[i] || it.compareTo(last[i]) > 0));
}
