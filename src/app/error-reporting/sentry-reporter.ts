import {
  addBreadcrumb,
  browserTracingIntegration,
  captureException,
  init,
  makeFetchTransport,
  replayIntegration,
  setUser,
} from '@sentry/browser';
import { redact } from '@core/log/redact';
import type { ErrorReporter } from './error-reporter';

type Transport = typeof makeFetchTransport;
type Envelope = Parameters<ReturnType<Transport>['send']>[0];

export function startSentry(dsn: string, release: string): ErrorReporter {
  init({
    dsn,
    release,
    integrations: [browserTracingIntegration(), replayIntegration({ useCompression: false })],
    tracesSampleRate: 1,
    tracePropagationTargets: [/^https?:\/\/(localhost|127\.0\.0\.1):\d+\/api/],
    replaysSessionSampleRate: 0.1,
    replaysOnErrorSampleRate: 1,
    dataCollection: { userInfo: false }, // no IP addresses; `setUser` says who it is
    transport: transportWithoutSecrets,
  });
  return {
    setUser: ({ id, email, isAdmin }) => setUser({ id, email, isAdmin }),
    message: (text, level) => addBreadcrumb({ message: text, level }),
    error: (error) => captureException(error, { mechanism: { handled: false } }),
  };
}

/** The SDK describes what the user presses. The names of controls can be those of people, as in "Write to Ada". */
const controlNames = /\[(?:aria-label|title|alt|name)=(\\+)"(?:\1"|[^"]){0,500}?\1"\]/g;

/** Recordings of pages mask the texts in them, but not the attributes with the addresses that people have written. The page's own address stays. */
const writtenAddresses = /(?<!\\"data\\":\{)(\\"(?:href|link|email)\\":\\")(?:[^\\]+|\\\\\\?.)*/g;

/** The SDK collects console lines and full URLs automatically, also in traces and replays. All of it passes through this transport. */
const transportWithoutSecrets: Transport = (options) => {
  const transport = makeFetchTransport(options);
  return { ...transport, send: (envelope) => transport.send(withoutSecrets(envelope)) };
};

function withoutSecrets(envelope: Envelope): Envelope {
  const redacted = JSON.parse(redact(JSON.stringify(envelope).replace(controlNames, '').replace(writtenAddresses, '$1…')));
  for (const [header, content] of redacted[1]) if ('length' in header) header.length = new Blob([content]).size;
  return redacted;
}
