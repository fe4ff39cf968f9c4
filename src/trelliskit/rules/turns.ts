/** Has works wait for each other: `const enqueue = createTaskQueue()`, then `enqueue(work)`. A failed one holds nobody up. */
export function createTaskQueue() {
  let last: Promise<unknown> = Promise.resolve();
  return <T>(work: () => Promise<T>): Promise<T> => {
    const turn = last.then(work);
    last = turn.catch(() => {});
    return turn;
  };
}
