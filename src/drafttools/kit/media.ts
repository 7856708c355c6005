const MIB = 1_048_576;

type Media = Pick<File, "type" | "size">;

export const PICTURE_TYPES = ["image/png", "image/jpeg", "image/webp"];
export const VIDEO_TYPES = ["video/mp4", "video/webm"];

const within =
  (types: string[], most: number) =>
  ({ type, size }: Media): boolean =>
    types.includes(type) && size > 0 && size <= most;

// What a phone has room for while a page shows it.
export const isAcceptedPicture = within(PICTURE_TYPES, 8 * MIB);
export const isAcceptedVideo = within(VIDEO_TYPES, 40 * MIB);
