import { inject, Injectable } from '@angular/core';
import { isOfKind, signatureLength } from '@core/files/file-signature';
import { MimeType, mimeTypeInfo } from '@core/values/mime-type';
import { ConfirmationDialogService } from '../dialogs/confirmation-dialog.service';

/** Which files may be uploaded. */
export interface FileConstraints {
  /** In bytes, despite the name. A file must be smaller. By default 1 GiB. */
  readonly fileSizeMb?: number;
  /** By default, all kinds may. */
  readonly mimeType?: readonly MimeType[];
}

interface Problem {
  readonly title: string;
  readonly text: string;
  /** The text says what may be uploaded, and not which file is meant. */
  readonly isRule?: boolean;
}

const megabyte = 1024 ** 2;

/** Checks files before they are uploaded. The backend checks them again. */
@Injectable({ providedIn: 'root' })
export class FileUploadValidationService {
  private readonly dialogs = inject(ConfirmationDialogService);

  fileSizeMb({ fileSizeMb }: FileConstraints): number {
    return fileSizeMb || 1024 * megabyte;
  }

  isValidSize(file: File, constraints: FileConstraints): boolean {
    return file.size < this.fileSizeMb(constraints);
  }

  isValidType(mimeString: string, { mimeType }: FileConstraints): boolean {
    return !mimeType || mimeType.some((it) => mimeTypeInfo(it).mimeString === mimeString);
  }

  /** The files that may be uploaded. Tells the user what is wrong with the others. */
  async usable(files: readonly File[], constraints: FileConstraints, isForOne = false): Promise<readonly File[]> {
    if (isForOne && files.length > 1) {
      void this.dialogs.open({
        title: $localize`:@@file_lib.count_validation.title:Only one file fits here`,
        text: $localize`:@@file_lib.count_validation.text:Choose the one that you want to upload.`,
        hideCancel: true,
      });
      return [];
    }
    const problems = new Map<File, Problem>();
    for (const file of files) {
      const problem = await this.problem(file, constraints);
      if (problem) problems.set(file, problem);
    }
    const [first, ...others] = problems.values();
    if (first) {
      const title = others.length ? $localize`:@@file_lib.validation.several:These files cannot be uploaded` : first.title;
      const message = this.dialogs.open({ title, text: files.length > 1 ? textOf(problems) : first.text, hideCancel: true });
      // What opens for the other files would cover it.
      if (problems.size < files.length) await message.catch(() => undefined);
    }
    return files.filter((file) => !problems.has(file));
  }

  private async problem(file: File, constraints: FileConstraints): Promise<Problem | undefined> {
    if (!this.isValidSize(file, constraints)) {
      const limitMB = Math.round(this.fileSizeMb(constraints) / megabyte);
      return {
        title: $localize`:@@file_lib.size_validation.title:File too large`,
        text: $localize`:@@file_lib.size_validation.text:You can only upload files with size less than ${limitMB}:limitMB:MB.`,
        isRule: true,
      };
    }
    const type = typeOf(file);
    if (!this.isValidType(type, constraints)) {
      const types = constraints.mimeType!.map(extensions).join(', ');
      return {
        title: $localize`:@@file_lib.type_validation.title:Unsupported file type`,
        text: types && $localize`:@@file_lib.type_validation.body:You can only upload the following file types here: ${types}:types:`,
        isRule: true,
      };
    }
    // A folder that was dropped cannot be read.
    const start = await file
      .slice(0, signatureLength)
      .arrayBuffer()
      .catch(() => undefined);
    if (!start)
      return {
        title: $localize`:@@file_lib.content_validation.unreadable_title:File cannot be read`,
        text: $localize`:@@file_lib.content_validation.unreadable_text:“${file.name}:name:” cannot be read. If it is a folder, choose the files in it.`,
      };
    if (!start.byteLength)
      return {
        title: $localize`:@@file_lib.content_validation.empty_title:File is empty`,
        text: $localize`:@@file_lib.content_validation.empty_text:There is nothing in “${file.name}:name:”. Choose another file.`,
      };
    const kind = MimeType.values.find((it) => mimeTypeInfo(it).mimeString === type);
    if (kind && !isOfKind(new Uint8Array(start), kind)) {
      const [extension = MimeType.getName(kind)] = mimeTypeInfo(kind).extensions;
      return {
        title: $localize`:@@file_lib.type_validation.title:Unsupported file type`,
        text: $localize`:@@file_lib.content_validation.renamed_text:“${file.name}:name:” is not of the type ${extension.toUpperCase()}:type:, although its name says so. Choose another file.`,
      };
    }
    return undefined;
  }
}

/** Names each file, those with the same fault together. */
function textOf(problems: ReadonlyMap<File, Problem>): string {
  const names = new Map<string, string[]>();
  for (const [{ name }, { text, isRule }] of problems) names.set(text, [...(names.get(text) ?? []), ...(isRule ? [name] : [])]);
  return [...names].map(([text, files]) => [files.join(', '), text].filter(Boolean).join(': ')).join('\n');
}

/** Where Excel is installed, Windows says of CSV files that they are those of Excel. */
function typeOf({ name, type }: File): string {
  return /\.csv$/i.test(name) ? mimeTypeInfo(MimeType.CSV).mimeString : type;
}

function extensions(mimeType: MimeType): string {
  const { extensions } = mimeTypeInfo(mimeType);
  return extensions.join(', ') || MimeType.getName(mimeType).toLowerCase();
}
