import { chartPieces } from './charts';
import { factPieces } from './facts';
import { fieldPieces } from './fields';
import { formPieces } from './forms';
import { hostPieces } from './host';
import { listPieces } from './lists';
import { overlayPieces } from './overlays';
import { pagePieces } from './pages';
import { photoPieces } from './photos';
import type { Piece } from './piece';
import { registrationPieces } from './registration';
import { tabPieces } from './tabs';
import { viewPieces } from './views';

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
