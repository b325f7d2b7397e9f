/** What stands in place of an empty list. */
export const noPosts = {
  heading: $localize`:@@news_lib.empty.title:No news yet`,
  text: $localize`:@@news_lib.empty.text:New posts appear here.`,
};
