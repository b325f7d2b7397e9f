/** What the application needs of an outside error-reporting service. */
export interface ErrorReporter {
  setUser(user: ReportedUser): void;
  /** Records a message that is sent with later errors, to show how they came about. */
  message(text: string, level: ReportLevel): void;
  error(error: unknown): void;
}

export interface ReportedUser {
  readonly id: string;
  readonly email: string;
  readonly isAdmin: boolean;
}

export type ReportLevel = 'debug' | 'info' | 'log' | 'warning' | 'error';
