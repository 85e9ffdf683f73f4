import { applyMask, Mask } from '../../text/masks';

export type Typing = CustomEvent<{ value?: string | null; event?: Event }>;

/** The text of a box after a key. With a mask it is laid out in the box at once, before the next key or tap can come. */
export function typedText(typing: Typing, before: string, mask?: Mask): string {
  const typed = typing.detail.value ?? '';
  const key = typing.detail.event as InputEvent | undefined;
  if (!mask || !key) return typed;
  const box = key.target as HTMLInputElement;
  const edit = { text: typed, caret: box.selectionEnd ?? typed.length };
  const { text, caret } = applyMask(mask, before, edit, key.inputType);
  if (text !== typed) {
    box.value = text;
    box.setSelectionRange(caret, caret);
    (typing.target as HTMLIonInputElement).value = text;
  }
  return text;
}
