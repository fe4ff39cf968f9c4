// Helpers that turn the benchmarks' measurements into reported figures.

export const median = values => values.toSorted((a, b) => a - b)[values.length >> 1];

/** Returns a row of the benchmark results. `isOver` is true if `value` exceeds `limit`. */
export const rowWithLimit = (name, value, limit) => ({
  name: `${name}, at most ${limit}`,
  value: value.toFixed(2),
  isOver: value > limit,
});
