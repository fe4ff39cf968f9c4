/**
 * Creates a queue that runs async tasks one at a time: `const enqueue = createTaskQueue()`, then `enqueue(task)`. A
 * failed task doesn't block the tasks after it.
 */
export function createTaskQueue() {
  let lastTask: Promise<unknown> = Promise.resolve();
  return <T>(task: () => Promise<T>): Promise<T> => {
    const result = lastTask.then(task);
    lastTask = result.catch(() => {});
    return result;
  };
}
