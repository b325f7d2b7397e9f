/*
 * Registers the format calls through `onEntity`, which gets a picker for `format`.
 */
import { formatApi } from '../../src/repositories/format/format.api';
import { onEntity } from '../entities';

onEntity(formatApi, ({ format }) => format);
