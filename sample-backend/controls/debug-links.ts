/*
 * Turns the name of a sample link in a path into a working hyperlink, and either redirects to it
 * or returns it as JSON. One handler serves three groups of types: landing links are built by a
 * switch, deep links come from a table of actions, and anonymous links from a table of variants.
 * The tables are constant, but making an anonymous link also writes its configuration into the
 * backend's world, so that the link has something to refer to.
 */
import type { FastifyInstance } from 'fastify';
import type { HyperlinkAction } from '../../src/core/hyperlinks/hyperlink.api';
import { HOUR } from '../../src/core/time/time-units';
import type { StringEnumOperations } from '../../src/core/values/string-enum';
import { SampleAnonymousType, SampleDeepLinkType, SampleHyperlinkType } from '../../src/debug/links/sample-link-types';
import type { AnonConfigJson } from '../../src/repositories/anon-config/anon-config.api';
import type { Backend } from '../server/backend';
import { clock } from '../server/clock';
import { links as samples } from './sample-links';

/**
 * The union of names that an enum's `toJson` can return. As the key of the records below, it makes
 * the compiler demand an entry for each name.
 */
type Name<T extends { toJson(value: never): string }> = ReturnType<T['toJson']>;

/**
 * `as const` keeps the literal types, without which the spreads below would not fit
 * `HyperlinkAction`.
 */
const event = { actionType: 'ORG', orgId: 'expo' } as const;

/**
 * Most entries copy a sample and replace one field: LECTURE_UNENROLL keeps the event `session12`
 * of the sample, but its target ENROLL becomes UNENROLL. The spread has to come first, or the
 * sample's target would win.
 */
const deepLinks: Readonly<Record<Name<typeof SampleDeepLinkType>, HyperlinkAction>> = {
  ORG_SCHEDULE: { ...event, actionTarget: 'LECTURES' },
  ORG_PARTICIPANTS: { ...event, actionTarget: 'PARTICIPANTS' },
  ORG_EXHIBITORS: { ...event, actionTarget: 'VENDORS' },
  ORG_SPONSORS: { ...event, actionTarget: 'SPONSORS' },
  ORG_UNCONFERENCE_VIDEO: { ...event, actionTarget: 'PHONE_UNCONFERENCE' },
  ORG_MAP: { ...event, actionTarget: 'MAP' },
  ORG_ONBOARD: { ...event, actionTarget: 'ONBOARD' },
  ORG_PROFILE: { ...samples.ORG_PROFILE, actionTarget: 'PROFILE' },
  ORG_PROFILE_MEET: { ...samples.ORG_PROFILE, actionTarget: 'SPOT' },
  ORG_PROFILE_CHAT: { ...samples.ORG_PROFILE, actionTarget: 'CHAT' },
  LECTURE_INFO: { ...samples.LECTURE, actionTarget: 'INFO' },
  LECTURE_ENROLL: { ...samples.LECTURE, actionTarget: 'ENROLL' },
  LECTURE_UNENROLL: { ...samples.LECTURE, actionTarget: 'UNENROLL' },
  POST_VIEW: samples.POST,
  TRIAL_VIDEO: { ...samples.VIDEO_ROOM, videoRoomId: 'trial' },
  PHONE_EXT_ID_GENERATE: { ...samples.VIDEO_ROOM, videoRoomId: 'external' },
  PHONE_EXT_ID_JOIN: { ...samples.VIDEO_ROOM, videoRoomId: 'external' },
  PHONE_PROFILE_ID: samples.VIDEO_ROOM,
  AUTH_LOGOUT: samples.SETTINGS,
  AUTH_DIFFERENT_ORG: { ...event, orgId: 'summit', actionTarget: 'START' },
  AUTH_ORG_PARTICIPANT: { ...event, actionTarget: 'START' },
  AUTH_LOGOUT_PARTICIPANT: samples.CHAT,
};

/**
 * Fields other than the three declared here are changes to the anonymous configuration. A new
 * field that is not such a change must also be taken out in `wayInLink`, or it ends up in the
 * stored configuration.
 */
interface WayIn extends Partial<AnonConfigJson> {
  /** The way in that it is a variant of. */
  readonly from?: 'visitors' | 'trade' | 'taster';
  /** Opens next. */
  readonly next?: HyperlinkAction;
  /** The link first logs Anna in. */
  readonly isLogin?: boolean;
}

/**
 * An entry without changes uses an existing configuration: LOGIN_ORG_ANON opens `visitors` after a
 * login. KIOSK changes two fields, and so gets a configuration of its own, `kiosk`.
 */
const waysIn: Readonly<Record<Name<typeof SampleAnonymousType>, WayIn>> = {
  ORG_ANON: {},
  KIOSK: { isMainMenuEnabled: false, isOrgMenuEnabled: false },
  HARBOUR_SUMMIT: { from: 'taster' },
  WITHOUT_MAIN_MENU: { isMainMenuEnabled: false },
  WITHOUT_ORG_MENU: { isOrgMenuEnabled: false },
  DEEP_LINK_WITHOUT_ORG_MENU: { isOrgMenuEnabled: false, next: deepLinks.LECTURE_INFO },
  LOGOUT_ORG_ANON: {},
  LOGIN_ORG_ANON: { isLogin: true },
  LOGIN_DEEP_LINK: { next: deepLinks.LECTURE_ENROLL, isLogin: true },
  LOGOUT_TICKET_ORG_ANON: { from: 'trade' },
  LOGIN_TICKET_ORG_ANON: { from: 'trade', isLogin: true },
  LOGOUT_ORG_MEMBER: { from: 'taster' },
  LOGIN_ORG_MEMBER: { from: 'taster', isLogin: true },
};

/** Answers what the app's debug menu asks for. Its links log in as anybody, so it is only for debugging. */
export function serveDebugLinks(app: FastifyInstance, backend: Backend): void {
  /** GET opens the link in the app, POST returns it. */
  const serve = <K extends string>(path: string, types: StringEnumOperations<string, K>, linkOf: (name: K, argument: string) => string) =>
    app.route<{ Params: { type: string; argument?: string } }>({
      method: ['GET', 'POST'],
      url: `/api/v1/debug/${path}`,
      // Two of the three routes have no `:argument`, hence the default.
      handler: ({ method, params: { type, argument = '' } }, reply) => {
        // The path holds an enum value, while the tables are keyed by names, so the value is first
        // looked up and then translated by `getName`.
        const value = types.values.find((it) => it === type);
        if (!value) return reply.code(404).send(`There is no ${type}`);
        const hyperlink = linkOf(types.getName(value), argument);
        return method === 'GET' ? reply.redirect(`/#/action/${hyperlink}`) : reply.send({ hyperlink });
      },
    });
  serve('landing/hyperlink/redirect/:type/:argument', SampleHyperlinkType, (name, email) => landingLink(backend, name, email));
  serve('e2e/deep-link/redirect/:type', SampleDeepLinkType, (name) => backend.links.make(deepLinks[name]));
  serve('e2e/anonymous/redirect/:type', SampleAnonymousType, (name) => wayInLink(backend, name));
}

function landingLink({ links, world }: Backend, name: Name<typeof SampleHyperlinkType>, email: string): string {
  // Landing links are addressed to the given e-mail and expire one hour from now by the backend's
  // clock.
  const options = { to: email, expires: clock.now() + HOUR };
  switch (name) {
    case 'TICKET': {
      // Takes the first unused ticket with exactly this e-mail. Without one, the link leads to the
      // ticket search instead.
      const ticket = [...world.ticket.values()].find((it) => it.email === email && !it.isUsed);
      if (!ticket) return links.make({ actionType: 'TICKET_SEARCH', email }, options);
      const invite = { actionType: 'ORG_INVITE', orgId: ticket.orgId, ownerEmail: email, interactive: false } as const;
      return links.make(invite, { ...options, ticket: ticket.id });
    }
    case 'REQUEST_PRIMARY_EMAIL':
      // The account is Anna's whatever the e-mail is, which becomes the alias to confirm.
      return links.make({ actionType: 'EMAIL_ALIAS', accountId: 'anna', email, isPrimary: true }, options);
    default:
      // The remaining names double as action types that need only an e-mail. A new name that needs
      // more fields wants a case of its own.
      return links.make({ actionType: name, email }, options);
  }
}

function wayInLink({ links, world }: Backend, name: Name<typeof SampleAnonymousType>): string {
  // What is left in `changes` overrides the configuration, so `from`, `next` and `isLogin` have to
  // be taken out here.
  const { from = 'visitors', next, isLogin, ...changes } = waysIn[name];
  const config = world.anonConfig.get(from)!;
  // A changed variant is stored under its own id, so that the configuration it starts from stays
  // as it is. WITHOUT_ORG_MENU becomes `without_org_menu`, and asking again overwrites that entry.
  const id = Object.keys(changes).length ? name.toLowerCase() : from;
  world.anonConfig.set(id, { ...config, ...changes, id, anonConfigId: id });
  // Links nest from the inside out: LOGIN_DEEP_LINK makes the link to the lecture, puts it into
  // the anonymous link, and that into the login link. They open in the opposite order.
  const link = links.make({ actionType: 'ORG_ANON', orgId: config.orgId, configId: id }, { next: next && links.make(next) });
  const email = 'anna@sample.test';
  return isLogin ? links.make({ actionType: 'LOGIN', email }, { to: email, next: link }) : link;
}
