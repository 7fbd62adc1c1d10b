/** Each tab of a browser has a session of its own: signing out in one must not take the profile from another. */
export { secureStore as profileStore } from './secureStore';
