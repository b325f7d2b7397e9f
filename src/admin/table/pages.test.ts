/*
 * Checks which pages are offered at 50 rows a page, written as a pager would show them.
 */
import { offeredPages } from './pages';

// 3109 rows make 63 pages: 62 full ones and one with 9 rows.
it.each([
  { page: 1, total: 50, offered: '1' },
  { page: 1, total: 120, offered: '1 2 3' },
  { page: 1, total: 3109, offered: '1 2 3 4 … 63' },
  { page: 3, total: 3109, offered: '1 2 3 4 5 … 63' },
  { page: 30, total: 3109, offered: '1 … 29 30 31 32 … 63' },
  { page: 60, total: 3109, offered: '1 … 59 60 61 62 63' },
  { page: 63, total: 3109, offered: '1 … 60 61 62 63' },
  { page: 2, total: 9999, offered: '1 2 3 4 … 200' },
  { page: 2, total: 10_000, offered: '1 2 3 4 …' },
])('offers on page $page of $total rows: $offered', ({ page, total, offered }) => {
  // The cases count pages from 1, the function from 0.
  const pages = offeredPages(page - 1, 50, total);
  expect(pages.map((it) => (it === undefined ? '…' : it + 1)).join(' ')).toBe(offered);
});
