/**
 * Creates a queue that runs async tasks one at a time: `const enqueue = createTaskQueue()`, then `enqueue(work)`. A
 * failed task doesn't block the tasks after it.
 */
export function createTaskQueue() {
  let last: Promise<unknown> = Promise.resolve();
  return <T>(work: () => Promise<T>): Promise<T> => {
    const turn = last.then(work);
    last = turn.catch(() => {});
    return turn;
  };
}
