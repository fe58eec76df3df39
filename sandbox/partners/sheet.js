// A payment sheet like the one that a phone or browser shows above the page. It returns the button that closed it, or "Cancel".
export function openSheet({ name, heading, lines = [], choices, choose, buttons }) {
  const dialog = document.createElement('dialog');
  dialog.setAttribute('aria-label', name);
  dialog.style.cssText =
    'box-sizing:border-box;width:min(420px,100%);margin:auto auto 0;padding:20px;border:0;border-radius:20px 20px 0 0;color:#201f1f;' +
    'font:16px/24px system-ui,sans-serif;box-shadow:0 -8px 40px rgb(0 0 0 / 40%)';
  const add = (tag, text, style = '') => {
    const element = Object.assign(document.createElement(tag), { textContent: text });
    element.style.cssText = style;
    dialog.append(element);
    return element;
  };
  add('strong', name, 'display:block;font-size:18px;margin-bottom:4px');
  add('p', heading, 'margin:0 0 12px;color:#5f6670;font-size:14px');
  for (const [label, amount] of lines) {
    const line = add('div', '', 'display:flex;justify-content:space-between;padding:2px 0');
    line.append(Object.assign(document.createElement('span'), { textContent: label }), amount);
  }
  let select;
  if (choices) {
    const label = add('label', choose, 'display:block;margin:12px 0;font-size:14px');
    select = document.createElement('select');
    select.style.cssText = 'display:block;width:100%;height:48px;font:inherit;font-size:16px;border:1px solid #c5d0de;border-radius:12px';
    select.append(...choices.map((choice) => new Option(choice)));
    label.append(select);
  }
  return new Promise((resolve) => {
    const end = (answer) => {
      dialog.remove();
      resolve({ answer, choice: select?.selectedIndex });
    };
    buttons.forEach((text, i) => {
      const look = i ? 'background:#eef1f5;color:#201f1f' : 'background:#000;color:#fff';
      const button = add(
        'button',
        text,
        `display:block;width:100%;min-height:48px;margin-top:8px;border:0;border-radius:12px;font:inherit;${look}`,
      );
      button.type = 'button';
      button.addEventListener('click', () => end(text));
    });
    // Escape closes only the sheet, not what is open below it.
    dialog.addEventListener('keydown', (event) => event.stopPropagation());
    dialog.addEventListener('cancel', () => end('Cancel'));
    document.body.append(dialog);
    dialog.showModal();
  });
}

/** The cards in both wallets: one that works, one that the bank declines and one that the airline doesn't accept. */
export const walletCards = [
  { name: 'Visa •••• 1111', network: 'Visa', account: '4111111111111111' },
  { name: 'Visa •••• 0002, refused by its bank', network: 'Visa', account: '4000000000000002' },
  { name: 'JCB •••• 0505, not taken', network: 'JCB', account: '3530111333300000' },
];
