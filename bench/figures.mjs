// What the benches make of their measurements.

export const median = values => values.toSorted((a, b) => a - b)[values.length >> 1];

/** A row for a figure that has a limit. */
export const limited = (name, value, limit) => ({
  name: `${name}, at most ${limit}`,
  value: value.toFixed(2),
  isOver: value > limit,
});
