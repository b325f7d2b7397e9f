/*
 * Holds the state and rules shared by the questions that are answered with a set of keys. The kind
 * of form decides whether these are keywords, stored by the id of the question, or entries of the
 * event's topics or regions, stored as a list of their own. Earlier answers fill local signals
 * that the user then edits; the counts, limits and hint follow from those signals. A subclass
 * supplies the template and calls toggle and submit.
 */
import { computed, Directive, inject, input, linkedSignal, output } from '@angular/core';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { type KeywordForm, keywordLimits, offeredKeywords } from '../../flow/form-answers';
import type { StepEvent, StepView } from '../../flow/onboard-step';
import type { Choice } from './choices.component';

/** The answers that are not keywords, but entries of another list of the event. */
const lists = { OnboardFormTopics: 'topics', OnboardFormGeoRegion: 'regions' } as const;

type Kind = KeywordForm['kind'] | keyof typeof lists;
/**
 * A union with one view for each kind, so that a view's form and its kind stay matched.
 */
type KeywordStepView = { [K in Kind]: StepView<K> }[Kind];

/**
 * One shared array instead of a new one each time. A fresh empty array would count as a change of
 * the known answers and reset what the user has chosen whenever the view changes.
 */
const nothing: readonly string[] = [];

/** A question that is answered with keywords, and for which participants may be able to write one of their own. */
@Directive()
export abstract class KeywordStep {
  readonly view = input.required<KeywordStepView>();
  readonly action = output<StepEvent>();

  protected readonly form = computed(() => this.view().step.form);
  private readonly isPhone = inject(DeviceDetectService).isPhone;
  private readonly list = computed(() => {
    const { kind } = this.form();
    return kind in lists ? lists[kind as keyof typeof lists] : undefined;
  });
  protected readonly known = computed(() => {
    const [{ answers }, list] = [this.view(), this.list()];
    return list ? answers[list] : (answers.keywords[this.form().id] ?? nothing);
  });
  /** The key under which the profile keeps the keyword of the user's own; undefined if there can be none. */
  protected readonly ownKey = computed(() => ('writein' in this.form() ? (this.form() as KeywordForm).writein : undefined));
  private readonly knownWord = computed(() => this.view().answers.writein[this.ownKey() ?? ''] ?? '');

  /**
   * Editable, and reset when the known answers change.
   */
  protected readonly chosen = linkedSignal(this.known);
  protected readonly ownWord = linkedSignal(this.knownWord);

  private readonly labels = computed(() => {
    const { organization } = this.view();
    return (
      organization &&
      { topics: organization.topicLabels, regions: organization.geoLabels, keywords: organization.keywordLabels }[this.list() ?? 'keywords']
    );
  });
  protected readonly offered = computed(() => {
    const list = this.list();
    if (!list) return offeredKeywords(this.form() as KeywordForm);
    // Topics have a list of their own in the organization, while regions are taken from the keys
    // of their labels.
    return (list === 'topics' ? this.view().organization?.topics : [...(this.labels()?.keys() ?? [])]) ?? nothing;
  });
  /**
   * Topics and regions have no limits, so those questions are never full or incomplete.
   */
  private readonly limits = computed(() => (this.list() ? { min: 0, max: Infinity } : keywordLimits(this.form() as KeywordForm)));
  /**
   * A word of the user's own takes up a place like a keyword does.
   */
  private readonly count = computed(() => this.chosen().length + (this.ownWord() ? 1 : 0));
  protected readonly isFull = computed(() => this.count() >= this.limits().max);
  protected readonly isIncomplete = computed(() => this.count() < this.limits().min);
  protected readonly hint = computed(() => {
    // The total never promises more than there is to choose. Three keywords and an own word under
    // a maximum of 10 give 4.
    const most = Math.min(this.limits().max, this.offered().length + (this.ownKey() ? 1 : 0));
    const text = this.isPhone
      ? $localize`:@@onboard_lib.step_multiselect.keyword_phone:Tap a keyword to select or deselect it (${this.count()}:selected:/${most}:countMax:)`
      : $localize`:@@onboard_lib.step_multiselect.keyword:Click on keyword to select/deselect (${this.count()}:selected:/${most}:countMax:)`;
    const { min } = this.limits();
    return min ? `${text}. ${$localize`:@@onboard_lib.step_multiselect.at_least:Choose at least ${min}:countMin:.`}` : text;
  });

  protected readonly choices = computed(() => this.offered().map((keyword) => this.choiceOf(keyword)));

  protected choiceOf(key: string): Choice {
    // The key stands in for a label that is missing.
    return { key, label: this.labels()?.get(key) ?? key, color: this.view().organization?.keywordColors.get(key) };
  }

  protected toggle(keyword: string): void {
    const chosen = this.chosen();
    if (chosen.includes(keyword)) this.chosen.set(chosen.filter((it) => it !== keyword));
    else if (!this.isFull()) this.chosen.set([...chosen, keyword]);
  }

  protected submit(): void {
    // The form can be submitted without its button, so the minimum is checked here too.
    if (this.isIncomplete()) return;
    const [{ answers }, list, key] = [this.view(), this.list(), this.ownKey()];
    this.action.emit({
      type: 'SUBMIT',
      answers: list
        ? { [list]: this.chosen() }
        : {
            keywords: { ...answers.keywords, [this.form().id]: this.chosen() },
            writein: key ? { ...answers.writein, [key]: this.ownWord() } : answers.writein,
          },
    });
  }
}
