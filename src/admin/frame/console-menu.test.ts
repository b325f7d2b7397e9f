/*
 * Checks which areas and pages the menu offers, by running consoleMenu on the console's real list
 * of areas, so a change to the rules in that list can fail here too. A situation names the event's
 * settings, the feature flags and the user's role, and a helper turns it into the rights that the
 * rules read. The flags travel through localStorage, which outlives a single test, so the helper
 * sets them anew on each call.
 */
import { TestBed } from '@angular/core/testing';
import { FeatureService } from '@core/features/feature.service';
import type { OrgAdminMenuItem } from '@navigation/states/org-admin-menu-item';
import { emptyOrganizationJson, readOrganizationSource } from '@repositories/organization/organization-model';
import type { OrganizationJson } from '@repositories/organization/organization.api';
import { consoleAreas } from './console-areas';
import { consoleMenu } from './console-menu';
import type { EventSource } from './console-page';

interface Situation {
  /** Undefined while the event loads. */
  readonly event?: Partial<OrganizationJson>;
  readonly flags?: string;
  readonly isPlatformAdmin?: boolean;
}

function menu({ event, flags = '', isPlatformAdmin = false }: Situation, open: OrgAdminMenuItem = 'ORG_SETTINGS') {
  // Without the reset, a second call in the same test would get the FeatureService of the first,
  // with its old flags.
  TestBed.resetTestingModule(); // the flags are read once
  // Written even when empty, so that flags of an earlier call do not carry over, and before the
  // inject below creates the service.
  localStorage.setItem('Mivora-features', flags);
  // An undefined event stays undefined, as while loading, but {} is truthy and becomes an event
  // with the empty defaults. The spread is shallow: a given ticketingConfig replaces the default
  // one as a whole.
  const source = event && (readOrganizationSource({ ...emptyOrganizationJson, ...event }, 'expo') as EventSource);
  return consoleMenu(consoleAreas, { event: source, features: TestBed.inject(FeatureService), isPlatformAdmin }, open);
}
const rows = (situation: Situation) => menu(situation).areas.map(({ label }) => label);

const always = ['General', 'Branding', 'Classification tags'];
const ticketing = { ticketingConfig: { isEnabled: true } };

describe('the areas of the console', () => {
  // Each row holds the test's name, the situation, labels that must appear and labels that must
  // not.
  it.each<[string, Situation, string[], string[]]>([
    ['while the event loads', {}, always, ['Event configuration', 'Schedule', 'Email templates']],
    ['for platform administrators', { isPlatformAdmin: true }, ['Event configuration', ...always], []],
    ['of any event', { event: {} }, ['Email templates', 'Schedule', 'Rooms & Formats', 'Custom tabs'], ['People', 'Ticketing', 'Products']],
    ['of a team', { event: { isTeam: true } }, ['Invitations'], ['Schedule', 'Rooms & Formats', 'Speakers']],
    ['with campaigns only in the app', { event: {}, flags: 'emailCampaigns' }, ['Email templates'], ['Email campaigns']],
    ['with campaigns', { event: { isEmailCampaignEnabled: true }, flags: 'emailCampaigns' }, ['Email campaigns'], ['Email templates']],
    ['with participants', { event: {}, flags: 'participantsMenuTab' }, ['Participants'], ['Ticketing']],
    ['with tickets', { event: ticketing, flags: 'participantsMenuTab' }, ['Ticketing'], ['Participants']],
    ['with meeting spots', { event: { isSpotEnabled: true } }, ['Meeting spots', 'Participant meetings'], ['Partner meetings']],
    ['with products', { event: { products: { isEnabled: true } } }, ['Products'], []],
  ])('%s', (_, situation, shown, hidden) => {
    // Order and further labels do not matter here, so a row lists only what its situation is
    // about.
    expect(rows(situation)).toEqual(expect.arrayContaining(shown));
    // Keeps the hidden labels that did appear, so a single one fails the test and is named in the
    // message. A negated arrayContaining would pass as soon as one of them was missing.
    expect(rows(situation).filter((label) => hidden.includes(label))).toEqual([]);
  });
});

describe('the pages of an area', () => {
  const pages = (open: OrgAdminMenuItem, situation: Situation) => menu(situation, open).pages.map(({ event }) => event);

  it('have the title of the area', () => {
    const { title, areas, pages } = menu({ event: {} }, 'ORG_LANGUAGE');
    expect([title, areas.filter((it) => it.isActive).map((it) => it.label)]).toEqual(['General', ['General']]);
    expect(pages.find((it) => it.isActive)).toEqual({ label: 'Languages', isActive: true, event: 'ORG_LANGUAGE' });
  });

  it('have the layout of e-mails with campaigns, or when the user tries it', () => {
    const layout = 'EMAIL_CAMPAIGNS_LAYOUT_SETTINGS';
    expect(pages('EMAIL_CONFIGURATIONS_EMAILS', { event: {} })).not.toContain(layout);
    expect(pages('EMAIL_CONFIGURATIONS_EMAILS', { event: {}, flags: 'emailTemplateView' })).toContain(layout);
    expect(menu({ event: {}, flags: 'emailTemplateView' }, layout).title).toBe('Email templates');
    const campaigns = { event: { isEmailCampaignEnabled: true }, flags: 'emailCampaigns' };
    expect(pages(layout, campaigns)).toContain(layout);
    // The same page now sits under another area: the title comes from the first shown area that
    // contains the open page.
    expect(menu(campaigns, layout).title).toBe('Email campaigns');
  });

  it.each<[OrgAdminMenuItem, Partial<OrganizationJson>]>([
    ['COLOR_SCHEME', { colorTheme: { isEnabled: true } }],
    ['VIRTUAL_PARTNER_MEETING_RESERVATIONS', { eventBoothConfig: { isEnabled: true }, eventPhoneBoothConfig: { isEnabled: true } }],
  ])('%s needs its feature', (item, event) => {
    // The menu lists pages of the open area only, so the test opens a neighbour in the same area
    // as the item.
    const open = item === 'COLOR_SCHEME' ? 'ASSETS' : 'PARTNER_MEETING_SETTINGS';
    expect(pages(open, { event })).toContain(item);
    expect(pages(open, { event: { eventBoothConfig: { isEnabled: true } } })).not.toContain(item);
  });
});
