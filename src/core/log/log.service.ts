import { Injectable } from '@angular/core';
import type { ConsoleLogStore } from './console-log-store';
import { log } from './logger';
import { LogLevel } from './log-level';

export interface LogEntry {
  readonly level: LogLevel;
  readonly date: Date;
  readonly message: string;
}

const maxEntries = 5_000;

/** The log that error and bug reports send along. */
@Injectable({ providedIn: 'root' })
export class LogService {
  private readonly store = globalThis.consoleLogStore ?? withoutStore();
  private entries: readonly LogEntry[] = [];

  /** Everything since the last `clear()`, oldest first. */
  list(): readonly LogEntry[] {
    this.poll();
    return this.entries;
  }

  clear(): void {
    this.entries = [];
  }

  /** The entries that `list()` last returned, as JSON for a report. */
  toJson() {
    return this.entries.map(({ level, date, message }) => ({ level: LogLevel.toJson(level), date: date.getTime(), message }));
  }

  /** Takes over the lines that the console has captured since the last time. */
  poll(): void {
    const lines = this.store.list().map((line) => ({ ...line, level: LogLevel.fromJson(line.level) }));
    this.entries = [...this.entries, ...lines].slice(-maxEntries);
    this.store.clear();
  }
}

function withoutStore(): ConsoleLogStore {
  log.error('console-log-store is not loaded, cannot capture log');
  return { list: () => [], clear: () => undefined, onLine: () => undefined };
}
