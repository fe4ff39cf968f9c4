/** Returns one page of a list in the platform's paging format. */
export function pageOf<R>(rows: readonly R[], { pageNum, pageSize }: Record<string, unknown>) {
  const [page, size] = [Math.max(1, Number(pageNum) || 1), Number(pageSize) || 20];
  const pages = Math.ceil(rows.length / size);
  return {
    list: rows.slice((page - 1) * size, page * size),
    pageNum: page,
    pages,
    total: rows.length,
    hasNextPage: page < pages,
    nextPage: page < pages ? page + 1 : 0,
  };
}
