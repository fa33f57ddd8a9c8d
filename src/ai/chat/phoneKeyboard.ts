const KEYBOARD_HEIGHT = 150;

/** No event tells of a phone's keyboard; it shows only in what remains visible. Marks the page while it is open. */
export function watchPhoneKeyboard(): () => void {
  const { classList } = document.documentElement;
  let width = 0;
  let tallest = 0;
  function update() {
    const height = window.visualViewport?.height ?? window.innerHeight;
    // A phone that was turned has another height altogether.
    tallest = width === window.innerWidth ? Math.max(tallest, height) : height;
    width = window.innerWidth;
    classList.toggle('is-keyboard-open', tallest - height > KEYBOARD_HEIGHT);
  }
  const watched = [window, window.visualViewport];
  for (const target of watched) target?.addEventListener('resize', update);
  update();
  return () => {
    for (const target of watched) target?.removeEventListener('resize', update);
    classList.remove('is-keyboard-open');
  };
}
