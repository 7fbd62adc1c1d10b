/** An address on the guard's phone: the photo never reached the server. */
export const isLocalPhoto = (path: unknown): boolean =>
  typeof path === 'string' && /^\s*(file|content|ph|assets-library):/i.test(path);
