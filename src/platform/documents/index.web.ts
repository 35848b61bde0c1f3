export const readDocument = async (name: string) => localStorage.getItem(name) ?? undefined;
export const writeDocument = async (name: string, text: string) => localStorage.setItem(name, text);
