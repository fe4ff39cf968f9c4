import { Clipboard } from 'react-native';

export const copyText = (text: string): void => Clipboard.setString(text);
