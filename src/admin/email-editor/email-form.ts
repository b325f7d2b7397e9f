/*
 * Holds the editable state of an e-mail template as a record form. Each section is tagged with a
 * key while it is in the form and loses it on the way out. Adding, moving and removing write a
 * whole new list to the sections control; its value changes then rebuild the array of section
 * controls, and an edit in one of those is written back to the list. The list is what counts, and
 * the controls mirror it. Moving and removing also redo the layout of a plain-text section that
 * gains or loses the first place.
 */
import { FormControl, type ValidatorFn, Validators } from '@angular/forms';
import { type Field, RecordForm } from '@core/forms/record-form';
import { TranslatedText } from '@core/locale/translated-text.api';
import type { EmailSection } from '@repositories/email-template/email-section';
import { EmailTargetGroup } from '@repositories/email-template/email-template.api';
import type { EmailTemplateContent, EmailTemplateSource } from '@repositories/email-template/email-template.service';
import { withColor, withLayout } from './sections/new-email-section';

/** `key` tells it from the others, also after it was changed: two people can edit different sections at the same time. */
type KeyedSection = EmailSection & { readonly key: string };

/**
 * The key copies the section's id, so keying a section a second time changes nothing.
 */
const keyed = (section: EmailSection): KeyedSection => ({ ...section, key: section.sectionId });
const withoutKey = ({ key: _, ...section }: KeyedSection) => section as EmailSection;

/**
 * `send` wraps the value under its own name, so `field('subjectLine')` sends an object with
 * `subjectLine` alone. `satisfies` checks the shape but keeps the narrower type.
 */
function field<K extends keyof EmailTemplateContent>(name: K, validators: readonly ValidatorFn[] = []) {
  const read = (content: EmailTemplateContent) => content[name];
  return { read, send: (value) => ({ [name]: value }), validators } satisfies Field<
    EmailTemplateContent[K],
    EmailTemplateContent,
    Partial<EmailTemplateContent>
  >;
}

const fields = {
  name: field('name', [Validators.required, Validators.pattern(/\S/)]),
  targetGroup: field('targetGroup'),
  emailSendPolicy: field('emailSendPolicy'),
  subjectLine: field('subjectLine'),
  fromDisplayName: field('fromDisplayName'),
  sections: {
    read: ({ sections }: EmailTemplateContent): readonly KeyedSection[] => sections.map(keyed),
    send: (sections: readonly KeyedSection[]) => ({ sections: sections.map(withoutKey) }),
  },
};

/** That of an event by default. */
export function newContent(targetGroup: EmailTargetGroup = EmailTargetGroup.ORG): EmailTemplateContent {
  const [subjectLine, fromDisplayName] = [TranslatedText.makeEmpty(), TranslatedText.makeEmpty()];
  return { name: '', targetGroup, emailSendPolicy: 'ONE_TIME', subjectLine, fromDisplayName, sections: [] };
}

/** What the user edits of a template. */
export class EmailForm extends RecordForm<EmailTemplateContent, Partial<EmailTemplateContent>, typeof fields> {
  /** One for each section, in their order. */
  sections: readonly FormControl<KeyedSection>[] = [];
  private readonly list = this.group.controls.sections;

  constructor() {
    super(fields, newContent());
    // The form starts with the empty list of `newContent`, which the empty `sections` matches
    // until the first change comes in.
    this.list.valueChanges.subscribe((sections) => (this.sections = sections.map((it) => this.controlOf(it))));
  }

  get content(): EmailTemplateContent {
    const { emailSendPolicy, sections, ...basicSettings } = this.values;
    return { ...basicSettings, emailSendPolicy, sections: sections.map(withoutKey) };
  }

  /** `color` is that of the event's e-mails. The `template` is read again before it is saved. */
  show(content: EmailTemplateContent & { readonly template?: EmailTemplateSource }, color: string): void {
    this.follow({ ...content, sections: withColor(content.sections, color) });
  }

  add(section: EmailSection): void {
    this.list.setValue([...this.list.value, keyed(section)]);
  }

  move(index: number, to: number, color: string): void {
    const sections = [...this.list.value];
    // The inner splice runs first, so `to` counts in the list without the moved section: with A,
    // B, C, moving 0 to 2 leaves B, C and then gives B, C, A.
    sections.splice(to, 0, ...sections.splice(index, 1));
    this.rearrange(sections, color);
  }

  remove(index: number, color: string): void {
    this.rearrange(
      this.list.value.filter((_, i) => i !== index),
      color,
    );
  }

  /** The layout of a section depends on whether it opens the e-mail. */
  private rearrange(sections: readonly KeyedSection[], color: string): void {
    // When C moves to the front of A, B, C, `before` is A and `first` is C: both get a new layout,
    // and B stays the same object. If the first section stays, none is laid out again. Either may
    // be undefined when a list is empty.
    const [[before], [first]] = [this.list.value, sections];
    const hasMoved = (it: KeyedSection) => before !== first && (it === before || it === first);
    const layOut = (it: KeyedSection) =>
      hasMoved(it) && it.sectionType === 'PlainTextEmailSection' ? keyed(withLayout(it, { color, isFirst: it === first })) : it;
    this.list.setValue(sections.map(layOut));
  }

  private controlOf(section: KeyedSection): FormControl<KeyedSection> {
    // Found by key and not by position, so a section keeps its control when it moves or its
    // content is replaced.
    const known = this.sections.find(({ value }) => value.key === section.key);
    if (known) {
      // Without `emitEvent: false` this would count as an edit and write the list again while its
      // change is still being handled.
      if (known.value !== section) known.setValue(section, { emitEvent: false });
      return known;
    }
    const control = new FormControl(section, { nonNullable: true });
    // Replaces by key, so the edit reaches its section wherever that stands by now. The list then
    // comes back to `controlOf`, which finds the same object in the control and sets nothing.
    control.valueChanges.subscribe((next) => this.list.setValue(this.list.value.map((it) => (it.key === next.key ? next : it))));
    return control;
  }
}
