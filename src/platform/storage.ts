import { Preferences } from '@capacitor/preferences';

/** Small values that are kept on the device. Never store secrets here. */
export const storage = {
  /** Also reads what earlier versions of the app stored in localStorage. */
  async get(key: string): Promise<unknown> {
    const { value } = await Preferences.get({ key });
    return read(value || localStorage.getItem(key));
  },

  async set(key: string, value: unknown) {
    await Preferences.set({ key, value: JSON.stringify(value) });
  },

  async remove(key: string) {
    localStorage.removeItem(key);
    await Preferences.remove({ key });
  },
};

function read(value: string | null): unknown {
  if (!value) return undefined;
  try {
    return JSON.parse(value);
  } catch {
    return value;
  }
}
