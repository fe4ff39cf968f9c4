import { type ReactElement, type ReactNode, type Ref, useImperativeHandle, useState } from 'react';
import { Modal, StyleSheet, View, type ViewProps } from 'react-native';
import { Dialog } from '../overlay/dialog';
import type { Service } from '../service';

// Prefer `Service.show` and `Service.showDialog` to the windows in this file. Those two functions are simpler, and
// their results can be awaited.

/** Maps a service to the function that closes the service's open `RootWindow`. */
const closeFunctions = new WeakMap<Service, () => void>();

/**
 * A window that appears above a service's screens. `show` does nothing if the service already has such a window open.
 */
export const RootWindow = {
  show: (service: Service, content: ReactElement) =>
    RootWindow.showWithContainerOpacity(service, content, 0.3),

  showWithContainerOpacity({ service: owner, show }: Service, content: ReactElement, opacity: number) {
    if (closeFunctions.has(owner)) return;
    const render = (close: () => void) => {
      closeFunctions.set(owner, close);
      return content;
    };
    const closePromise = show(render, { dim: opacity });
    const close = closeFunctions.get(owner);
    closePromise.then(() => {
      // Remove the entry if the window closed without a call to `hiden`, for example through the back key.
      if (closeFunctions.get(owner) === close) closeFunctions.delete(owner);
    });
  },

  hiden(service: Service) {
    const close = closeFunctions.get(service);
    closeFunctions.delete(service);
    close?.();
  },
};

interface SystemAlertProps {
  title?: string;
  subTitle?: string;
  titleColor?: string;
  subTitleColor?: string;
  buttons?: readonly string[];
  buttonTextColors?: readonly string[];
  /** Called with the index of the pressed button. A press does not close the dialog, so the caller must hide it. */
  onPress(index: number): void;
}

export const SystemAlert = ({
  subTitle,
  subTitleColor,
  buttonTextColors,
  onPress,
  ...rest
}: SystemAlertProps) => (
  <Dialog
    {...rest}
    text={subTitle}
    textColor={subTitleColor}
    captionColors={buttonTextColors}
    onPress={onPress}
  />
);

export interface ModalHandle {
  setModalVisible(visible: boolean): void;
}

interface ModalViewProps {
  /** The initial visibility. Later changes are ignored. */
  modalVisible?: boolean;
  animationType?: 'none' | 'slide' | 'fade';
  modalStyle?: ViewProps['style'];
  children?: ReactNode;
  ref?: Ref<ModalHandle>;
}

/** A modal dialog. To open or close it, call `setModalVisible` on its ref. The back key doesn't close it. */
export function ModalView({
  modalVisible = false,
  animationType,
  modalStyle,
  children,
  ref,
}: ModalViewProps) {
  const [visible, setVisible] = useState(modalVisible);
  useImperativeHandle(ref, () => ({
    setModalVisible: isVisible => {
      setTimeout(setVisible, 0, isVisible);
    },
  }));
  return (
    <Modal transparent visible={visible} animationType={animationType} onRequestClose={() => {}}>
      <View style={modalStyle ?? styles.backdrop}>{children}</View>
    </Modal>
  );
}

const styles = StyleSheet.create({
  backdrop: { flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: 'rgba(0,0,0,0.4)' },
});
