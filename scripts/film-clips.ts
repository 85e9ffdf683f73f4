// Makes the video clips of the mock server's cameras. They are committed, so this needs to run only after a change here. It
// needs ffmpeg with librsvg, libx264 and libx265: node scripts/film-clips.ts
import { execFileSync } from 'node:child_process';
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';

const repeat = (times: number, shape: (index: number) => string) =>
  Array.from({ length: times }, (_, index) => shape(index)).join('');

const box = (x: number, y: number, width: number, height: number, fill: string, round = 0) =>
  `<rect x="${x}" y="${y}" width="${width}" height="${height}" rx="${round}" fill="${fill}"/>`;

const circle = (x: number, y: number, radius: number, fill: string) =>
  `<circle cx="${x}" cy="${y}" r="${radius}" fill="${fill}"/>`;

const car = (paint: string) =>
  `<path d="M34 100l20-28h58l26 28z" fill="${paint}"/><path d="M46 98l13-20h50l17 20z" fill="#dcecf5"/>` +
  box(8, 96, 160, 32, paint, 12) +
  repeat(
    2,
    index => circle(46 + index * 86, 128, 16, '#22252a') + circle(46 + index * 86, 128, 7, '#c9ced6'),
  );

/** For each scene, the background, and an object that crosses it from left to right in four seconds. */
const scenes = {
  gate: [
    box(0, 0, 320, 180, '#bfdff0') +
      repeat(4, index => circle(20 + index * 96, 62, 30, '#5d9455')) +
      box(0, 64, 320, 56, '#e6dcc8') +
      box(104, 52, 112, 68, '#a9c79a') +
      repeat(12, index => box(104 + index * 10, 48, 3, 72, '#3d4248')) +
      box(0, 120, 320, 60, '#6b7078'),
    `<g transform="translate(0 84) scale(.6)">${car('#c8443a')}</g>`,
  ],
  garage: [
    box(0, 0, 320, 180, '#c3c6c9') +
      box(0, 76, 320, 12, '#f8c336') +
      box(0, 116, 320, 64, '#70757c') +
      repeat(3, index => box(40 + index * 112, 0, 20, 124, '#e9eaec')) +
      repeat(6, index => box(8 + index * 56, 168, 28, 3, '#f4f4f4')),
    `<g transform="translate(0 64) scale(.66)">${car('#2f6fb3')}</g>`,
  ],
  pool: [
    box(0, 0, 320, 180, '#eadfc6') +
      box(0, 0, 320, 32, '#6aa05f') +
      repeat(5, index => box(28 + index * 58, 38, 32, 12, '#fafafa', 3)) +
      box(0, 60, 320, 104, '#3aa7d8') +
      repeat(3, index => box(0, 84 + index * 26, 320, 2, '#d9f1fb')),
    circle(40, 112, 18, '#f2683c') + circle(40, 112, 8, '#3aa7d8'),
  ],
};

/** As cameras send it: with a key frame each second, and the pictures in the order in which they are shown. */
const h264 = '-c:v libx264 -profile:v baseline -preset veryslow -crf 32 -g 25 -pix_fmt yuv420p';
/** As video recorders send it: at half the width, and with the later of every two pictures first. */
const h265 =
  '-s 480x540 -c:v libx265 -crf 32 -pix_fmt yuv420p ' +
  '-x265-params keyint=25:scenecut=0:bframes=1:b-adapt=0:open-gop=0:info=0:log-level=0';
const jpeg = '-c:v mjpeg -huffman default -q:v 12 -pix_fmt yuvj420p -fflags +bitexact -flags +bitexact';

const clips: [file: string, scene: keyof typeof scenes, options: string][] = [
  ['garage.h264', 'garage', `-r 25 ${h264}`],
  ['garage.h265', 'garage', `-r 25 ${h265}`],
  ['pool.m2t', 'pool', `-r 25 -s 640x360 ${h264} -f mpegts`],
  ['gate.mjpeg', 'gate', `-r 3 -s 640x360 ${jpeg}`],
];

const folder = mkdtempSync(join(tmpdir(), 'clips-'));
for (const [file, scene, options] of clips) {
  const layers = scenes[scene].flatMap((shapes, index) => {
    const layer = join(folder, `${index}.svg`);
    const size = 'width="1280" height="720" viewBox="0 0 320 180"';
    writeFileSync(layer, `<svg xmlns="http://www.w3.org/2000/svg" ${size}>${shapes}</svg>`);
    return ['-loop', '1', '-i', layer];
  });
  const filming = `-v error -y -t 4 -filter_complex overlay=x=t*432-448 ${options}`.split(' ');
  execFileSync('ffmpeg', [...layers, ...filming, `mock-server/cameras/clips/${file}`], { stdio: 'inherit' });
}
rmSync(folder, { recursive: true });
