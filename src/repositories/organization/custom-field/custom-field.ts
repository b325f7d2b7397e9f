/*
 * Turns the JSON of the organisers' own fields into objects, with a class for each kind, and picks
 * what a form shows. CustomFieldCollection.fromJson finds the kind of a type in customFieldTypes
 * and the class for that kind in fieldClasses. For a form, view then collects the fields that
 * belong to it and admit the given conditions, and fills up the answers with defaults.
 */
import { log } from '@core/log/logger';
import { FormattedText } from '@core/values/formatted-text';
import { MimeType } from '@core/values/mime-type';
import { Course } from '../course';
import type { CustomDataCollection } from './custom-data';
import {
  type CheckboxFieldJson,
  type CustomData,
  type CustomFieldForm,
  type CustomFieldJson,
  customFieldTypes,
  type FileFieldJson,
  type IntegerFieldJson,
  type SelectFieldJson,
  type StringFieldJson,
} from './custom-field.api';

/** The properties of an item that decide which conditional fields it gets. */
export interface CustomFieldConditions {
  readonly category?: string;
  readonly course?: Course;
  readonly sponsor?: string;
  readonly exhibitor?: string;
}

abstract class FieldBase<J extends CustomFieldJson> {
  readonly customId: string;
  readonly form: CustomFieldForm;
  readonly label: string;
  readonly description: FormattedText;
  private readonly filter: { readonly [K in keyof CustomFieldConditions]?: readonly string[] };

  constructor(protected readonly json: J) {
    this.customId = json.customId;
    // The JSON doesn't name the form; it follows from the type, so 'TechSelectField' belongs to
    // 'tech'.
    this.form = customFieldTypes[json.type][0];
    this.label = json.label;
    this.description = FormattedText.fromJson(json.description, json.descriptionHtml);
    // Course names are turned into Course values, so that admits can compare them with the course
    // in the conditions. A name that Course doesn't know stays in the list as it is: dropping it
    // could leave the list empty, and an empty list admits everybody.
    this.filter = { ...json.filter, course: json.filter?.course?.map((name) => Course.getValueOr(name, name)) };
  }

  /** The answer that a new item starts with; there is none for a file. */
  makeDefaultData(): CustomData | undefined {
    return undefined;
  }

  /**
   * Looks only at the properties that conditions has, so {} admits everything. A missing or empty
   * list allows any value. A property that is present but undefined is looked up as '': with the
   * list ['guest', 'press'], { category: undefined } is refused, while {} passes.
   */
  admits(conditions: CustomFieldConditions): boolean {
    return (Object.keys(conditions) as (keyof CustomFieldConditions)[]).every((name) => {
      const allowed = this.filter[name];
      return !allowed?.length || allowed.includes(conditions[name] ?? '');
    });
  }
}

/**
 * V is the type of both the default and the answer, so the integer field can allow null for both
 * while the other kinds can't.
 */
abstract class ValueField<
  V extends NonNullable<CustomData['value']> | null,
  J extends CustomFieldJson & { readonly default: V },
> extends FieldBase<J> {
  /**
   * Initializers of a subclass run after the constructor of FieldBase, so json is already set here
   * and in the classes below.
   */
  readonly defaultValue: V = this.json.default;

  makeData(value: V): CustomData {
    return { customId: this.customId, value };
  }

  override makeDefaultData(): CustomData {
    return this.makeData(this.defaultValue);
  }
}

export class CustomStringField extends ValueField<string, StringFieldJson> {
  readonly kind = 'string';
  readonly required = this.json.required;
  readonly multiline = this.json.multiline;
  readonly maxlen = this.json.maxlen;
}

export class CustomSelectField extends ValueField<string, SelectFieldJson> {
  readonly kind = 'select';
  readonly keys = this.json.keys;
  /**
   * Pairs each key with the label at the same index, so both lists must have the same order. It
   * has to stay below keys, because initializers run from top to bottom.
   */
  private readonly options = new Map(this.keys.map((key, i) => [key, this.json.options[i]]));

  getOption(key: string): string | undefined {
    return this.options.get(key);
  }
}

export class CustomIntegerField extends ValueField<number | null, IntegerFieldJson> {
  readonly kind = 'integer';
  readonly required = this.json.required;
  readonly range = this.json.range;
}

export class CustomCheckboxField extends ValueField<boolean, CheckboxFieldJson> {
  readonly kind = 'checkbox';
}

export class CustomFileField extends FieldBase<FileFieldJson> {
  readonly kind = 'file';
  /**
   * Names that MimeType doesn't know drop out, so the list can be shorter than in the JSON, or
   * empty.
   */
  readonly mimeTypes = this.json.mimeTypes.flatMap((name) => MimeType.getValueOrUndefined(name) ?? []);

  /** The answer for a file that was just uploaded. */
  makeTemp(filename: string, tempFileId: string): CustomData {
    return { customId: this.customId, filename, tempFileId };
  }
}

/**
 * Needs an entry for each kind that customFieldTypes uses, as fromJson looks up the class by kind.
 */
const fieldClasses = {
  string: CustomStringField,
  select: CustomSelectField,
  integer: CustomIntegerField,
  checkbox: CustomCheckboxField,
  file: CustomFileField,
};

/** A field that an organiser added to a form of the event. */
export type CustomField = InstanceType<(typeof fieldClasses)[keyof typeof fieldClasses]>;

/** What a form shows: its fields in their order, and the answers with defaults for what was not answered yet. */
export interface CustomFieldView {
  readonly fields: readonly CustomField[];
  readonly data: CustomDataCollection;
}

export class CustomFieldCollection {
  readonly byId: ReadonlyMap<string, CustomField>;
  readonly groups: { readonly hasTech: boolean };

  private constructor(readonly fields: readonly CustomField[]) {
    // If a customId is repeated, the last field wins here, while fields keeps them all.
    this.byId = new Map(fields.map((field) => [field.customId, field]));
    // Passes no conditions, so a tech field counts even if its filter would hide it from some
    // people.
    this.groups = { hasTech: this.filtered('tech').length > 0 };
  }

  static fromJson(json: readonly CustomFieldJson[] = []): CustomFieldCollection {
    return new CustomFieldCollection(
      json.flatMap((field) => {
        // The check has to come before the look-up, which would throw for a type that isn't in the
        // table. The cast is there because the compiler can't tell that the class found fits this
        // very field.
        if (field.type in customFieldTypes) return [new fieldClasses[customFieldTypes[field.type][1]](field as never)];
        log.error('ignoring custom field of unknown type:', field.type);
        return [];
      }),
    );
  }

  /** The fields of a form; with `conditions`, only the fields that apply to them. */
  filtered(form: CustomFieldForm, conditions: CustomFieldConditions = {}): readonly CustomField[] {
    // The fields stay in the order of the JSON.
    return this.fields.filter((field) => field.form === form && field.admits(conditions));
  }

  /** Also fields that are not shown get their defaults. */
  view(form: CustomFieldForm, data: CustomDataCollection, conditions?: CustomFieldConditions): CustomFieldView {
    // The defaults come from all fields of the form, so lunch gets its '' even where the
    // conditions hide it. Answers to fields of other forms that are already in data stay there.
    return { fields: this.filtered(form, conditions), data: data.withDefaults(this.filtered(form)) };
  }
}
