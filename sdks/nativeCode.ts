import { CodeGenerator } from 'expo/config-plugins';

interface CodePosition {
  /** Names the part. A later prebuild replaces what has the same tag. */
  tag: string;
  anchor: RegExp;
  /** From the line that the anchor finds: 0 is above it, 1 below. */
  offset: 0 | 1;
}

/** Adds code to a file of the native project, and fails where the place for it is gone. */
export function addCode<File extends { modResults: { contents: string } }>(
  file: File,
  place: CodePosition,
  newSrc: string,
) {
  const { contents: src } = file.modResults;
  file.modResults.contents = CodeGenerator.mergeContents({ src, newSrc, comment: '//', ...place }).contents;
  return file;
}
