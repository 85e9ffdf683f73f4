import type { Option } from '../../components/forms/option';

/**
 * The options of a select field that limits something, such as the months in which an action is due. No limit is stored as
 * `undefined`, and selected by choosing either all options or none.
 */
export class LimitOptions<Value> {
  constructor(
    readonly options: readonly Option<Value>[],
    readonly noLimitText: string,
  ) {}

  /** The values that are selected in the field for a stored limit: all of them without one. */
  selectionFor(limit?: readonly Value[]): Value[] {
    return this.optionsIn(limit).map(({ value }) => value);
  }

  /** The limit to store for the selected values, in the order of the options. */
  limitFor(selection: readonly Value[]): Value[] | undefined {
    const values = this.selectionFor(selection);
    const isLimit = values.length > 0 && values.length < this.options.length;
    return isLimit ? values : undefined;
  }

  /** "Segunda, Sexta" */
  textFor(limit?: readonly Value[]): string {
    if (!limit) return this.noLimitText;
    const texts = this.optionsIn(limit).map(({ text }) => text);
    return texts.join(', ') || this.noLimitText;
  }

  private optionsIn(limit?: readonly Value[]) {
    return limit ? this.options.filter(({ value }) => limit.includes(value)) : this.options;
  }
}
