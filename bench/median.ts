/**
 * Sorts a copy and takes the middle value, or the upper of two: 4, 1, 3, 2 gives 3.
 */
export const median = (values: number[]) => values.toSorted((one, other) => one - other)[values.length >> 1]!;
