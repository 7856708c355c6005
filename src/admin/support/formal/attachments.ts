import type { AttachmentRule, WorkflowConfig } from "../records";

const MB = 1_048_576;
const MOST = 10;

const megabytes = (bytes: number) => Math.round(bytes / MB);

/** The first rule for the file's type. A pattern that can't be read fits nothing. */
export function matchAttachmentRule(rules: readonly AttachmentRule[], { type }: Pick<File, "type">) {
  return rules.find(({ pattern }) => {
    try {
      return new RegExp(pattern).test(type.toLowerCase());
    } catch {
      return false;
    }
  });
}

export const mostAttachments = ({ maxAttachments }: WorkflowConfig): number => maxAttachments ?? MOST;

export const ruleText = ({ label, max }: AttachmentRule): string => `${label} حتى ${megabytes(max)}MB`;

/** The first thing that is wrong with the chosen files, or nothing. */
export function attachmentProblem(
  files: readonly Pick<File, "name" | "type" | "size">[],
  config: WorkflowConfig,
): string {
  const most = mostAttachments(config);
  if (files.length > most) return `الحد الأقصى ${most} مرفقات.`;
  for (const file of files) {
    const rule = matchAttachmentRule(config.attachmentRules ?? [], file);
    if (!rule) return `نوع الملف «${file.name}» غير مسموح.`;
    if (file.size > rule.max) return `${rule.label} «${file.name}» أكبر من ${megabytes(rule.max)}MB.`;
  }
  return "";
}
