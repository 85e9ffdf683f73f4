// What each page adds to the download, read from the build's own account of its files.
import { readFileSync } from 'node:fs';
import { gzipSync } from 'node:zlib';

const LIMIT = 40;

interface Output {
  readonly entryPoint?: string;
  readonly imports: readonly { readonly path: string; readonly kind: string }[];
}

/**
 * A page's own code is all that it fetches beyond the first download and the frames and fields that a tenth of the
 * pages share. The editor and the scanner are in that of their pages; PDF and video are fetched only when used.
 */
export function pageSizes(app = 'www') {
  const stats = readFileSync(`${app}/browser-stats.json`, 'utf8');
  const { outputs } = JSON.parse(stats) as { outputs: Record<string, Output> };
  const needs = (file: string, found = new Set<string>()) => {
    if (found.has(file)) return found;
    found.add(file);
    for (const { path, kind } of outputs[file]!.imports) if (kind === 'import-statement') needs(path, found);
    return found;
  };
  const kilobytes = (files: Iterable<string>) =>
    Math.round(
      [...files].reduce((sum, file) => sum + gzipSync(readFileSync(`${app}/${file}`)).length, 0) / 100,
    ) / 10;

  const first = needs(Object.keys(outputs).find(file => /^main.*\.js$/.test(file))!);
  const pages = Object.entries(outputs).flatMap(([file, { entryPoint = '' }]) => {
    const [, name] = /^src\/pages\/(.+)\.page\.ts$/.exec(entryPoint) ?? [];
    return name ? [{ name, files: [...needs(file)].filter(one => !first.has(one)) }] : [];
  });
  const isShared = (file: string) =>
    pages.filter(({ files }) => files.includes(file)).length >= pages.length / 10;
  const shared = new Set(Object.keys(outputs).filter(isShared));
  const sizes = pages
    .map(({ name, files }) => ({
      what: name,
      'kB, compressed': kilobytes(files.filter(file => !shared.has(file))),
    }))
    .sort((one, other) => other['kB, compressed'] - one['kB, compressed']);
  const oversize = sizes.filter(size => size['kB, compressed'] > LIMIT).length;
  return {
    largest: [
      { what: 'shared frames and fields', 'kB, compressed': kilobytes(shared) },
      ...sizes.slice(0, 10),
    ],
    verdict: `${oversize} of ${pages.length} pages have more than ${LIMIT} kB of their own.`,
  };
}
