interface Size {
  readonly width: number;
  readonly height: number;
}

/** What the rectangle for a signature takes of the screen, so that its heading stays in view, also on a phone held flat. */
export function signatureSize(content: Size): Size {
  const width = content.width - 15;
  return { width, height: width > content.height ? content.height - 60 : Math.floor(content.height * 0.6) };
}
