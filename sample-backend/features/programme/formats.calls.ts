import { formatApi } from '../../../src/repositories/format/format.api';
import { onEntity } from '../../records/entities';

/** Sessions refer to a format by its external id, so that each has one. */
onEntity(formatApi, ({ format }) => format, { added: (id) => ({ extId: id }) });
