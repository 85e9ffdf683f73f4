/** For `actions.run`: these forms cover the screen while they save, and tell every failure in their own words. */
export const saving = (message: string) =>
  ({
    loading: true,
    timeoutMs: 30_000,
    ignoreServiceMessage: true,
    failure: { title: 'Ops...', message },
  }) as const;
