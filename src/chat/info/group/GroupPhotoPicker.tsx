/*
 * Offers a row that opens the file chooser, hands the chosen file to the parent and then shows its
 * name with a small preview.
 */
import { Check, ImagePlus, X } from "lucide-react";
import { useState } from "react";
import { useObjectUrl } from "../../../media/files/useObjectUrl";
import { IconButton } from "../../../ui/buttons";
import { FilePicker } from "../../../ui/FilePicker";
import { noI18n } from "../../../ui/noI18n";
import { Row } from "../../../ui/rows";

interface Props {
  label: string;
  hint?: string;
  accept?: string;
  disabled?: boolean;
  onPick(file: File): void;
}

/** A row that takes a picture and shows which. */
export function GroupPhotoPicker(props: Props) {
  // The default hint names the default types, so a caller that passes its own `accept` should pass
  // a fitting `hint` as well.
  const { label, hint = "JPG أو PNG أو WebP", accept = "image/jpeg,image/png,image/webp", disabled, onPick } = props;
  const [chosen, setChosen] = useState<File>();
  // A file whose type doesn't begin with "image/" is not handed over for a preview. Where there is
  // none, the row shows a check mark once a file is chosen.
  const preview = useObjectUrl(chosen?.type.startsWith("image/") ? chosen : undefined);
  return (
    <div className="zv-group zv-picker">
      <FilePicker
        accept={accept}
        onFiles={([photo]) => {
          setChosen(photo);
          onPick(photo);
        }}
      >
        {(open) => (
          <Row
            {...(preview ? { lead: <img src={preview} alt="" /> } : { icon: chosen ? <Check /> : <ImagePlus /> })}
            title={chosen ? "تم اختيار الصورة" : label}
            hint={chosen ? <span {...noI18n(true)}>{chosen.name}</span> : hint}
            chevron={false}
            disabled={disabled}
            onClick={open}
          />
        )}
      </FilePicker>
      {chosen && <IconButton label="إزالة" icon={<X />} onClick={() => setChosen(undefined)} />}
    </div>
  );
}
