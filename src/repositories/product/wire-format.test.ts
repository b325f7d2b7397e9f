/*
 * Pins down what each product call sends: every row has a URL, an action of the service that leads
 * to it, and the expected request.
 */
import { firstHundred, get, orgId, quayline, saw, wireFormat } from '../wire-format.testing';
import { ProductService } from './product.service';

const inTools = { orgId, catalogId: 'tools' };

// The reading rows pass `true`, since without it the service only watches what it holds. In the
// update row, the changed field stands beside the ids, not in an object of its own.
wireFormat([
  ['/api/v1/product/read', () => get(ProductService).productModel(saw, true), { ...inTools, productIdList: ['saw'] }],
  ['/api/v1/product/admin-read', () => get(ProductService).productSource(saw, true), { ...inTools, productIdList: ['saw'] }],
  ['/api/v1/product/list', () => get(ProductService).listCatalog(saw.orgCatalogId, true), { ...inTools, ...firstHundred }],
  ['/api/v1/product/query', () => get(ProductService).listVendor(quayline, true), { ...firstHundred, vendorId: 'quayline' }],
  ['/api/v1/product/create', () => get(ProductService).adminCreate(saw.orgCatalogId), inTools],
  ['/api/v1/product/vendor-create', () => get(ProductService).vendorCreate(inTools, quayline), { ...inTools, vendorId: 'quayline' }],
  ['/api/v1/product/update', () => get(ProductService).update(saw, { isNew: true }), { ...inTools, productId: 'saw', isNew: true }],
  ['/api/v1/product/remove', () => get(ProductService).remove(saw), { ...inTools, productId: 'saw' }],
]);
