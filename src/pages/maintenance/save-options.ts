/** For `actions.run`: all forms of the maintenance save with a loading overlay, and report a failure with their own message. */
export const saveOptions = (message: string) =>
  ({
    loading: true,
    timeoutMs: 30_000,
    ignoreServiceMessage: true,
    failure: { title: 'Ops...', message },
  }) as const;
