import type { Option } from '../../components/forms/option';

/** A list to tick in which all and none both mean: no limit. */
export class LimitOptions<Value> {
  constructor(
    readonly options: readonly Option<Value>[],
    /** How no limit reads. */
    readonly all: string,
  ) {}

  /** What is ticked for a limit, in the order of the options. */
  ticks(limit?: readonly Value[]): Value[] {
    return this.within(limit).map(({ value }) => value);
  }

  limit(ticked: readonly Value[]): Value[] | undefined {
    const values = this.ticks(ticked);
    return values.length > 0 && values.length < this.options.length ? values : undefined;
  }

  /** "Segunda, Sexta" */
  words(limit?: readonly Value[]): string {
    const texts = limit && this.within(limit).map(({ text }) => text);
    return texts?.join(', ') || this.all;
  }

  private within(limit?: readonly Value[]) {
    return this.options.filter(({ value }) => !limit || limit.includes(value));
  }
}
