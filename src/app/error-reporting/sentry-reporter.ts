import { browserTracingIntegration, captureMessage, createErrorHandler, init, replayIntegration, setUser } from '@sentry/angular';
import { ErrorReporter } from './error-reporter';

export function startSentry(dsn: string, release: string): ErrorReporter {
  init({
    dsn,
    release,
    integrations: [browserTracingIntegration(), replayIntegration()],
    tracesSampleRate: 1,
    tracePropagationTargets: [/^https?:\/\/(localhost|127\.0\.0\.1):\d+\/api/],
    replaysSessionSampleRate: 0.1,
    replaysOnErrorSampleRate: 1,
  });
  const handler = createErrorHandler({ logErrors: true, showDialog: false });
  return {
    setUser: ({ id, email, isAdmin }) => setUser({ id, email, isAdmin }),
    message: (text, level) => captureMessage(text, level),
    error: (error) => handler.handleError(error),
  };
}
