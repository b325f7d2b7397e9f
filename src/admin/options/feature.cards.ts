/*
 * Defines the cards on which organisers switch parts of an event on or off. For a field, `read`
 * takes the value from the event and `send` wraps a new one in the piece of the settings to be
 * saved, so both must point to the same setting. Where switching off takes something away,
 * `losses` is a function in two steps: the outer one injects services, the inner one answers a
 * change with a list of warnings. The map card differs in that two of its fields share one
 * setting, and `earlier` keeps state for it outside the form.
 */
import { inject } from '@angular/core';
import type { FormValues } from '@core/forms/record-form';
import { wholeList } from '@core/store/whole-list';
import { AnonConfigService } from '@repositories/anon-config/anon-config.service';
import { MapAvailability, PostPermission } from '@repositories/organization/organization-model';
import { lossOf } from '../card/loss-of';
import { type CardChange, choice, settingsCard, toggle } from '../card/settings-card';
import type { EventSource } from '../frame/console-page';
import { outsidersLose } from '../general/general.cards';
import { FeatureLossesService } from './feature-losses.service';
import { tabLabel } from './general-features.card';

/**
 * The name of the tab can be edited with one catalogue or none, as `length < 2` is false from two
 * on.
 */
export const productsCard = settingsCard({
  title: $localize`:@@products:Products`,
  fields: {
    isEnabled: toggle({
      label: $localize`:@@enable_the_products_feature:Enable the products feature`,
      read: (event) => event.products.isEnabled,
      send: (isEnabled) => ({ products: { isEnabled } }),
    }),
    tab: {
      ...tabLabel(
        (event) => event.products.tabSource,
        (tab) => ({ products: { tab } }),
      ),
      // Several catalogues have a tab each, with their own names.
      isShown: (_, { products }) => products.catalogs.length < 2,
    },
  },
  losses: tabLoss((losses, orgId) => losses.ofParticipants(orgId, [$localize`:@@products:Products`])),
});

/**
 * Switching the tab off is the one change here that brings a warning. A new choice of who writes
 * posts brings none.
 */
export const postsCard = settingsCard({
  title: $localize`:@@posts:Posts`,
  fields: {
    isEnabled: toggle({
      label: $localize`:@@enable_the_posts_feature:Enable posts main menu tab`,
      read: (event) => event.posts.isEnabled,
      send: (isEnabled) => ({ posts: { isEnabled } }),
    }),
    tab: tabLabel(
      (event) => event.posts.tabSource,
      (tab) => ({ posts: { tab } }),
    ),
    postPermission: choice({
      label: $localize`:@@org_admin.config_lib.post_permission:Who writes posts`,
      choices: [
        { value: PostPermission.ADMIN, label: $localize`:@@org_admin.config_lib.post_permission.admin:Organisers` },
        { value: PostPermission.MEMBER, label: $localize`:@@org_admin.config_lib.post_permission.member:Organisers and participants` },
      ],
      read: (event) => event.posts.postPermission,
      // The form works with the enum, while the backend gets its JSON form.
      send: (postPermission) => ({ posts: { postPermission: PostPermission.toJson(postPermission) } }),
    }),
  },
  losses: tabLoss((losses, orgId) => losses.ofPostsTab(orgId)),
});

/** For a card that switches on a single tab. */
function tabLoss(loss: (losses: FeatureLossesService, orgId: string) => Promise<string>) {
  // The cards above call `tabLoss` while the module loads, before this line is reached. That works
  // because function declarations are hoisted; as a `const` it would throw. `inject` needs an
  // injection context, so it belongs in this outer function and not in the one that is returned to
  // handle a change.
  return () => {
    const losses = inject(FeatureLossesService);
    // The field must be called `isEnabled`, since `isOff` looks it up by that name. `loss` isn't
    // called unless the switch goes off, so other changes count nothing.
    return ({ from, isOff }: CardChange) => (isOff('isEnabled') ? [loss(losses, from.orgId)] : []);
  };
}

/** Sessions that participants create themselves. */
export const networkCard = settingsCard({
  title: $localize`:@@network_features:Network features`,
  fields: {
    unconference: toggle({
      label: $localize`:@@org_admin.config_lib.enable_the_unconference_feature:Enable the unconference feature (format based)`,
      hint: ({ unconference }) =>
        unconference
          ? $localize`:@@org_admin.config_lib.unconference_tabs:Each format in which participants can create sessions gets a tab.`
          : '',
      read: (event) => event.lectures.isUnconferenceEnabled,
      send: (isUnconferenceEnabled) => ({ lectures: { isUnconferenceEnabled } }),
    }),
  },
  // Does by hand what `tabLoss` does, because the switch of this card has another name.
  losses: () => {
    const losses = inject(FeatureLossesService);
    return ({ from, isOff }) => (isOff('unconference') ? [losses.ofProposedSessions(from.orgId)] : []);
  },
});

export const videoCallCard = settingsCard({
  title: $localize`:@@org_admin.config_lib.video_call_features:Video Call features`,
  fields: {
    isWherebyEnabled: toggle({
      label: $localize`:@@org_admin.config_lib.whereby:Offer the paid Whereby service for video calls`,
      read: (event) => event.phones.isWherebyEnabled,
      send: (isWherebyEnabled) => ({ phones: { isWherebyEnabled } }),
    }),
  },
});

/** The switch and the choice are one setting for the backend. */
const mapAvailability = ({ isEnabled, availability }: FormValues) => ({
  mapConfig: { availability: isEnabled ? MapAvailability.toJson(availability as MapAvailability) : 'DISABLED' },
});

/** Who saw the map of an event before it was switched off. */
const earlier = new Map<string, MapAvailability>();

/**
 * Gives the choice a value even while the map is off, as `DISABLED` is not among its options.
 * Reading also has an effect: a state other than `DISABLED` is remembered for the event. If
 * `ADMIN` is read first and `DISABLED` later, the answer stays `ADMIN`, so switching on again
 * doesn't open the map to everybody. An event first seen with its map off gets `ENABLED`.
 */
function chosenAvailability({ orgId, mapConfig: { availability } }: EventSource): MapAvailability {
  if (availability !== MapAvailability.DISABLED) earlier.set(orgId, availability);
  return earlier.get(orgId) ?? MapAvailability.ENABLED;
}

export const mapCard = settingsCard({
  title: $localize`:@@map:Map`,
  fields: {
    isEnabled: toggle({
      label: $localize`:@@org_admin.config_lib.enable_the_map_feature:Enable map main menu tab`,
      hint: (_, { mapConfig }) =>
        mapConfig.initialLayerId ? '' : $localize`:@@org_admin.config_lib.map_missing:The tab appears as soon as the event has a map.`,
      read: ({ mapConfig }) => mapConfig.availability !== MapAvailability.DISABLED,
      // Ignores its own value and sends from the whole form, as `availability` does below. Both
      // fields thus send the same setting and can't contradict each other. With the switch on and
      // `ADMIN` chosen, either gives `ADMIN`; with the switch off, either gives `DISABLED`,
      // whatever was chosen.
      send: (_, values) => mapAvailability(values),
    }),
    tab: tabLabel(
      (event) => event.mapConfig.mapTabSource,
      (mapTab) => ({ mapConfig: { mapTab } }),
    ),
    availability: choice({
      label: $localize`:@@org_admin.config_lib.map_availability:Who sees the map`,
      choices: [
        { value: MapAvailability.ADMIN, label: $localize`:@@org_admin.config_lib.map_availability.admin:Map visible to admins only` },
        {
          value: MapAvailability.ENABLED,
          label: $localize`:@@org_admin.config_lib.map_availability.enabled:Map visible to normal participants`,
        },
      ],
      // While the map is off the choice has no influence on what is sent, so it is hidden.
      isShown: ({ isEnabled }) => !!isEnabled,
      read: chosenAvailability,
      send: (_, values) => mapAvailability(values),
    }),
  },
  losses: () => {
    const losses = inject(FeatureLossesService);
    return ({ from: { mapConfig, orgId }, values }) => {
      // Participants can lose the map only if they had it: it needs a first layer and must have
      // been open to them, not just to admins.
      const wasOpen = !!mapConfig.initialLayerId && mapConfig.availability === MapAvailability.ENABLED;
      // Compares the availability as well as the switch. Going from `ENABLED` to `ADMIN` leaves
      // the map switched on, yet participants lose it, which `tabLoss` would not notice.
      const isOpen = !!values['isEnabled'] && values['availability'] === MapAvailability.ENABLED;
      return wasOpen && !isOpen ? [losses.ofParticipants(orgId, [$localize`:@@map:Map`])] : [];
    };
  },
});

export const colorSchemeCard = settingsCard({
  title: $localize`:@@branding:Branding`,
  helpBox: 'BRANDING_FEATURE',
  fields: {
    isEnabled: toggle({
      label: $localize`:@@enable_the_color_scheme_feature:Enable the colour scheme feature`,
      read: (event) => event.colorTheme.isEnabled,
      send: (isEnabled) => ({ colorTheme: { isEnabled } }),
    }),
  },
});

export const anonymousAccessCard = settingsCard({
  title: $localize`:@@org_admin.config_lib.non_registered_access:Non-registered access`,
  fields: {
    isAnonymousAccessEnabled: toggle({
      label: $localize`:@@org_admin.config_lib.allow_non_registered_access:People without an account can look around`,
      hint: ({ isAnonymousAccessEnabled }) =>
        isAnonymousAccessEnabled
          ? $localize`:@@org_admin.config_lib.non_registered_access.need_link:They need a link, which organisers make under “General”, “Access”.`
          : '',
      read: (event) => event.isAnonymousAccessEnabled,
      send: (isAnonymousAccessEnabled) => ({ isAnonymousAccessEnabled }),
    }),
  },
  losses: () => {
    const links = inject(AnonConfigService);
    return ({ from, isOff }) => {
      // Returns before the links are loaded, so they are fetched just when the switch goes off.
      if (!isOff('isAnonymousAccessEnabled')) return [];
      const count = wholeList(links.list(from.orgId, true)).then((it) => it?.length);
      return [
        lossOf(
          count,
          (count) =>
            $localize`:@@org_admin.losses.visitors:Links for visitors without an account: ${count}:count:. They stop working, and all who have come by them are locked out at once.`,
        ),
      ];
    };
  },
});

export const publicEventCard = settingsCard({
  title: $localize`:@@org_admin.config_lib.public_event:Public event`,
  fields: {
    isPublic: toggle({
      label: $localize`:@@org_admin.config_lib.publish_event:Publish the event`,
      hint: ({ isPublic }) =>
        isPublic
          ? $localize`:@@org_admin.config_lib.public_event_hint:Everybody who has its address can read its name, dates and place, and open its ticket shop, if it has one.`
          : '',
      read: (event) => event.isPublic,
      send: (isPublic) => ({ isPublic }),
    }),
  },
  // This warning needs no count and so no service. While the event stays public the list still has
  // one entry, an empty text.
  losses:
    () =>
    ({ isOff }) => [isOff('isPublic') ? outsidersLose : ''],
});

/** Discussions that participants start themselves, as video calls. */
export const videoUnconferenceCard = settingsCard({
  title: $localize`:@@org_admin.config_lib.video_unconference:Video Unconference`,
  fields: {
    isEnabled: toggle({
      label: $localize`:@@org_admin.config_lib.show_the_video_unconference_menu_tab:Show the video unconference menu tab`,
      read: (event) => event.lectures.phoneUnconference.isEnabled,
      // Nested one level deeper than `isUnconferenceEnabled` of the network card, which is a
      // switch of its own: neither card sends the other's setting.
      send: (isEnabled) => ({ lectures: { phoneUnconference: { isEnabled } } }),
    }),
    tab: tabLabel(
      (event) => event.lectures.phoneUnconference.tabSource,
      (tab) => ({ lectures: { phoneUnconference: { tab } } }),
    ),
  },
  losses: tabLoss((losses, orgId) => losses.ofDiscussions(orgId)),
});
