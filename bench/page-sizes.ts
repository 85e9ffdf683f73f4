// Reports how much each page adds to the download, from the statistics that the build writes about its files.
import { readFileSync } from 'node:fs';
import { gzipSync } from 'node:zlib';

const LIMIT = 40;
const SIZE = 'kB, compressed';

interface Output {
  readonly entryPoint?: string;
  readonly imports: readonly { readonly path: string; readonly kind: string }[];
}

/**
 * A page's own code is what it loads in addition to the first download and to the shared files, which at least a tenth of the
 * pages use. The text editor and the scanner count for their pages. PDF and video don't, as they are loaded only when used.
 */
export function pageSizes(app = 'www') {
  const stats = readFileSync(`${app}/browser-stats.json`, 'utf8');
  const { outputs } = JSON.parse(stats) as { outputs: Record<string, Output> };

  /** A file and all that it imports, directly or not, except what it loads later by `import()`. */
  function filesOf(file: string, found = new Set<string>()) {
    if (found.has(file)) return found;
    found.add(file);
    for (const { path, kind } of outputs[file]!.imports) {
      if (kind === 'import-statement') filesOf(path, found);
    }
    return found;
  }

  function kilobytes(files: Iterable<string>) {
    let bytes = 0;
    for (const file of files) bytes += gzipSync(readFileSync(`${app}/${file}`)).length;
    return bytes / 1000;
  }

  const firstDownload = filesOf(Object.keys(outputs).find(file => /^main.*\.js$/.test(file))!);
  const pages = Object.entries(outputs).flatMap(([file, { entryPoint = '' }]) => {
    const [, name] = /^src\/pages\/(.+)\.page\.ts$/.exec(entryPoint) ?? [];
    return name ? [{ name, files: [...filesOf(file)].filter(used => !firstDownload.has(used)) }] : [];
  });
  const isShared = (file: string) =>
    pages.filter(({ files }) => files.includes(file)).length >= pages.length / 10;
  const shared = new Set(Object.keys(outputs).filter(isShared));
  const sizes = pages
    .map(({ name, files }) => ({ what: name, [SIZE]: kilobytes(files.filter(file => !shared.has(file))) }))
    .sort((a, b) => b[SIZE] - a[SIZE]);
  const tooLarge = sizes.filter(size => size[SIZE] > LIMIT).length;
  return {
    largest: [{ what: 'shared files', [SIZE]: kilobytes(shared) }, ...sizes.slice(0, 10)],
    verdict: `${tooLarge} of ${pages.length} pages have more than ${LIMIT} kB of their own.`,
  };
}
