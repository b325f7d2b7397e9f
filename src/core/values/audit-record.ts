/** Who made and last changed a record, and when (in milliseconds), as far as the backend tells; `{}` when it does not. */
export interface AuditRecord {
  readonly creator?: string;
  readonly ctime?: number;
  readonly modifier?: string;
  readonly mtime?: number;
}
