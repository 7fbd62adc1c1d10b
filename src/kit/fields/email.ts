export const isValidEmail = (text: string) => /^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(text.trim());

/** Stricter, where somebody writes down another person's: one that ends in a single letter was cut off. */
export const looksLikeEmail = (text: string) => /^[^\s@]+@[^\s@]+\.[^\s@]{2,}$/.test(text.trim());

/** Whether the server's complaint is about the e-mail, so that it belongs under that field. */
export const isEmailServerError = (body?: { message?: string; suggestion?: unknown } | null): boolean =>
  !!body && (!!body.suggestion || /correo|email/i.test(body.message ?? ''));
