/** Each type of field that organisers can add: the form that it belongs to, and its kind. */
export const customFieldTypes = {
  BookingStringField: ['booking', 'string'],
  BookingSelectField: ['booking', 'select'],
  BookingIntegerField: ['booking', 'integer'],
  BookingCheckboxField: ['booking', 'checkbox'],
  VendorStringField: ['vendor', 'string'],
  VendorSelectField: ['vendor', 'select'],
  VendorIntegerField: ['vendor', 'integer'],
  VendorCheckboxField: ['vendor', 'checkbox'],
  VendorFileField: ['vendorFile', 'file'],
  AdminVendorStringField: ['vendorOrgAdmin', 'string'],
  AdminVendorSelectField: ['vendorOrgAdmin', 'select'],
  AdminVendorIntegerField: ['vendorOrgAdmin', 'integer'],
  AdminVendorCheckboxField: ['vendorOrgAdmin', 'checkbox'],
  QuestionaireStringField: ['questionnaire', 'string'],
  QuestionaireSelectField: ['questionnaire', 'select'],
  TechStringField: ['tech', 'string'],
  TechSelectField: ['tech', 'select'],
  TechIntegerField: ['tech', 'integer'],
  TechCheckboxField: ['tech', 'checkbox'],
  LectureStringField: ['lecture', 'string'],
  LectureSelectField: ['lecture', 'select'],
  SpeakerStringField: ['speaker', 'string'],
  SpeakerFormSelectField: ['speakerForm', 'select'],
  SpeakerFormCheckboxField: ['speakerForm', 'checkbox'],
  ProposalFormCheckboxField: ['proposalForm', 'checkbox'],
  /** The address of a page of the person, beside those in social networks. */
  ProfileLinkField: ['profileLink', 'string'],
  ProposalFileField: ['proposalFile', 'file'],
} as const;

type Types = typeof customFieldTypes;
export type CustomFieldForm = Types[keyof Types][0];
export type CustomFieldKind = Types[keyof Types][1];

interface FieldJson<K extends CustomFieldKind> {
  readonly type: { [T in keyof Types]: Types[T][1] extends K ? T : never }[keyof Types];
  readonly customId: string;
  readonly label: string;
  readonly description?: string | null;
  readonly descriptionHtml?: string | null;
  /** Who is asked this field: everybody, unless values are listed. */
  readonly filter?: {
    readonly category?: readonly string[];
    readonly course?: readonly string[];
    readonly sponsor?: readonly string[];
    readonly exhibitor?: readonly string[];
  };
}

export interface StringFieldJson extends FieldJson<'string'> {
  readonly default: string;
  readonly required: boolean;
  readonly multiline: boolean;
  readonly maxlen: number;
}

export interface SelectFieldJson extends FieldJson<'select'> {
  /** A key, or the empty string. */
  readonly default: string;
  readonly keys: readonly string[];
  /** The label of each key. */
  readonly options: readonly string[];
}

export interface IntegerFieldJson extends FieldJson<'integer'> {
  readonly default: number | null;
  readonly required: boolean;
  readonly range: readonly [min: number, max: number];
}

export interface CheckboxFieldJson extends FieldJson<'checkbox'> {
  readonly default: boolean;
}

export interface FileFieldJson extends FieldJson<'file'> {
  readonly mimeTypes: readonly string[];
}

export type CustomFieldJson = StringFieldJson | SelectFieldJson | IntegerFieldJson | CheckboxFieldJson | FileFieldJson;

/** One answer. The answer to a file field has a file name instead of a value. */
export interface CustomData {
  readonly customId: string;
  /** `null` when a number is left out. */
  readonly value?: string | number | boolean | null;
  readonly filename?: string;
  /** Set for a file that was just uploaded. */
  readonly tempFileId?: string;
}
