import InteractionManager from 'react-native-web/dist/exports/InteractionManager';
import Text from 'react-native-web/dist/exports/Text';
import { enableScreens } from 'react-native-screens';

export function setUpPlatform() {
  guardDoublePresses();
  pressByKey();
  keepFocusOnButtons();
  keepFocus();
  keepDots();
  speakTitle();
  enableScreens(); // hides the tabs that were left; otherwise they are only covered, and the Tab key goes through them
  // Lists render further rows when the browser is idle. After a press that changes nothing on the page, Chromium
  // doesn't report that until the next press: with a deadline, they don't wait for it.
  InteractionManager.setDeadline(50);
}

/**
 * The first press of a double press may open or close something; the second would then press whatever has come to lie
 * there: a button of the dialog that has just opened, or one beneath it that nobody meant.
 */
function guardDoublePresses() {
  let pressed: Element | null = null;
  window.addEventListener(
    'click',
    (event) => {
      // Compares the controls, as what is in them may change with each press.
      const target = event.target as Element;
      const control = target.closest('[tabindex]') ?? target;
      if (event.detail > 1 && control !== pressed) {
        event.stopPropagation();
        event.preventDefault();
      } else pressed = control; // or a third press would count as meant for what has come there
    },
    true,
  );
}

/** Controls that these keys would press if they were the browser's own. */
const PRESSED_BY: Record<string, string> = {
  ' ': 'div:is([role=checkbox], [role=radio], [role=switch], [role=tab]), a[role=tab]',
  Enter: 'span[role=link]',
};

const STEPS: Record<string, number> = { ArrowRight: 1, ArrowDown: 1, ArrowLeft: -1, ArrowUp: -1 };

function pressByKey() {
  window.addEventListener('keydown', (event) => {
    const control = event.target as HTMLElement;
    const group = control.matches('[role=radio]') && control.closest('[role=radiogroup]');
    if (group && event.key in STEPS) {
      event.preventDefault();
      const radios = [...group.querySelectorAll<HTMLElement>('[role=radio]:not([aria-disabled=true])')];
      const left = (radio: HTMLElement) => Math.round(radio.getBoundingClientRect().left);
      const column = /Up|Down/.test(event.key) ? radios.filter((radio) => left(radio) === left(control)) : [];
      const line = column.length > 1 ? column : radios;
      return line[(line.indexOf(control) + STEPS[event.key] + line.length) % line.length].focus();
    }
    const controls = PRESSED_BY[event.key];
    if (!controls || !control.matches(controls)) return;
    event.preventDefault();
    if (!event.repeat) control.click();
  });
}

/**
 * Buttons are disabled while their press is at work, and browsers take the focus away from what is disabled. So they
 * aren't told: it is `aria-disabled` for screen readers, and react-native-web ignores its presses.
 */
function keepFocusOnButtons() {
  const { setAttribute } = Element.prototype;
  HTMLButtonElement.prototype.setAttribute = function (name, value) {
    if (name !== 'disabled') setAttribute.call(this, name, value);
  };
  // A key that is held down would press again as soon as the first press has done its work.
  const endRepeats = (event: KeyboardEvent) => {
    if (event.repeat && event.key === 'Enter' && (event.target as Element).matches('button')) event.preventDefault();
  };
  window.addEventListener('keydown', endRepeats, true);
}

/** A switch or slider that is disabled while its change is saved loses the focus: it gets it back afterwards. */
function keepFocus() {
  let saving: MutationObserver | undefined;
  window.addEventListener(
    'change',
    ({ target }) => {
      const control = target as HTMLInputElement;
      saving?.disconnect();
      if (!['checkbox', 'range'].includes(control.type) || document.activeElement !== control) return;
      saving = new MutationObserver((_, own) => {
        if (control.disabled) return;
        own.disconnect();
        if (document.activeElement === document.body) control.focus({ preventScroll: true });
      });
      saving.observe(control, { attributeFilter: ['disabled'] });
    },
    true,
  );
}

/** "Torre A · Piso 5 · 5B": a line may end with such a dot but never begin with it. Changes only what is rendered. */
function keepDots() {
  const { render } = Text;
  const kept = (child: unknown) => (typeof child === 'string' ? child.replaceAll(' ·', '\u00a0·') : child);
  Text.render = ({ children, ...props }, ref) =>
    render({ ...props, children: Array.isArray(children) ? children.map(kept) : kept(children) }, ref);
}

/** Screen readers don't notice when the tab's title changes, but speak what changes in this region. */
function speakTitle() {
  const region = document.getElementById('title')!;
  const update = () => {
    if (region.textContent !== document.title) region.textContent = document.title; // the navigator often sets the same
  };
  new MutationObserver(update).observe(document.querySelector('title')!, { childList: true });
}
