/** What the application needs of an outside error-reporting service. */
export interface ErrorReporter {
  setUser(user: ReportedUser): void;
  /** What the next errors are sent with, to show how they came about. */
  message(text: string, level: ReportLevel): void;
  error(error: unknown): void;
}

export interface ReportedUser {
  readonly id: string;
  readonly email: string;
  readonly isAdmin: boolean;
}

export type ReportLevel = 'debug' | 'info' | 'log' | 'warning' | 'error';
