/** Stores texts as files on the phone, each in a file of its own. */
import { File, Paths } from 'expo-file-system';

const getFile = (name: string) => new File(Paths.document, name);

export const readDocument = async (name: string) => (getFile(name).exists ? getFile(name).text() : undefined);
export const writeDocument = async (name: string, text: string) => getFile(name).write(text);
