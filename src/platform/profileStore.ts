/** Where the signed-in person's profile is kept. */
export { storage as profileStore } from './storage';
