/** What an opened page tells the page that opened it. */
export class ViewCallback<Data extends object = Record<string, unknown>> {
  constructor(
    /** The opener must load its data again. */
    readonly shouldReload = false,
    readonly data: Partial<Data> = {},
  ) {}
}
