import type { ComponentType } from 'react';
import type { Routes } from '../../src/trelliskit/screens/navigation';
import type { Service } from '../../src/trelliskit/service';

export interface GalleryExample {
  title: string;
  View?: ComponentType;
  /** Opens the dialog, sheet or other overlay that this gallery example demonstrates. */
  open?: (service: Service) => unknown;
  /** The label of the header's right button. */
  rightButton?: string;
  /** The screens that this gallery example can navigate to. */
  routes?: Routes;
}
