import { Injectable, signal } from '@angular/core';
import { reply } from '../models/read';

/** It also has the texts that another language lacks. */
const DEFAULT_LANGUAGE = 'pt';

/**
 * The texts in `assets/i18n/`, for the few pages whose texts are not in their templates. They are fetched when the first
 * of these pages opens.
 */
@Injectable({ providedIn: 'root' })
export class Translations {
  private readonly dictionaries = signal<readonly unknown[]>([]);

  constructor() {
    void this.use(DEFAULT_LANGUAGE);
  }

  /** Changes the language. No page uses it: the whole app is in Portuguese only. */
  async use(language: string): Promise<void> {
    const languages = new Set([language, DEFAULT_LANGUAGE]);
    this.dictionaries.set(await Promise.all([...languages].map(fetchDictionary)));
  }

  /**
   * The text of a key, such as 'aboutPage.title'. It is empty until the dictionary has arrived. A key that no dictionary
   * has is returned itself.
   */
  readonly text = (key: string): string => {
    const dictionaries = this.dictionaries();
    const texts = dictionaries.map(dictionary => find(dictionary, key));
    return texts.find(text => typeof text === 'string') ?? (dictionaries.length ? key : '');
  };
}

const find = (dictionary: unknown, key: string) =>
  key.split('.').reduce<unknown>((group, name) => reply(group)[name], dictionary);

const fetchDictionary = (language: string): Promise<unknown> =>
  fetch(`./assets/i18n/${language}.json`)
    .then(answer => answer.json())
    .catch(() => ({}));
