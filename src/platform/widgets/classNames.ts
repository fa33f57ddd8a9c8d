import { type ClassValue, clsx } from 'clsx';
import { twMerge } from 'tailwind-merge';

/** Joins classes; of two utilities for one property the later wins, so that a caller can change a widget. */
export const classNames = (...classes: ClassValue[]): string => twMerge(clsx(classes));
