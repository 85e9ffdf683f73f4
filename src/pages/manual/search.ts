import { removeAccents } from '../../util/accents';
import type { Tutorial } from './tutorial';

const wordsOf = (text: string) => text.split(' ').map(removeAccents);

/** The questions that contain every typed word or part of a word, in their title, texts or `role`. */
export function search(questions: readonly Tutorial[], text: string): Tutorial[] {
  if (!text.trim()) return [];
  const typedWords = wordsOf(text.trim());
  return questions.filter(({ title, content, role }) => {
    const words = [title, ...content.map(item => item.text)].flatMap(wordsOf);
    const searchedText = [...words, removeAccents(role)].join(' ');
    return typedWords.every(word => searchedText.includes(word));
  });
}

/** Whether the word contains one of the typed words. */
export function shouldHighlightWord(word: string, text: string): boolean {
  // A double space or a single "?" gives an empty word, which every word would contain.
  const typedWords = wordsOf(text).filter(Boolean);
  return typedWords.some(typed => removeAccents(word).includes(typed));
}
