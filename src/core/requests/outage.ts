export const connectionFailed = $localize`:@@http_service.network_error:Network connection failed; please retry`;

/** Whether a request has got no answer: the connection was lost, or a gateway has answered in place of the backend. */
export function isOutage(status: number | undefined): boolean {
  return status === 0 || (status ?? 0) > 500;
}

/** What the user asked for has failed because of a lost connection alone, and may work when it is back. */
export class OutageError extends Error {
  constructor() {
    super(connectionFailed);
  }
}
