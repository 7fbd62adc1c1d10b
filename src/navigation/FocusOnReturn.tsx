/** Phones do by themselves what FocusOnReturn.web.tsx does in browsers. */
export const FocusOnReturn = () => null;
