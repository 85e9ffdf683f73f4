import { removeAccents } from '../../util/accents';
import type { Tutorial } from './tutorial';

const wordsOf = (text: string) => text.split(' ').map(removeAccents);

/** The questions that hold every typed word, or a piece of one, in their title, their texts or their audience. */
export function search(questions: readonly Tutorial[], text: string): Tutorial[] {
  if (!text.trim()) return [];
  const wanted = wordsOf(text.trim());
  return questions.filter(({ title, content, role }) => {
    const written = [title, ...content.map(item => item.text)].flatMap(wordsOf);
    const all = [...written, removeAccents(role)].join(' ');
    return wanted.every(word => all.includes(word));
  });
}

/** A blank too many, or a lone question mark, lights nothing up. */
export function shouldHighlightWord(word: string, text: string): boolean {
  return wordsOf(text).some(wanted => wanted && removeAccents(word).includes(wanted));
}
