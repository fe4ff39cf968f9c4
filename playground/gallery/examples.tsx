import { chartExamples } from './charts';
import type { GalleryExample } from './example';
import { factExamples } from './facts';
import { fieldExamples } from './fields';
import { formExamples } from './forms';
import { hostExamples } from './host';
import { listExamples } from './lists';
import { overlayExamples } from './overlays';
import { pageExamples } from './pages';
import { photoExamples } from './photos';
import { registrationExamples } from './registration';
import { tabExamples } from './tabs';
import { viewExamples } from './views';

export const examples: Record<string, GalleryExample> = {
  ...viewExamples,
  ...listExamples,
  ...tabExamples,
  ...factExamples,
  ...formExamples,
  ...fieldExamples,
  ...overlayExamples,
  ...photoExamples,
  ...hostExamples,
  ...pageExamples,
  ...chartExamples,
  ...registrationExamples,
};
