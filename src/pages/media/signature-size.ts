interface Size {
  readonly width: number;
  readonly height: number;
}

/** The size of the rectangle to sign in. It leaves space for the heading above, also on a phone held sideways. */
export function signatureSize(content: Size): Size {
  const width = content.width - 15;
  return { width, height: width > content.height ? content.height - 60 : Math.floor(content.height * 0.6) };
}
