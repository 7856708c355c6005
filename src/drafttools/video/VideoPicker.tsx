/*
 * Offers the media picker for films, and for pictures on request, and passes on one file.
 */
import { MediaPicker } from "../kit/MediaPicker";
import { isAcceptedPicture, isAcceptedVideo, PICTURE_TYPES, VIDEO_TYPES } from "../kit/media";

interface VideoPickerProps {
  name: string;
  /** takes pictures, too */
  images?: boolean;
  onFile(file: File): void;
}

/**
 * Checked on the chosen file itself, as an accept list merely guides the file dialog. Pictures
 * pass just where the tool asked for them.
 */
const isAcceptedMedia = (file: File, withPictures: boolean): boolean =>
  isAcceptedVideo(file) || (withPictures && isAcceptedPicture(file));

export const VideoPicker = ({ name, images = false, onFile }: VideoPickerProps) => (
  <MediaPicker
    label={name}
    accept={images ? [...VIDEO_TYPES, ...PICTURE_TYPES] : VIDEO_TYPES}
    isAccepted={(file) => isAcceptedMedia(file, images)}
    onFiles={([file]) => onFile(file)}
    refusal="اختَر ملف مدعوم ضمن الحد: ٤٠ ميغابايت للفيديو أو ٨ ميغابايت للصورة."
  />
);
