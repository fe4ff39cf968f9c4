// Helpers that turn the benchmarks' measurements into reported figures.

export const median = values => values.toSorted((a, b) => a - b)[values.length >> 1];

/** Returns a result row for a figure that has an upper limit. */
export const limited = (name, value, limit) => ({
  name: `${name}, at most ${limit}`,
  value: value.toFixed(2),
  isOver: value > limit,
});
