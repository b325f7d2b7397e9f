/*
 * Defines the settings cards for meetings: two for the times at which participants meet each
 * other, and two for how meetings with exhibitors are booked. A card describes its fields, with
 * `read` taking a value from the event and `send` turning an edited one into the part of the
 * organization to save. `networkingCard` and `partnerCard` each serve a variant on site and one by
 * video call, so the variants differ just in what is passed in. Both get their `losses` from
 * `keptMeetings`, which counts the booked meetings that the old values allowed and the new ones do
 * not.
 */
import { inject } from '@angular/core';
import { Validators } from '@angular/forms';
import { differing } from '@core/forms/merge';
import type { FormValues } from '@core/forms/record-form';
import { type Period, PeriodCollection } from '@core/time/period.api';
import { vendorRoleOptions, type VendorRoleWhitelist } from '@features/exhibitors/shared/select/vendor-role-options';
import { outsideOf } from '@repositories/organization/event-days';
import { EventType } from '@repositories/organization/event-type';
import { type SlotRules, timeSlots } from '@repositories/organization/meeting-slot-config';
import type { OrganizationFields } from '@repositories/organization/organization.api';
import { MeetingsAheadService } from '@repositories/spot/meetings-ahead.service';
import { lossOf } from '../../card/loss-of';
import { numberField, ownField, settingsCard, type SettingsCard, toggle, translatedField } from '../../card/settings-card';
import type { EventSource } from '../../frame/console-page';

/** Meetings that are booked do not follow new rules. `allowed` says which ones the values of the card allow; others have been exceptions before. */
function keptMeetings(types: readonly EventType[], allowed: (values: FormValues) => (meeting: Period) => boolean): SettingsCard['losses'] {
  // There are two steps because `inject` works in the first, which runs in an injection context,
  // while the second runs for a change, possibly much later.
  return () => {
    const booked = inject(MeetingsAheadService);
    return ({ from, stored, values, isChanged }) => {
      // Other fields, such as the tickets, do not move any slot, so the booked meetings are not
      // even requested.
      if (!['times', 'duration', 'pad'].some(isChanged)) return [];
      // After a change of the length, the times still say which meetings fall out.
      const rules = [allowed, isWithinTimes].map((rule) => [rule(stored), rule(values)] as const);
      // Each rule is compared with itself, before and after. With the length going from 20 to 15
      // minutes, a meeting of 20 leaves the slots though it is still within the times, and counts.
      // One at an odd time was never in a slot and counts once it leaves the times. `some` counts
      // a meeting once even if both rules drop it.
      const isKept = (meeting: Period) => rules.some(([wasAllowed, isAllowed]) => wasAllowed(meeting) && !isAllowed(meeting));
      // This stays a promise, so the card need not wait for the meetings before it has the list of
      // losses. Without a list of meetings the count is undefined, not zero.
      const count = booked.times(from.orgId, types).then((it) => it?.filter(isKept).length);
      return [
        lossOf(
          count,
          (count) =>
            $localize`:@@org_admin.losses.kept_meetings:Booked meetings that do not fit this: ${count}:count:. They keep their time and length. If they should not take place, please tell the people.`,
        ),
      ];
    };
  };
}

/**
 * One period has to hold the whole meeting; two that touch are not joined.
 */
function isWithinTimes({ times }: FormValues): (meeting: Period) => boolean {
  return (meeting) => (times as readonly Period[]).some((it) => it.containsPeriod(meeting));
}

/**
 * `ifEmpty`, `read` and `send` carry what differs between the variants. Meetings here have no
 * fixed slots, so `isWithinTimes` is the whole rule and `keptMeetings` compares it twice, which
 * does not change the count.
 */
function networkingCard(
  title: string,
  help: 'ON_PREMISE_NETWORKING_TIMES' | 'VIDEO_CALL_NETWORKING_TIMES',
  types: readonly EventType[],
  ifEmpty: (event: EventSource) => string,
  read: (event: EventSource) => PeriodCollection,
  send: (periods: PeriodCollection) => OrganizationFields,
) {
  return settingsCard({
    title,
    help,
    helpBox: help,
    fields: {
      times: ownField<readonly Period[]>({
        label: title,
        // The page hands this hint to the editor as the note for an empty list, so it describes
        // what happens without times.
        hint: (_, event) => ifEmpty(event),
        read: (event) => read(event).periods,
        send: (periods) => send(new PeriodCollection(periods)),
      }),
    },
    losses: keptMeetings(types, isWithinTimes),
  });
}

/** When participants can meet each other at the meeting spots, and in video calls. */
export const networkingCards = [
  networkingCard(
    $localize`:@@org_admin.networking.on_site:On-site networking times`,
    'ON_PREMISE_NETWORKING_TIMES',
    [EventType.SPOT, EventType.VIP_SPOT],
    () => $localize`:@@org_admin.networking.no_on_site:Without a time here, participants cannot book meetings with each other on site.`,
    ({ networking }) => networking,
    (periods) => ({ networking: periods.toPeriodJson().periods }),
  ),
  networkingCard(
    $localize`:@@org_admin.networking.video_calls:Video call networking times`,
    'VIDEO_CALL_NETWORKING_TIMES',
    [EventType.PHONE_SPOT, EventType.PHONE_VIP_SPOT],
    // Exhibitors meet visitors at their networking tables by video call, too.
    ({ isVipSpotEnabled }) =>
      isVipSpotEnabled
        ? $localize`:@@org_admin.networking.no_tables:Without a time here, participants can book neither networking tables nor video calls with each other.`
        : $localize`:@@org_admin.networking.no_video_calls:Without a time here, participants cannot book video calls with each other.`,
    ({ phones }) => phones.networking,
    (periods) => ({ phones: { networking: periods.toPeriodJson().periods } }),
  ),
] as const;

/**
 * Names both the config that is read from the event and the key under which changes are sent.
 */
type Kind = 'eventBoothConfig' | 'eventPhoneBoothConfig';

/**
 * Gives the two lists the names they have in the config, so that a difference between two choices
 * can be sent as it is.
 */
const whitelists = ({ sponsors, exhibitors }: VendorRoleWhitelist) => ({ sponsorsWhitelist: sponsors, exhibitorsWhitelist: exhibitors });

/**
 * Works out the slots once and returns a lookup by key. A meeting has to match a slot in length as
 * well as start: one of 20 minutes is refused where the slot now has 15.
 */
function allowedSlots(values: FormValues): (time: Period) => boolean {
  const slots = new Set(timeSlots(values as unknown as SlotRules).map(({ key }) => key));
  return (time) => slots.has(time.key);
}

const formerTimes = $localize`:@@org_admin.losses.former_times:Times that exhibitors have opened before can be booked until they close them.`;

/** How the meetings of one kind with exhibitors are booked. The templates `times`, `tickets` and `vendorRoles` are the page's. */
function partnerCard(kind: Kind, title: string, help: 'ON_SITE_PARTNER_MEETINGS' | 'VIRTUAL_PARTNER_MEETINGS') {
  // Wraps a part of the config under its kind, which keeps a change on one card away from the
  // other kind of meetings.
  const send = (config: OrganizationFields[Kind]): OrganizationFields => ({ [kind]: config });
  const isLocked = (_: unknown, { [kind]: config }: EventSource) => config.isConfigLocked;
  // Each entry becomes two fields, one to edit and one that is locked, so limits and labels are
  // kept here once.
  const numbers = [
    { name: 'duration', min: 1, max: 60, label: $localize`:@@org_admin.partner_meetings.duration:Meeting duration in minutes` },
    { name: 'pad', min: 0, max: 60, label: $localize`:@@org_admin.partner_meetings.pad:Break after it in minutes`, isBeside: true },
    { name: 'defaultSlots', min: 1, max: 50, label: $localize`:@@org_admin.partner_meetings.slots:Default number of parallel meetings` },
  ] as const;
  // Only the break has `isBeside`, hence the check with `in`, which yields false for the others.
  const common = ({ name, label, ...field }: (typeof numbers)[number]) => ({
    label,
    isBeside: 'isBeside' in field,
    read: ({ [kind]: config }: EventSource) => config[name],
  });
  const slotFields = numbers.map((it) => [
    it.name,
    numberField({
      ...common(it),
      min: it.min,
      required: true,
      hint: $localize`:@@org_admin.partner_meetings.range:From ${it.min}:min: to ${it.max}:max:`,
      validators: [Validators.max(it.max)],
      // The reverse of the condition of the locked fields, so exactly one of the two is shown for
      // a number.
      isShown: (...form) => !isLocked(...form),
      send: (value) => send({ [it.name]: value }),
    }),
  ]);
  /** In their place, once the backend has locked them. */
  const lockedFields = numbers.map((it) => [
    `${it.name}Locked`,
    numberField({
      ...common(it),
      isReadOnly: true,
      hint: $localize`:@@org_admin.partner_meetings.locked:This can no longer be changed.`,
      isShown: isLocked,
      // A locked field is an enabled control in the form, so it needs a `send` of its own that
      // adds nothing. The suffix of its name keeps it from replacing the editable field when both
      // lists are merged.
      send: () => ({}),
    }),
  ]);

  return settingsCard({
    title,
    help,
    helpBox: help,
    fields: {
      ...Object.fromEntries([...slotFields, ...lockedFields]),
      tickets: ownField<ReadonlySet<string>>({
        label: $localize`:@@org_admin.partner_meetings.tickets:Who can book`,
        // An event without tickets has nothing to choose from.
        isShown: (_, event) => event.tickets.size() > 0,
        read: ({ [kind]: { ticketsWhitelist } }) => new Set(ticketsWhitelist),
        send: (tickets) => send({ ticketsWhitelist: [...tickets] }),
      }),
      vendorRoles: ownField<VendorRoleWhitelist>({
        label: $localize`:@@org_admin.partner_meetings.vendors:Who takes meetings`,
        isBeside: true,
        // Also shown when there are no roles to offer but one of the stored lists still has
        // entries; otherwise these would restrict who takes meetings without being visible.
        isShown: (_, event) =>
          [vendorRoleOptions(event), event[kind].sponsorsWhitelist, event[kind].exhibitorsWhitelist].some(({ length }) => length),
        read: ({ [kind]: { sponsorsWhitelist, exhibitorsWhitelist } }) => ({
          sponsors: sponsorsWhitelist,
          exhibitors: exhibitorsWhitelist,
        }),
        // Compares with what is stored and sends the list that differs. If `gold` is added to the
        // sponsors, the exhibitors are left out.
        send: (chosen, _, stored) => send(differing(whitelists(stored), whitelists(chosen))),
      }),
      partnersDeactivate: toggle({
        label: $localize`:@@org_admin.partner_meetings.confirm:Exhibitors confirm each meeting themselves`,
        // The switch says the opposite of the stored value: automatic confirmation is on when
        // exhibitors do not confirm, so it is turned round here and again in `send`.
        read: ({ [kind]: { autoConfirm } }: EventSource) => !autoConfirm,
        send: (isConfirmed) => send({ autoConfirm: !isConfirmed }),
      }),
      isAnswerRequired: toggle({
        label: $localize`:@@org_admin.partner_meetings.answer:Visitors must answer the question when they book`,
        isBeside: true,
        read: ({ [kind]: config }: EventSource) => config.isAnswerRequired,
        send: (isAnswerRequired) => send({ isAnswerRequired }),
      }),
      question: translatedField({
        label: $localize`:@@org_admin.partner_meetings.question:Question for people who book`,
        required: true,
        maxlength: 600,
        // Read from `questionSource` but sent as `question`; the two names differ on purpose of
        // the call below.
        read: ({ [kind]: { questionSource } }: EventSource) => questionSource,
        send: (question) => send({ question }),
      }),
      times: ownField<readonly Period[]>({
        label: '',
        heading: $localize`:@@org_admin.partner_meetings.times:Meeting time`,
        hint: $localize`:@@org_admin.partner_meetings.opened_by_exhibitors:Exhibitors who have planned their own times open new ones themselves. Without a time here they can open none, but those that are open can still be booked.`,
        read: ({ [kind]: { times } }) => times,
        send: (periods) => send({ times: new PeriodCollection(periods).toJson() }),
      }),
    },
    losses: () => {
      // Called right here, while the injection context is still there for the service; the
      // function below just uses the result.
      const lossesOf = keptMeetings([kind === 'eventBoothConfig' ? EventType.BOOTH : EventType.PHONE_BOOTH], allowedSlots)!();
      return (change) => {
        const isKept = allowedSlots(change.values);
        const isOutside = outsideOf(change.from);
        // Looks for a slot of the old rules that the new ones lack. Going from 20 to 15 minutes is
        // enough, since no old slot has the new length. Slots for which `isOutside` holds are
        // passed over, so they do not bring up the notice by themselves.
        const hasFormer = timeSlots(change.stored as unknown as SlotRules).some((it) => !isKept(it) && !isOutside(it.start));
        // The empty text stands for no notice. The count comes first, if the change called for
        // one.
        return [...lossesOf(change), hasFormer ? formerTimes : ''];
      };
    },
  });
}

export const onSiteCard = partnerCard(
  'eventBoothConfig',
  $localize`:@@org_admin.partner_meetings.on_site:On-site partner meetings`,
  'ON_SITE_PARTNER_MEETINGS',
);
export const virtualCard = partnerCard(
  'eventPhoneBoothConfig',
  $localize`:@@org_admin.partner_meetings.virtual:Virtual partner meetings`,
  'VIRTUAL_PARTNER_MEETINGS',
);
