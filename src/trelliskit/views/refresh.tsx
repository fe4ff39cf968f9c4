import type { ComponentType } from 'react';
import { RefreshControl as OfPhone, type RefreshControlProps } from 'react-native';

export const RefreshControl: ComponentType<RefreshControlProps> = OfPhone;
