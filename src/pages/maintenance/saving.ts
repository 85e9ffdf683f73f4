/** For `actions.run`: these forms cover the screen while they save, and tell every failure in their own words. */
export const saving = (message: string) =>
  ({ cover: true, limit: 30_000, plain: 'always', failure: { title: 'Ops...', message } }) as const;
