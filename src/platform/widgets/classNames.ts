import { type ClassValue, clsx } from 'clsx';

/** Joins classes. The layers of `app.css` let a caller's utility win over a widget's own class. */
export const classNames = (...classes: ClassValue[]): string => clsx(classes);
