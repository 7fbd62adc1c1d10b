/** False when the browser refuses, which `expo-clipboard` doesn't tell. */
export async function copyText(text: string): Promise<boolean> {
  try {
    await navigator.clipboard.writeText(text);
    return true;
  } catch {
    return copySelected(text); // there is no clipboard on pages without https
  }
}

function copySelected(text: string): boolean {
  const before = document.activeElement as HTMLElement | null;
  const field = document.createElement('textarea');
  field.value = text;
  field.style.position = 'fixed'; // or the page would scroll to it
  // An open dialog takes the focus back from everything outside it: nothing would be selected, nor copied.
  ([...document.querySelectorAll('[role=dialog]')].at(-1) ?? document.body).append(field);
  field.select();
  try {
    return document.execCommand('copy');
  } finally {
    field.remove();
    before?.focus({ preventScroll: true });
  }
}
