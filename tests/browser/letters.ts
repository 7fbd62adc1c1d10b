import type { BrowserContext } from 'playwright-core';

/** Imitates a phone's setting for larger letters, which browsers lack: texts grow, boxes don't, `fontScale` says so. */
export async function enlargeLetters(phone: BrowserContext, scale: number) {
  await phone.route('**/index-*.js', async (route) => {
    const answer = await route.fetch();
    const code = (await answer.text()).replaceAll('fontScale:1', `fontScale:${scale}`);
    await route.fulfill({ response: answer, body: code });
  });
  await phone.addInitScript((scale) => {
    const SIZES = ['font-size', 'line-height'];
    const insertRule = CSSStyleSheet.prototype.insertRule;
    CSSStyleSheet.prototype.insertRule = function (rule, at) {
      const larger = rule.replace(
        /(font-size|line-height):([\d.]+)px/g,
        (_, name, size) => `${name}:${size * scale}px`,
      );
      return insertRule.call(this, larger, at);
    };
    // Sizes in an element's own style.
    const own = new WeakMap<HTMLElement, string>();
    new MutationObserver(() => {
      for (const element of document.querySelectorAll<HTMLElement>('[style*="font-size"]')) {
        if (own.get(element) === element.style.fontSize) continue;
        for (const name of SIZES) {
          const size = parseFloat(element.style.getPropertyValue(name));
          if (size) element.style.setProperty(name, `${size * scale}px`);
        }
        own.set(element, element.style.fontSize);
      }
    }).observe(document, { subtree: true, childList: true, attributes: true, attributeFilter: ['style'] });
    // The labels of the tabs, and of the button over them, keep their size.
    addEventListener('DOMContentLoaded', () => {
      document.head.append(
        Object.assign(document.createElement('style'), {
          textContent:
            ':is([role=tablist] a, :has(> [role=tablist] a) + div button) div { font-size: 11px !important; line-height: 15px !important }',
        }),
      );
    });
  }, scale);
}
