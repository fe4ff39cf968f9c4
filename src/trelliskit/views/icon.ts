import type { ComponentType } from 'react';

export type Icon = ComponentType<{ size: number; color: string; strokeWidth?: number }>;
