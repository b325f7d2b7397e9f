import { FormControl, FormGroup, type ValidatorFn, ValueChangeEvent } from '@angular/forms';
import {
  concatMap,
  defer,
  delay,
  finalize,
  forkJoin,
  from,
  identity,
  map,
  type Observable,
  type ObservableInput,
  of,
  startWith,
  takeLast,
} from 'rxjs';
import { inDoubt } from '../requests/doubts';
import { EntityModel } from '../store/model';
import { isUncertain, type Outcome, outcomeError } from '../view-model/user-action';
import { isLost, isSame, merged, seen, unseenTexts, withStoredFiles } from './merge';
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
  /** Somebody else can propose another value, which waits for a decision. */
  readonly hasVersions?: boolean;
  /** What people have entered there, by names or ids, if the value also has something else, such as limits. */
  readonly content?: (value: V) => unknown;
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
type ControlsOf<F> = { [K in keyof F]: FormControl<ValuesOf<F>[K]> };

/** OFFICIAL: what the record has. SUBMITTED: the same with what somebody has proposed, and nobody has decided on. */
export type Version = 'OFFICIAL' | 'SUBMITTED';

/** How long a record that was read again needs from the store to the form, in milliseconds. */
const TO_ARRIVE = 50;

const silently = { emitEvent: false };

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
  /** The one that shows; `choose` changes it. */
  version: Version = 'OFFICIAL';
  /** Emits the values at once, and after each change. */
  readonly edits: Observable<ValuesOf<F>>;

  private readonly names: readonly string[];
  private readonly controls: Readonly<Record<string, FormControl<unknown>>>;
  private sources?: Readonly<Record<Version, S>>;
  /** What each version has without the user's changes. */
  private bases: Readonly<Record<Version, FormValues>> = { OFFICIAL: {}, SUBMITTED: {} };
  /** The same, without what others have changed where the user has, too. */
  private known: Readonly<Record<Version, FormValues>> = { OFFICIAL: {}, SUBMITTED: {} };
  /** What was sent since the last success without an answer: the record may have it at any time. */
  private unanswered: readonly FormValues[] = [];
  /** The values of the version that does not show. */
  private readonly hidden = new FormControl<FormValues>({}, { nonNullable: true });
  private isFilling = false;
  private isSaving = false;
  /** What has arrived during a save. */
  private arrived?: Readonly<Record<Version, S>>;

  constructor(fields: F & Fields<S, C>, source?: S) {
    this.fields = fields;
    this.names = Object.keys(fields);
    this.controls = Object.fromEntries(
      this.names.map((name) => [name, new FormControl<unknown>(null, { validators: [...(fields[name]!.validators ?? [])] })]),
    );
    const hasVersions = Object.values(fields).some((it) => it.hasVersions);
    this.group = new FormGroup({ ...this.controls, ...(hasVersions && { hidden: this.hidden }) }) as unknown as typeof this.group;
    this.group.events.subscribe((event) => event instanceof ValueChangeEvent && this.check());
    this.edits = this.group.events.pipe(
      startWith(undefined),
      map(() => this.values),
    );
    if (source) this.follow(source);
  }

  get values(): ValuesOf<F> {
    return this.mapped((name) => this.controls[name]!.value) as ValuesOf<F>;
  }

  /** What the record has, by the names of the fields. */
  get stored(): ValuesOf<F> {
    return this.bases.OFFICIAL as ValuesOf<F>;
  }

  /** The record itself. */
  get source(): S | undefined {
    return this.sources?.OFFICIAL;
  }

  /**
   * Whether others have changed the record since the save began that is running, as while the user reads a question. What it was about to send
   * would undo that.
   */
  get isOvertaken(): boolean {
    return !!this.arrived && isNewer(this.arrived.OFFICIAL, this.source);
  }

  /**
   * The names of the fields in which the official version has something that the proposal lacks, perhaps because it was added since. What the user
   * has removed from the proposal does not count.
   */
  get lostByApproval(): readonly string[] {
    const { version, values, bases } = this;
    if (version === 'OFFICIAL') return [];
    return this.names.filter((name) => {
      const { hasVersions, content = identity } = this.fields[name]!;
      const [official, proposed, own] = [bases.OFFICIAL, bases.SUBMITTED, values].map((it) => content(it[name]));
      return hasVersions && this.controls[name]!.enabled && isLost(official, proposed, own);
    });
  }

  /** Takes over what is stored now, and what is proposed. During a save, this waits for its end. */
  follow(official: S, submitted = official): void {
    const sources = { OFFICIAL: official, SUBMITTED: submitted };
    if (this.isSaving) {
      this.arrived = sources;
      return;
    }
    const { version, values, bases, known, hidden, sources: before } = this;
    const next = { OFFICIAL: this.newest(official, 'OFFICIAL'), SUBMITTED: this.newest(submitted, 'SUBMITTED') };
    const other = otherThan(version);
    const follow = (own: FormValues, of: Version) =>
      before ? this.mapped((name) => this.merge(name, own[name], bases[of][name], next[of][name])) : next[of];
    const see = (own: FormValues, of: Version) =>
      before ? this.mapped((name) => seen(known[of][name], own[name], bases[of][name], next[of][name])) : next[of];
    this.sources = sources;
    this.bases = next;
    this.known = { OFFICIAL: {}, SUBMITTED: {}, [version]: see(values, version), [other]: see(hidden.value, other) };
    this.hidden.setValue(follow(hidden.value, other), silently);
    this.fill(follow(values, version));
  }

  /** Shows the other version, with what was typed there. */
  choose(version: Version): void {
    if (version === this.version) return;
    const { values, hidden } = this;
    const others = hidden.value;
    this.version = version;
    this.hidden.setValue(values, silently);
    this.fill(this.mapped((name) => (this.fields[name]!.hasVersions ? others : values)[name]));
  }

  /** Whether something was typed in this version alone, and is not saved. */
  isTypedIn(version: Version): boolean {
    if (version !== this.version) return this.hidden.dirty;
    return this.names.some((name) => this.fields[name]!.hasVersions && this.controls[name]!.dirty);
  }

  /** Forgets what the user has changed. */
  reset(): void {
    this.known = { ...this.known, [this.version]: this.bases[this.version] };
    for (const name of this.names) this.controls[name]!.reset(this.bases[this.version][name]);
  }

  /** What an update sends: only what has changed, also within nested settings. A text or a list goes whole, with the changes of others. */
  changes(): C {
    const { values } = this;
    return this.sent(this.names.filter((name) => this.isChanged(name, values, 'OFFICIAL')));
  }

  /** What creates a record: everything that shows. */
  all(): C {
    return this.sent(this.names);
  }

  /** The field that sends a part of an update, such as `products.tab`. */
  senderOf(part: string): F[keyof F] | undefined {
    const find = (sent: unknown) => part.split('.').reduce<unknown>((it, key) => Object(it)[key], sent);
    const name: keyof F | undefined = this.names.find((it) => find(this.sent([it])) !== undefined);
    return name && this.fields[name];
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
      const [sent, version, isTyped, bases] = [this.values, this.version, this.group.dirty, this.bases[this.version]];
      const names = this.names.filter((name) => this.isChanged(name, sent, version));
      /** Where the record has got another value since, it has told what became of it. */
      const taken = () =>
        Object.fromEntries(names.filter((name) => isSame(this.bases[version][name], bases[name])).map((name) => [name, sent[name]]));
      this.isSaving = true;
      // While nobody knows how it ends, the user goes on with the record as it is.
      const doubt = inDoubt().subscribe(() => {
        this.unanswered = [...this.unanswered, sent];
        this.endSave();
      });
      return defer(() => run(this.changes())).pipe(
        takeLast(1),
        concatMap((outcome) => of(outcome).pipe(isUncertain(outcome) ? delay(TO_ARRIVE) : identity)),
        concatMap((outcome) => {
          const wasInDoubt = this.unanswered.includes(sent);
          const earlier = this.unanswered.filter((it) => it !== sent);
          const hasWorked = outcomeError(outcome) === undefined;
          if (hasWorked) this.settle(wasInDoubt ? { ...this.bases[version], ...taken() } : sent, version);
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
      const { source, sources } = this;
      const records = recordsOf(source);
      // Offline, the save fails by itself, and need not wait for another failure.
      if (this.group.pristine || !records.length || !navigator.onLine) return of(undefined);
      return forkJoin(records.map((it) => it.readAgain())).pipe(
        concatMap((found) => {
          const isNewer = found.some((it, i) => it && it.compareTo(records[i]!) > 0);
          // Some forms show a record as it was when they were opened.
          if (isNewer && this.source === source && isRecord(source) && sources?.SUBMITTED === source) this.follow(found[0] as S);
          return of(undefined).pipe(isNewer ? delay(TO_ARRIVE) : identity);
        }),
      );
    });
  }

  /** Lets the user read what others have written where they have changed something, too. */
  private mayReplace(): Observable<boolean> {
    const { version, values, sources } = this;
    const [known, stored] = [this.known[version], this.bases[version]];
    const unseenIn = (own: FormValues, name: string) => {
      const { inWords, isCode } = this.fields[name]!;
      const [mine, before, theirs] = [own, known, stored].map((it) => (inWords ? inWords(it[name], sources![version]) : it[name]));
      return unseenTexts(mine, before, theirs, typeof theirs === 'string' && (!!inWords || !isCode));
    };
    const texts = this.names.flatMap((name): readonly LabelledText[] => {
      if (!this.controls[name]!.enabled) return [];
      const isOfOthers = ({ theirs }: LabelledText) =>
        this.unanswered.every((sent) => unseenIn(sent, name).some((it) => it.theirs === theirs));
      const { label } = this.fields[name] as { readonly label?: string };
      return unseenIn(values, name).flatMap((it) => (isOfOthers(it) ? { ...it, label } : []));
    });
    if (!texts.length) return of(true);
    return from(choiceOfTexts(texts)).pipe(
      map((choice) => {
        if (!choice) return false;
        if (choice === 'THEIRS') this.fill(this.mapped((name) => merged(this.bases[version][name], known[name], this.values[name])));
        this.known = { ...this.known, [version]: this.bases[version] };
        return true;
      }),
    );
  }

  /** The backend has taken these values, and perhaps made something else of them, as it will tell. Those that are missing are not saved yet. */
  settle(sent: FormValues, saved = this.version): void {
    const settled = (values: Readonly<Record<Version, FormValues>>) => {
      const valuesOf = (version: Version) =>
        this.mapped((name) => {
          const isMeant = this.controls[name]!.enabled && (version === saved || !this.fields[name]!.hasVersions);
          return (isMeant ? sent : values[version])[name];
        });
      return { OFFICIAL: valuesOf('OFFICIAL'), SUBMITTED: valuesOf('SUBMITTED') };
    };
    this.bases = settled(this.bases);
    this.known = settled(this.known);
    this.unanswered = [];
    this.check();
  }

  private endSave(): void {
    const { arrived } = this;
    this.isSaving = false;
    this.arrived = undefined;
    if (arrived) this.follow(arrived.OFFICIAL, arrived.SUBMITTED);
  }

  private sent(names: readonly string[]): C {
    const { values, stored, source } = this;
    return names
      .filter((name) => this.controls[name]!.enabled)
      .map((name) => this.fields[name]!.send(values[name], values, stored[name], source!))
      .reduce<C>(joined, {} as C);
  }

  /** What does not know of a save yet, such as the template of a new record, does not take it back. */
  private newest(source: S, version: Version): FormValues {
    const next = this.read(source);
    const last = this.sources?.[version];
    if (!last) return next;
    const known = this.read(last);
    return isNewer(source, last) ? next : this.mapped((name) => (isSame(next[name], known[name]) ? this.bases[version][name] : next[name]));
  }

  private read(source: S): FormValues {
    return this.mapped((name) => this.fields[name]!.read(source));
  }

  /** Fields that keep their value are left alone, since somebody could be typing there. */
  private fill(values: FormValues): void {
    this.isFilling = true;
    for (const name of this.names) if (!isSame(this.controls[name]!.value, values[name])) this.controls[name]!.setValue(values[name]);
    this.isFilling = false;
    this.check();
  }

  private merge(name: string, typed: unknown, before: unknown, next: unknown): unknown {
    const { isSame } = this.fields[name]!;
    const own = this.unanswered.reduce((value, sent) => withStoredFiles(value, sent[name], before, next), typed);
    if (!isSame) return merged(own, before, next);
    return isSame(own, before) ? next : own;
  }

  /** Disables the fields that do not exist with the present values, so that they are neither checked nor sent, and marks the changed ones. */
  private check(): void {
    const { sources, values, version } = this;
    if (!sources || this.isFilling) return;
    for (const name of this.names) {
      const control = this.controls[name]!;
      const isEnabled = this.fields[name]!.isShown?.(values, sources[version]) ?? true;
      if (isEnabled !== control.enabled) control[isEnabled ? 'enable' : 'disable']();
      // What was typed may be no value at all, such as half a date.
      const isBroken = control.dirty && control.invalid;
      mark(control, isEnabled && (isBroken || this.isChanged(name, values, version)));
    }
    const isChanged = (name: string) => this.fields[name]!.hasVersions && this.isChanged(name, this.hidden.value, otherThan(version));
    mark(this.hidden, this.names.some(isChanged));
  }

  private isChanged(name: string, values: FormValues, version: Version): boolean {
    return !(this.fields[name]!.isSame ?? isSame)(values[name], this.bases[version][name]);
  }

  private mapped(value: (name: string) => unknown): FormValues {
    return Object.fromEntries(this.names.map((name) => [name, value(name)]));
  }
}

function isRecord(it: unknown): it is EntityModel {
  return it instanceof EntityModel && it.isNormal();
}

/** The source itself, or those that it consists of. */
function isNewer(source: unknown, last: unknown): boolean {
  const before = recordsOf(last);
  return recordsOf(source).some((it, i) => !before[i] || it.compareTo(before[i]) > 0);
}

function recordsOf(source: unknown): readonly EntityModel[] {
  return isRecord(source) ? [source] : Object.values(source ?? {}).filter(isRecord);
}

function otherThan(version: Version): Version {
  return version === 'OFFICIAL' ? 'SUBMITTED' : 'OFFICIAL';
}

function mark(control: FormControl, isDirty: boolean): void {
  if (isDirty !== control.dirty) control[isDirty ? 'markAsDirty' : 'markAsPristine']();
}

function joined<T>(a: T, b: T): T {
  if (!isSection(a) || !isSection(b)) return b;
  const inner = Object.entries(b).flatMap(([key, value]) => (value === undefined ? [] : [[key, joined(a[key], value)]]));
  return { ...a, ...Object.fromEntries(inner) };
}

function isSection(value: unknown): value is Readonly<Record<string, unknown>> {
  return typeof value === 'object' && value !== null && !Array.isArray(value);
}
