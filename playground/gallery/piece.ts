import type { ComponentType } from 'react';
import type { Routes } from '../../src/trelliskit/screens/navigation';
import type { Service } from '../../src/trelliskit/service';

export interface Piece {
  title: string;
  View?: ComponentType;
  /** What opens above the screen. */
  open?: (service: Service) => unknown;
  /** In the header. */
  right?: string;
  /** The screens that it opens. */
  routes?: Routes;
}
