/** Keeps the open screens over a reload: only browsers need that, in keptPages.web.ts. */
export const useKeptPages = <L>(linking: L, _owner: string): L => linking;
