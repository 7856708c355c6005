/*
 * Fixes the accepted types, the check and the refusal text for picking pictures, so callers give
 * just a label and a handler.
 */
import { MediaPicker } from "../kit/MediaPicker";
import { isAcceptedPicture, PICTURE_TYPES } from "../kit/media";

interface VisualPickerProps {
  label: string;
  /** up to six at once */
  multiple?: boolean;
  /**
   * The type promises at least one file, so callers can take the first unchecked.
   */
  onSelect(files: [File, ...File[]]): void;
}

export const VisualPicker = ({ label, multiple, onSelect }: VisualPickerProps) => (
  <MediaPicker
    label={label}
    accept={PICTURE_TYPES}
    isAccepted={isAcceptedPicture}
    most={multiple ? 6 : 1}
    onFiles={onSelect}
    refusal="اختَر صورة PNG أو JPEG أو WebP بحد أقصى ٨ ميغابايت للصورة."
  />
);
