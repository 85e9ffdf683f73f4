/** What an opened page tells the page that opened it. */
export class ViewCallback<Data extends object = Record<string, unknown>> {
  constructor(
    /** The opener must load its data again. */
    readonly shouldReload = false,
    readonly data: Partial<Data> = {},
  ) {}
}

/** The parameter under which a page is handed the function that takes its ViewCallback. */
export const VIEW_CALLBACK = 'VIEW_CALLBACK';
