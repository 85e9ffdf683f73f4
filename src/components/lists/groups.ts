export interface Group<T> {
  readonly key: number;
  readonly items: readonly T[];
}

/**
 * Splits a list into groups of about `size` records, in the same order. Each record stays in its `previous` group, so that
 * records added above or below don't change the groups of the others. An unchanged group is returned as the same object.
 */
export function grouped<T extends { readonly _id: string }>(
  items: readonly T[],
  size: number,
  previous: readonly Group<T>[] = [],
): Group<T>[] {
  const previousKeys = new Map<string, number>();
  for (const { key, items } of previous) for (const { _id } of items) previousKeys.set(_id, key);

  const groups = new Map<number, T[]>();
  let nextKey = Math.max(0, ...previousKeys.values()) + 1;
  let current: { readonly key: number; readonly items: T[] } | undefined;
  for (const item of items) {
    const previousKey = previousKeys.get(item._id);
    // A new record joins the current group, and so does one whose own group has ended already: it has changed places.
    const joinsCurrent =
      previousKey === undefined || (groups.has(previousKey) && previousKey !== current?.key);
    if (!current || (joinsCurrent ? current.items.length >= size : previousKey !== current.key)) {
      current = { key: joinsCurrent ? nextKey++ : previousKey, items: [] };
      groups.set(current.key, current.items);
    }
    current.items.push(item);
  }

  const previousGroups = new Map(previous.map(group => [group.key, group]));
  return Array.from(groups, ([key, items]) => {
    const old = previousGroups.get(key);
    const isUnchanged =
      old?.items.length === items.length && items.every((item, index) => item === old.items[index]);
    return isUnchanged ? old : { key, items };
  });
}
