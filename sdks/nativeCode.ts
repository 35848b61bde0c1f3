import { CodeGenerator } from 'expo/config-plugins';

interface CodePosition {
  /** Name of the added code. The next prebuild replaces the code with the same name. */
  tag: string;
  /** Matches the line next to which the code is added. */
  anchor: RegExp;
  /** 0 adds the code above that line, 1 below. */
  offset: 0 | 1;
}

/** Adds code to a file of the native project. Throws if no line matches the anchor. */
export function addCode<File extends { modResults: { contents: string } }>(
  file: File,
  position: CodePosition,
  newSrc: string,
) {
  const { contents: src } = file.modResults;
  const merged = CodeGenerator.mergeContents({ src, newSrc, comment: '//', ...position });
  file.modResults.contents = merged.contents;
  return file;
}
