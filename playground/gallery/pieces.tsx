import type { ComponentType } from 'react';
import type { Routes } from '../../src/trelliskit/screens/navigation';
import { chartPieces } from './charts';
import { factPieces } from './facts';
import { fieldPieces } from './fields';
import { formPieces } from './forms';
import { hostPieces } from './host';
import { listPieces } from './lists';
import { overlayPieces } from './overlays';
import { pagePieces } from './pages';
import { photoPieces } from './photos';
import { registrationPieces } from './registration';
import { tabPieces } from './tabs';
import { viewPieces } from './views';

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

export const pieces: Record<string, Piece> = {
  ...viewPieces,
  ...listPieces,
  ...tabPieces,
  ...factPieces,
  ...formPieces,
  ...fieldPieces,
  ...overlayPieces,
  ...photoPieces,
  ...hostPieces,
  ...pagePieces,
  ...chartPieces,
  ...registrationPieces,
};
