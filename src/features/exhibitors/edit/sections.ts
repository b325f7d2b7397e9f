import type { Type } from '@angular/core';
import type { VendorEditSection } from '../shared/profile/vendor-display-view';
import { MarkFormComponent } from './marks/mark-form.component';
import { AdminsFormComponent } from './people/admins-form.component';
import { StaffFormComponent } from './people/staff-form.component';
import { DescriptionFormComponent } from './profile/description-form.component';
import { HeaderFormComponent } from './profile/header-form.component';
import { InfoFormComponent } from './profile/info-form.component';
import { QuestionsFormComponent } from './questions/questions-form.component';

/** The form of each section. */
export const sections: { readonly [Section in VendorEditSection]: Type<unknown> } = {
  HEADER: HeaderFormComponent,
  DESCRIPTION: DescriptionFormComponent,
  INFO: InfoFormComponent,
  STAFF: StaffFormComponent,
  ADMINS: AdminsFormComponent,
  MARKS: MarkFormComponent,
  QUESTIONS: QuestionsFormComponent,
};
