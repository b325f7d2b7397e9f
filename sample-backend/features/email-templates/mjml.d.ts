/** The part of the package that we use. It has no types of its own. */
declare module 'mjml' {
  export interface MjmlNode {
    readonly tagName: string;
    /** As they were written, with their entities; "true" and "false" are read as what they say. */
    readonly attributes?: Readonly<Record<string, string | boolean>>;
    readonly children?: readonly MjmlNode[];
    /** Of elements that contain HTML. */
    readonly content?: string;
  }

  export default function mjml2html(
    mjml: string,
    options?: { readonly fonts?: Readonly<Record<string, string>> },
  ): Promise<{ readonly html: string; readonly json: MjmlNode; readonly errors: readonly { readonly message: string }[] }>;
}
