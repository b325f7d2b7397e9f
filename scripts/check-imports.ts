// Fails when a file of src/ imports what it must not, or when files import each other in a circle.
import { readdirSync, readFileSync } from 'node:fs';
import { sep } from 'node:path';
import { importFaults } from './imports';

const files = readdirSync('src', { recursive: true, encoding: 'utf8' }).filter((file) => file.endsWith('.ts'));
const faults = importFaults(new Map(files.map((file) => [file.replaceAll(sep, '/'), readFileSync(`src/${file}`, 'utf8')])));
faults.forEach((fault) => console.error(fault));
process.exitCode = faults.length ? 1 : 0;
