/** The browser keeps copies by itself. */
export const cachedCopy = async (address: string, _name: string, _life: number) => address;
