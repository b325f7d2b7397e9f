import { FileName } from './file-name';

const kinds = {
  '--mv-error': ['pdf', 'ps', 'eps'],
  '--mv-warning': ['ppt', 'pptx', 'key', 'odp'],
  '--mv-success': ['xls', 'xlsx', 'numbers', 'ods', 'csv'],
  '--mv-accent': ['doc', 'docx', 'pages', 'odt', 'txt', 'md'],
};

/** In lower case, without the dot. */
export function fileExtension(name: string): string {
  return new FileName(name).extension.toLowerCase();
}

/** The colour that stands for the kind of file, as a background. `--mv-sheet` can be read on it. */
export function fileColor(name: string): string {
  const extension = fileExtension(name);
  const color = Object.entries(kinds).find(([, extensions]) => extensions.includes(extension))?.[0];
  return `var(${color ?? '--mv-muted'})`;
}

/** "340 kB" or "1.2 MB" for a number of bytes. A kilobyte has 1024 of them. */
export function fileSize(bytes: number, language: string): string {
  const units = ['kilobyte', 'megabyte', 'gigabyte'];
  let value = bytes / 1024;
  while (value > 1024 && units.length > 1) {
    value /= 1024;
    units.shift();
  }
  const rounded = value < 10 ? Number(value.toPrecision(2)) : Math.round(value);
  return new Intl.NumberFormat(language, { style: 'unit', unit: units[0] }).format(rounded);
}
