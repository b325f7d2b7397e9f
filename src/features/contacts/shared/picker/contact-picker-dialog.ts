import type { MatDialogConfig } from '@angular/material/dialog';

/** A dialog that holds a contact picker. */
export const contactPickerDialog: MatDialogConfig = {
  width: '500px',
  maxWidth: '90vw',
  height: '750px',
  maxHeight: '90vh',
  autoFocus: false, // the search field takes the focus
};
