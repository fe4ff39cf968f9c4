/** Has works wait for each other: `const inTurn = takingTurns()`, then `inTurn(work)`. A failed one holds nobody up. */
export function takingTurns() {
  let last: Promise<unknown> = Promise.resolve();
  return <T>(work: () => Promise<T>): Promise<T> => {
    const turn = last.then(work);
    last = turn.catch(() => {});
    return turn;
  };
}
