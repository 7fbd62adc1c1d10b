/**
 * The first press of a double press may open or close something; the second would then press whatever has come to lie
 * there: a button of the dialog that has just opened, or one beneath it that nobody meant.
 */
export function guardDoublePresses() {
  let pressed: EventTarget | null = null;
  window.addEventListener(
    'click',
    (event) => {
      if (event.detail > 1 && event.target !== pressed) {
        event.stopPropagation();
        event.preventDefault();
      }
      pressed = event.target;
    },
    true,
  );
}
