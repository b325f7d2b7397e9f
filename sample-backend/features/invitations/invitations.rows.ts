import type { InviteErrorJson, InviteJson } from '../../../src/repositories/invite/invite.api';

/** The company is one of `employers`, or an exhibitor, whose staff the person is to join. */
type InvitedRow = readonly [
  name: string,
  job: string,
  company: string,
  status: Exclude<InviteJson['status'], 'REGISTERED'>,
  course?: 'ONLINE',
];

/** People who were invited to the Sample Expo and have not joined it, the newest first. Names of German towns and firms get German e-mails. */
// prettier-ignore
export const invitedRows: readonly InvitedRow[] = [
  ['Henrike Achterberg',   'Leiterin Marktwesen',       'City of Elmsund',        'NOT_SEND'],
  ['Oisín Ballantyne',     'Chilled Transport Planner', 'Frostmere Foods',        'NOT_SEND'],
  ['Chiara Benvenisti',    'Buyer',                     'Marchetto & Sons',       'NOT_SEND'],
  ['Jonte Brookmeyer',     'Disponent',                 'Weserbote Kurier',       'NOT_SEND'],
  ['Nanami Fujisawa',      'Robotics Researcher',       'Machinami Lab',          'NOT_SEND', 'ONLINE'],
  ['Wenzel Habekost',      'Referent für Radverkehr',   'City of Tessbrück',      'NOT_SEND'],
  ['Linnea Hjortsberg',    'Account Manager',           'Quayline',               'NOT_SEND'],
  ['Akinyi Kamau',         'Fleet Coordinator',         'Bodaloop',               'NOT_SEND', 'ONLINE'],
  ['Rupert Lanyon',        'Workshop Host',             'The Loading Bay',        'NOT_SEND'],
  ['Mareike Oltmanns',     'Bäckermeisterin',           'Bäckerei Quistorp',      'NOT_SEND'],
  ['Santiago Pardo',       'Night Supervisor',          'Red Nocturna',           'NOT_SEND', 'ONLINE'],
  ['Ingvild Torsvik',      'Berth Planner',             'Port of Varnholm',       'NOT_SEND'],

  ['Adeline Carrow',       'Tram Freight Engineer',     'Elmsund Tramways',       'SUCCESS'],
  ['Volkmar Dietzel',      'Amtsleiter Verkehr',        'City of Elmsund',        'SUCCESS'],
  ['Efua Dankwa',          'Rider Trainer',             'Bodaloop',               'SUCCESS', 'ONLINE'],
  ['Margit Eschenbach',    'Vorsitzende',               'Elmsund Traders’ Guild', 'SUCCESS'],
  ['Corentin Delaroche',   'Lecturer in Logistics',     'Varnholm University',    'SUCCESS'],
  ['Siobhán Garrity',      'Head of Depots',            'Frostmere Foods',        'SUCCESS'],
  ['Hauke Lüdemann',       'Fahrer',                    'Weserbote Kurier',       'SUCCESS'],
  ['Priscilla Northway',   'Sponsorship Manager',       'Quayline',               'SUCCESS'],

  ['Bartholomew Finch',    'Curator',                   'The Loading Bay',        'REMINDED'],
  ['Ornella Grimani',      'Warehouse Manager',         'Marchetto & Sons',       'REMINDED'],
  ['Tjark Harmsen',        'Planer Ladezonen',          'City of Tessbrück',      'REMINDED'],
  ['Haruto Kisaragi',      'Professor of Urban Design', 'Machinami Lab',          'REMINDED', 'ONLINE'],
  ['Gesine Wittmaack',     'Pressesprecherin',          'Townway Events',         'REMINDED'],

  ['Fergus Mulholland',    'Route Analyst',             'Frostmere Foods',        'ERROR'],
  ['Dagny Steinsland',     'Customs Officer',           'Port of Varnholm',       'ERROR'],
  ['Ottokar Wiesinger',    'Einkäufer',                 'Bäckerei Quistorp',      'ERROR'],
];

/** Why their e-mails have failed. */
export const invitationErrors: Readonly<Record<string, InviteErrorJson>> = {
  'Fergus Mulholland': {
    ...{ errorType: 'BOUNCE_ERROR', type: 'PERMANENT', subtype: 'NO_SUCH_ADDRESS' },
    diagnosticCode: 'smtp; 550 5.1.1 user unknown',
  },
  'Dagny Steinsland': {
    ...{ errorType: 'BOUNCE_ERROR', type: 'TEMPORARY', subtype: 'MAILBOX_FULL' },
    diagnosticCode: 'smtp; 452 4.2.2 mailbox full',
  },
  'Ottokar Wiesinger': { errorType: 'SEND_ERROR', exceptionType: 'ConnectionTimeout', message: 'The mail server did not answer.' },
};
