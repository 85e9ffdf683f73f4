/** The light build has no types of its own. Those of the full build fit. */
declare module 'hls.js/light' {
  export { default } from 'hls.js';
}
