export interface Group<T> {
  readonly key: number;
  readonly items: readonly T[];
}

/**
 * Cuts a list into groups of about `size` records. Each record stays in the group it has had `before`, so that those
 * that come in above or below move no other. A group in which nothing has changed is the one of `before`.
 */
export function grouped<T extends { readonly _id: string }>(
  items: readonly T[],
  size: number,
  before: readonly Group<T>[] = [],
): Group<T>[] {
  const homes = new Map(before.flatMap(({ key, items }) => items.map(({ _id }) => [_id, key] as const)));
  const groups = new Map<number, T[]>();
  let free = Math.max(0, ...homes.values()) + 1;
  let last: { readonly key: number; readonly items: T[] } | undefined;
  for (const item of items) {
    const home = homes.get(item._id);
    // What is new, or has changed places with others, goes along with its neighbour.
    const isLoose = home === undefined || (groups.has(home) && home !== last?.key);
    if (!last || (isLoose ? last.items.length >= size : home !== last.key)) {
      last = { key: isLoose ? free++ : home, items: [] };
      groups.set(last.key, last.items);
    }
    last.items.push(item);
  }
  const old = new Map(before.map(group => [group.key, group]));
  return Array.from(groups, ([key, items]) => {
    const same = old.get(key);
    const isSame =
      same?.items.length === items.length && items.every((item, place) => item === same.items[place]);
    return isSame ? same : { key, items };
  });
}
