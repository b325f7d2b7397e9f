import {
  orgMenuItemRef,
  ProductOrgMenuItemRef,
  SimpleOrgMenuItemRef,
  UnconferenceOrgMenuItemRef,
  VendorOrgMenuItemRef,
} from './org-menu-item-ref';
import { OrgMenuState } from './org-menu-state';
import { VendorRole } from './vendor-role';

describe('references to tabs', () => {
  it.each([
    [{ orgMenu: 'LECTURES' }, SimpleOrgMenuItemRef.make(OrgMenuState.LECTURES)],
    [{ orgMenu: 'VENDORS', vendorRole: 'SPONSOR' }, VendorOrgMenuItemRef.make(VendorRole.SPONSOR)],
    [{ orgMenu: 'PRODUCT', catalogId: 'x' }, ProductOrgMenuItemRef.make('x')],
    [{ orgMenu: 'UNCONFERENCE', formatId: 'x' }, UnconferenceOrgMenuItemRef.make('x')],
  ])('are the same object when equal: %j', (json, ref) => {
    // Without this, a table entry and a reading that are both undefined would pass as identical.
    expect(ref).toBeDefined();
    // `toBe` compares identity: the table made its reference first, and reading equal JSON must
    // find that same object.
    expect(orgMenuItemRef(json)).toBe(ref);
  });

  it('need their parameter', () => {
    // The type of `make` admits every tab, so those with a parameter are refused at run time.
    expect(() => SimpleOrgMenuItemRef.make(OrgMenuState.VENDORS)).toThrow('org menu not simple: OrgMenuState.VENDORS');
    // From JSON, an unknown role gives undefined instead of an error.
    expect(orgMenuItemRef({ orgMenu: 'VENDORS', vendorRole: 'HOST' })).toBeUndefined();
  });
});
