import type { ComponentType } from 'react';

/** Any icon that can be drawn at a size in pixels. */
export type IconComponent = ComponentType<{ size?: number; strokeWidth?: number }>;
