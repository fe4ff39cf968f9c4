import type { ComponentType } from 'react';
import { chartPieces } from './charts';
import { pagePieces } from './pages';

export interface Piece {
  title: string;
  View: ComponentType;
}

export const pieces: Record<string, Piece> = { ...pagePieces, ...chartPieces };
