/*
 * Describes the table of sessions: which columns there are, what each cell shows, how each column
 * filters, and which sessions come first. Three helpers build the repeated kinds of column (yes/no
 * flags, tasks, and days or times), and entries then spread a helper's result and override single
 * fields after it. Each row brings its own `clock`, so that the days and times of its lecture are
 * worked out from the row alone. Some values arrive later than the row itself, which is why such
 * columns carry an `isKnown` check beside their value.
 */
import type { AdminTable, ColumnFilter, TableColumn } from '../../table/admin-table';
import type { SessionRow } from './session-rows';

/**
 * Flags start out hidden. A column that should show at once has to set `isHidden: false` after the
 * spread, as `needsApproval` does; set before it, the `true` from here would win.
 */
function flagColumn(id: string, title: string, value: (row: SessionRow) => boolean): TableColumn<SessionRow> {
  return { id, title, value, width: 100, isHidden: true, filter: { kind: 'YES_NO' } };
}

/** For what is there, missing, or not wanted. */
function taskColumn(id: string, title: string, missing: string, isDone: (row: SessionRow) => boolean | undefined): TableColumn<SessionRow> {
  // Three outcomes: undefined gives an empty cell, true gives "Yes", and false gives the word
  // passed as `missing`. A session with `hasSlides` false reads "Missing", while one with
  // undefined stays blank.
  const label = (row: SessionRow) => {
    const value = isDone(row);
    if (value === undefined) return '';
    return value ? $localize`:@@common_lib.dialog_actions.yes:Yes` : missing;
  };
  // The same function serves the cell and the filter, so the filter offers exactly the words that
  // the cells show.
  return { id, title, value: label, width: 130, isHidden: true, filter: { kind: 'LABEL', label } };
}

/**
 * Builds a column from one side of the lecture's period, as a day or as a time. Columns of the end
 * are hidden by default, those of the start are not.
 */
function dateColumn(id: string, title: string, side: 'start' | 'end', part: 'dayInTable' | 'time'): TableColumn<SessionRow> {
  const label = ({ clock, lecture }: SessionRow) => clock[part](lecture.period[side]);
  // Times bring their minute as an order, because their labels do not sort well as text: "10:00"
  // would come before "9:00". Days go without one.
  const order = part === 'time' ? ({ clock, lecture }: SessionRow) => clock.minute(lecture.period[side]) : undefined;
  return {
    ...{ id, title, width: 150, isHidden: side === 'end' },
    // The value remains the moment itself; only `text` turns it into words.
    value: ({ lecture }) => lecture.period[side],
    // Only a time goes through `named`. The filter uses the bare label, without what `named` may
    // add.
    text: (row) => (part === 'time' ? row.clock.named(label(row), row.lecture.period[side]) : label(row)),
    filter: { kind: 'LABEL', label, order },
  };
}

const missing = $localize`:@@org_admin.lectures.missing:Missing`;

/** What speakers propose is read after the list. */
const ofForm = { isKnown: (it: SessionRow) => it.hasForm };

/**
 * Shared by the columns that are searched as free text.
 */
const text = { kind: 'TEXT' } satisfies ColumnFilter<SessionRow>;

/**
 * The fields in `order` are ids of columns below, so renaming an id means changing it there too.
 * Descending puts true before false: sessions that need approval lead, and within each group the
 * earlier start comes first.
 */
export const sessionsTable: AdminTable<SessionRow> = {
  key: 'LECTURE',
  rowId: ({ lecture }) => lecture.orgEventId.eventId,
  order: [
    { field: 'needsApproval', dir: 'desc' },
    { field: 'start', dir: 'asc' },
  ],
  columns: [
    { ...flagColumn('isPublished', $localize`:@@org_admin.ticket_category.published:Published`, (it) => it.isPublished), ...ofForm },
    {
      ...flagColumn('needsApproval', $localize`:@@org_admin.lectures.needs_approval:Needs approval`, (it) => it.needsApproval),
      ...ofForm,
      isHidden: false,
    },
    {
      id: 'name',
      title: $localize`:@@org_admin.rooms.name:Name`,
      width: 300,
      isPerLocale: true,
      isTitle: true,
      value: ({ names }) => names,
      // Names are held per locale, so whether one is known is asked for the locale in question.
      isKnown: (it, locale) => it.isNameKnown(locale),
      filter: text,
    },
    {
      id: 'format',
      title: $localize`:@@lecture_table_lib.lecture_form.format:Format`,
      width: 130,
      value: ({ format }) => format,
      filter: { kind: 'LABEL', label: ({ format }) => format },
    },
    {
      id: 'sessionType',
      title: $localize`:@@lecture_table_lib.lecture_form.type:Type`,
      width: 130,
      isHidden: true,
      value: ({ type }) => type,
      filter: { kind: 'LABEL', label: ({ type }) => type },
    },
    {
      id: 'topics',
      title: $localize`:@@lecture_list_lib.program_filter.topic:Topic`,
      width: 200,
      isHidden: true,
      value: (it) => it.topics,
      filter: text,
    },
    {
      id: 'classification',
      title: $localize`:@@org-admin-submenu.title.classification_tags:Classification tags`,
      width: 130,
      isHidden: true,
      value: ({ tags }) => tags,
      filter: text,
    },
    {
      ...dateColumn('day', $localize`:@@org_admin.lectures.day:Day`, 'start', 'dayInTable'),
      width: 230,
      filter: {
        kind: 'PERIOD',
        period: ({ lecture }) => lecture.period,
        // The day is that of the start, by the row's clock. A session from 23:00 to 01:00 is
        // labelled with the first of its two days.
        label: ({ clock, lecture }) => clock.dayOf(lecture.period.start).toString(),
      },
    },
    dateColumn('start', $localize`:@@time_lib.period_select.start:Start`, 'start', 'time'),
    dateColumn('endDay', $localize`:@@org_admin.lectures.end_day:Last day`, 'end', 'dayInTable'),
    dateColumn('end', $localize`:@@time_lib.period_select.end:End`, 'end', 'time'),
    {
      id: 'duration',
      title: $localize`:@@org_admin.lectures.minutes:Minutes`,
      width: 100,
      align: 'end',
      isHidden: true,
      value: ({ lecture }) => lecture.period.duration,
      filter: { kind: 'NUMBER' },
    },
    {
      id: 'room',
      title: $localize`:@@lecture_table_lib.lecture_form.room:Room`,
      width: 150,
      value: ({ room }) => room,
      // An undefined room is one that is not known. The filter still needs a string as its label,
      // hence the default of an empty text there.
      isKnown: ({ room }) => room !== undefined,
      filter: { kind: 'LABEL', label: ({ room = '' }) => room },
    },
    flagColumn('isBooking', $localize`:@@org_admin.lectures.booked:Participant format`, (it) => it.isBooking),
    taskColumn(
      'isVendorBooking',
      $localize`:@@org_admin.lectures.booked_by_exhibitor:Booked by an exhibitor`,
      $localize`:@@org_admin.lectures.open:Open`,
      (it) => it.isBookedByExhibitor,
    ),
    { ...taskColumn('isSlides', $localize`:@@org_admin.lectures.slides:Slides`, missing, (it) => it.hasSlides), ...ofForm },
    { ...flagColumn('isHandout', $localize`:@@program_lib.lecture.handout:Handout`, (it) => it.hasHandout), ...ofForm },
    {
      ...taskColumn('isRequirements', $localize`:@@org_admin.lectures.requirements:Tech needs`, missing, (it) => it.hasRequirements),
      ...ofForm,
    },
    {
      id: 'speakers',
      title: $localize`:@@screens.speakers:Speakers`,
      width: 200,
      isHidden: true,
      value: (it) => it.speakers,
      // This goes by truthiness: undefined counts as not known, whereas an array counts as known
      // even when it is empty.
      isKnown: (it) => !!it.speakers,
      filter: text,
    },
    {
      id: 'companies',
      title: $localize`:@@org_admin.menu.vendors:Exhibitors`,
      width: 200,
      isHidden: true,
      value: (it) => it.vendors,
      isKnown: (it) => !!it.vendors,
      filter: text,
    },
    { id: 'video', title: $localize`:@@video:Video`, width: 300, isHidden: true, value: (it) => it.video, filter: text },
    {
      ...flagColumn('isPublic', $localize`:@@org_admin.lectures.public:Public programme`, (it) => it.isPublic),
      // This flag waits for `hasSource`, not for `hasForm` as the other late flags do.
      isKnown: (it) => it.hasSource,
    },
  ],
};
