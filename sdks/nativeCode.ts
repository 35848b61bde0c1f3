import { CodeGenerator } from 'expo/config-plugins';

/** Name of the added code, and an expression for the line above or below which it is added. */
export type CodePosition = { tag: string } & ({ above: RegExp } | { below: RegExp });

/**
 * Adds code to a file of the native project, or replaces the code that an earlier prebuild has added with the same tag.
 * Throws if no line matches `above` or `below`.
 */
export function addCode<File extends { modResults: { contents: string } }>(
  file: File,
  position: CodePosition,
  code: string,
) {
  const merged = CodeGenerator.mergeContents({
    src: file.modResults.contents,
    newSrc: code,
    comment: '//',
    tag: position.tag,
    ...('above' in position ? { anchor: position.above, offset: 0 } : { anchor: position.below, offset: 1 }),
  });
  file.modResults.contents = merged.contents;
  return file;
}
