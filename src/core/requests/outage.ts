export const connectionFailed = $localize`:@@http_service.network_error:Network connection failed; please retry`;

/**
 * Whether a failed request has led nowhere: there was no answer, or a page with a status of success in place of JSON, as in a Wi-Fi that wants a
 * login first.
 */
export function isUnreached(status: number | undefined): boolean {
  return status !== undefined && status < 400;
}

/** Whether a failed request has got no answer of the backend: the connection was lost, or a gateway has answered in its place. */
export function isOutage(status: number | undefined): boolean {
  return isUnreached(status) || (status ?? 0) > 500;
}

/** What the user asked for has failed because of a lost connection alone, and may work when it is back. */
export class OutageError extends Error {
  constructor() {
    super(connectionFailed);
  }
}
