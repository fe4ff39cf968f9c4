import type { ComponentType } from 'react';
import type { Routes } from '../../src/trelliskit/screens/navigation';

export interface Piece {
  title: string;
  View?: ComponentType;
  /** What opens above the screen. */
  open?: () => unknown;
  /** In the header. */
  right?: string;
  /** The screens that it opens. */
  routes?: Routes;
}
