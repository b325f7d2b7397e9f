import { browserTracingIntegration, captureMessage, createErrorHandler, init, replayIntegration, setUser } from '@sentry/angular';
import { redact } from '@core/log/redact';
import { ErrorReporter } from './error-reporter';

export function startSentry(dsn: string, release: string): ErrorReporter {
  init({
    dsn,
    release,
    integrations: [browserTracingIntegration(), replayIntegration({ beforeAddRecordingEvent: withoutSecrets })],
    tracesSampleRate: 1,
    tracePropagationTargets: [/^https?:\/\/(localhost|127\.0\.0\.1):\d+\/api/],
    replaysSessionSampleRate: 0.1,
    replaysOnErrorSampleRate: 1,
    beforeBreadcrumb: withoutSecrets,
    beforeSend: withoutSecrets,
    beforeSendTransaction: withoutSecrets,
  });
  const handler = createErrorHandler({ logErrors: true, showDialog: false });
  return {
    setUser: ({ id, email, isAdmin }) => setUser({ id, email, isAdmin }),
    message: (text, level) => captureMessage(text, level),
    error: (error) => handler.handleError(error),
  };
}

/** The service also collects console lines and whole addresses by itself. */
function withoutSecrets<T>(sent: T): T {
  return JSON.parse(redact(JSON.stringify(sent)));
}
