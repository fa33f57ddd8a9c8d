/** A moor at dawn, in the colours of the theme. */
export const Landscape = () => (
  <svg className="hv-help__landscape" viewBox="0 0 1200 240" preserveAspectRatio="xMaxYMax slice" aria-hidden>
    <circle cx="930" cy="92" r="34" />
    <path d="M0 240V176q150-34 300-18t310-24 300 6 290-44v144Z" />
    <path d="M0 240v-34q180-30 380-12t420-26 400-8v80Z" />
    <path d="M0 240v-12q240-22 520-12t680-18v42Z" />
  </svg>
);
