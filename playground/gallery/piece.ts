import type { ComponentType } from 'react';
import type { Routes } from '../../src/trelliskit/screens/navigation';
import type { Service } from '../../src/trelliskit/service';

export interface Piece {
  title: string;
  View?: ComponentType;
  /** Opens the piece's overlay (such as a dialog or sheet) above the screen. */
  open?: (service: Service) => unknown;
  /** The label of the header's right button. */
  right?: string;
  /** The screens that the piece navigates to. */
  routes?: Routes;
}
