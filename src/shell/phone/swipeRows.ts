const SWIPE_ROW_CLASS = 'mobile-swipe-x';
/** The children keep their natural width. */
const SWIPE_ROW_NATURAL_CLASS = 'mobile-swipe-x--natural';

const INTERACTIVE = ':is(button, a[href], [role="tab"], [role="button"], label, select, input, textarea)';
const NEVER_SWIPES = 'svg, canvas, video, iframe, [contenteditable="true"], [data-no-swipe-x]';

/** Measuring a long text would have the browser lay out what it has left for later. */
const MEASURED = ':not([data-no-swipe-x] *)';

const DEBOUNCE_MS = 250;
const IDLE_TIMEOUT_MS = 600;

/** Room for rounding when widths are compared. */
const SLACK_PX = 2;

const isSqueezed = (child: Element) =>
  child.clientWidth > 0 &&
  child.scrollWidth > child.clientWidth + 1 &&
  getComputedStyle(child).textOverflow !== 'ellipsis';

/** A row of buttons that fits only because their labels are cut. */
function isSqueezedRow(element: Element): boolean {
  const controls = [...element.children].filter((child) => child.matches(INTERACTIVE));
  if (controls.length < 2) return false;
  const { display, flexWrap, flexDirection } = getComputedStyle(element);
  return (
    display.includes('flex') && flexWrap === 'nowrap' && flexDirection.startsWith('row') && controls.some(isSqueezed)
  );
}

function isInFlowAndVisible(element: Element): boolean {
  const { position, transform, display, visibility, marginRight } = getComputedStyle(element);
  // A screen that reaches the window's edge by a negative margin is no overflow.
  if (Number.parseFloat(marginRight) < 0) return false;
  return (
    position !== 'absolute' &&
    position !== 'fixed' &&
    transform === 'none' &&
    display !== 'none' &&
    visibility !== 'hidden'
  );
}

function sticksOut(child: Element, right: number): boolean {
  const box = child.getBoundingClientRect();
  return box.width > 0 && box.height > 0 && box.right > right + SLACK_PX;
}

function overflowsUnderTheFinger(element: Element): boolean {
  if (element.closest(NEVER_SWIPES)) return false;
  const { overflowX, display, textOverflow } = getComputedStyle(element);
  if (['auto', 'scroll'].includes(overflowX) || ['inline', 'contents', 'none'].includes(display)) return false;
  if (textOverflow === 'ellipsis') return false;
  const { right } = element.getBoundingClientRect();
  const children = [...element.children];
  const outside = children.filter((child) => sticksOut(child, right) && isInFlowAndVisible(child));
  if (!outside.length) return false;
  return (
    children.some((child) => child.matches(INTERACTIVE)) ||
    outside.some((child) => child.querySelector(INTERACTIVE) !== null || child.textContent?.trim())
  );
}

function swipeClasses(element: Element): string[] {
  if (element.clientWidth === 0 || element.classList.contains(SWIPE_ROW_CLASS)) return [];
  if (element.scrollWidth - element.clientWidth > SLACK_PX) {
    return overflowsUnderTheFinger(element) ? [SWIPE_ROW_CLASS] : [];
  }
  return isSqueezedRow(element) ? [SWIPE_ROW_CLASS, SWIPE_ROW_NATURAL_CLASS] : [];
}

/** Marks the rows that are wider than the phone, so that the styles let them scroll under the finger. */
export function markSwipeRows(root: Element): void {
  // Everything is measured before anything is marked: each mark in between would lay the whole page out anew.
  const marks = [...root.querySelectorAll(MEASURED)].map((element) => ({ element, classes: swipeClasses(element) }));
  for (const { element, classes } of marks) if (classes.length) element.classList.add(...classes);
}

/** Keeps the marks current while the page changes, without getting in the way of typing and drawing. */
export function watchSwipeRows(root: Element): () => void {
  let timer: ReturnType<typeof setTimeout> | undefined;
  let idle: number | undefined;

  const pass = () => {
    markSwipeRows(root);
    // Our own marks are no reason to look again.
    observer.takeRecords();
  };
  const whenIdle = () => {
    if (typeof requestIdleCallback === 'function') idle = requestIdleCallback(pass, { timeout: IDLE_TIMEOUT_MS });
    else pass();
  };
  const request = () => {
    clearTimeout(timer);
    timer = setTimeout(whenIdle, DEBOUNCE_MS);
  };

  const observer = new MutationObserver(request);
  observer.observe(root, { childList: true, subtree: true, attributeFilter: ['class', 'hidden'] });
  window.addEventListener('resize', request);
  request();
  return () => {
    observer.disconnect();
    window.removeEventListener('resize', request);
    clearTimeout(timer);
    if (idle !== undefined) cancelIdleCallback(idle);
  };
}
