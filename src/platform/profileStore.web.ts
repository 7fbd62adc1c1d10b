/** Each tab of a browser has a session of its own: a sign-out in one must not remove the profile of another. */
export { secureStore as profileStore } from './secureStore';
