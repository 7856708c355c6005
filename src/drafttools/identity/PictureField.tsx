import { ImageUp } from "lucide-react";
import { FileField } from "../kit/files";
import { isAcceptedPicture, PICTURE_TYPES } from "../kit/media";
import { useOutcome } from "../kit/outcome";

interface PictureFieldProps {
  label: string;
  failure: string;
  /** Told of nothing when the file that was picked is no picture that can be used. */
  onChange(picture: File | undefined): void;
}

export function PictureField({ label, failure, onChange }: PictureFieldProps) {
  const picked = useOutcome<void>();
  const read = (file: File) => {
    const isFine = isAcceptedPicture(file);
    onChange(isFine ? file : undefined);
    if (!isFine) throw new Error("unsupported");
  };
  return (
    <FileField
      label={label}
      accept={PICTURE_TYPES.join()}
      icon={<ImageUp />}
      outcome={picked}
      read={read}
      failure={failure}
    />
  );
}
