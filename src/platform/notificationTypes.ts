/** A tapped notification, in the one shape in which every push service's taps reach the app. */
export interface TappedNotification {
  notification: {
    request: {
      identifier?: string;
      content: { data?: Record<string, unknown> | null; title?: string | null; body?: string | null };
    };
  };
}
