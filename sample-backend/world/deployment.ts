import type { Deployment } from '../../src/core/config/deployment.api';

/** The sample's deployment settings, unless `MIVORA_DEPLOYMENT` is set. */
export const sampleDeployment = {
  loginProviders: {
    QUAYSIDE_ID: { name: 'Quayside ID', key: 'quayside', button: { label: 'Log in with Quayside ID' } },
    ZEVODAZOVOD: { name: 'Zevodazovod' },
  },
  signinOverrides: {
    // To see it: MIVORA_WHITELABEL='{"agencyId":"quayside","loginVia":"QUAYSIDE_ID"}' npm start
    quayside: {
      loginPassword: { showRegisterOption: false },
      ticketMenu: {
        joinButton: false,
        loginButton: { label: 'Log in by email' },
        loginHelp: { standard: 'PERSONAL_LINK' },
        headerLogo: { size: '96px' },
      },
    },
  },
  fallbackConferenceCodes: { townway: 'EXPO' },
  alwaysAllowedOrgIds: ['welcome'],
  introVideos: { forum: '/sample/welcome' },
  sessionFullTexts: {
    summit: '<p>Every seat is taken. Seats that stay empty are given away <strong>five minutes before the start</strong>, at the door.</p>',
  },
  resizedImages: { '/sample/media/photos/': '{url}?width={width}' },
} satisfies Partial<Deployment>;
