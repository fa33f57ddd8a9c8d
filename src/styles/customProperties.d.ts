import 'react';

declare module 'react' {
  /** Widgets take counts and sizes as custom properties. */
  interface CSSProperties {
    [name: `--${string}`]: string | number | undefined;
  }
}
