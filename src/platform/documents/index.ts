/** Texts that the app keeps as files of their own. */
import { File, Paths } from 'expo-file-system';

const getFile = (name: string) => new File(Paths.document, name);

/** Undefined before it was first written. */
export const readDocument = async (name: string) => (getFile(name).exists ? getFile(name).text() : undefined);
export const writeDocument = async (name: string, text: string) => getFile(name).write(text);
