/** What the form and the preview call a section. */
export function sectionName(index: number): string {
  return $localize`:@@org_admin.email_editor_lib.editor.section:Section ${index + 1}:number:`;
}
