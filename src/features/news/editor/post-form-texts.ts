/** The heading of the form, and the button that saves. */
export function postFormTexts(postId?: string): { readonly title: string; readonly button: string } {
  return postId
    ? { title: $localize`:@@news_lib.create_post_header.update_post:Update Post`, button: $localize`:@@update:Update` }
    : { title: $localize`:@@news_lib.create_post_header.create_post:Create Post`, button: $localize`:@@post:Post` };
}
