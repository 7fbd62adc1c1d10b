/** Only browsers load a page anew; they have a twin of this. */
export const useKeptPages = <L>(linking: L, _owner: string): L => linking;
