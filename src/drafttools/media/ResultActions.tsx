/*
 * Builds the wording of the attach and save actions from one label and passes the file and onFile
 * through to FileActions.
 */
import type { ToolHost } from "../kit/contract";
import { FileActions } from "../kit/files";

interface ResultActionsProps extends Pick<ToolHost, "onFile"> {
  file: File;
  /** what it is, as in "النسخة المحسّنة" */
  label: string;
}

export const ResultActions = ({ label, ...result }: ResultActionsProps) => (
  <FileActions attach={`تابع لإرفاق ${label}`} save={`نزّل ${label}`} {...result} />
);
