/**
 * Turns a byte count into a short text, in steps of 1024.
 */
const KB = 1024;
const MB = KB * KB;

/** "512 B", "12 KB", "1.5 MB" */
export function formatFileSize(bytes?: number | null): string {
  if (!bytes || bytes <= 0) return '—';
  if (bytes < KB) return `${bytes} B`;
  // The unit is chosen before rounding: 1536 gives "2 KB", and one byte less than a megabyte "1024
  // KB".
  return bytes < MB ? `${(bytes / KB).toFixed(0)} KB` : `${(bytes / MB).toFixed(1)} MB`;
}
