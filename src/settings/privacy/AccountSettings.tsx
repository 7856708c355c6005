/*
 * Shows the signed-in person's profile card and account rows, then the ways to edit, log out and
 * delete the account. It keeps no state and makes no requests: data comes in through props and
 * each tap goes straight to a callback of the parent. Whether the profile can be edited decides
 * both the separate edit row and whether the profile rows react to taps.
 */
import { AtSign, CircleUserRound, LogOut, Mail, PenLine, ScrollText, Trash2 } from "lucide-react";
import type { ReactNode } from "react";
import type { AppUser } from "../../core/records";
import { ProfileCard } from "../../ui/profile";
import { Group, Row } from "../../ui/rows";

interface AccountSettingsProps {
  avatar: ReactNode;
  /** after the name */
  marks: ReactNode;
  /** what the marks mean */
  badges: ReactNode;
  profile: AppUser;
  email: string | undefined;
  /** the profile is kept here, not on the web site */
  editable: boolean;
  onEdit(): void;
  onLogout(): void;
  onDelete(): void;
}

export function AccountSettings(props: AccountSettingsProps) {
  const { avatar, marks, badges, profile, email, editable, onEdit, onLogout, onDelete } = props;
  // Without a username this stays empty instead of becoming a lone "@".
  const handle = profile.username && `@${profile.username}`;
  // Spreading `false` into a row adds no props, so a profile that is not editable gets rows
  // without `onClick`. The email row never receives this.
  const edit = editable && { onClick: onEdit };
  return (
    <>
      <ProfileCard avatar={avatar} name={profile.name} raw handle={handle} email={email} after={marks} />
      {badges}
      <Group>
        <Row icon={<CircleUserRound />} title="الاسم" hint={profile.name} hintDir="auto" noI18n="hint" {...edit} />
        <Row icon={<AtSign />} title="اسم المستخدم" hint={handle} hintDir="ltr" {...edit} />
        {email && <Row icon={<Mail />} title="البريد الإلكتروني" hint={email} hintDir="ltr" />}
        {profile.bio && (
          <Row icon={<ScrollText />} title="النبذة" hint={profile.bio} hintDir="auto" noI18n="hint" {...edit} />
        )}
      </Group>
      {editable && (
        <Group>
          <Row
            icon={<PenLine />}
            title="تعديل الملف الشخصي"
            hint="تحديث الاسم واسم المستخدم والصورة"
            onClick={onEdit}
          />
        </Group>
      )}
      <Group>
        <Row
          icon={<LogOut />}
          tone="danger"
          chevron={false}
          title="تسجيل الخروج"
          hint="الخروج من حسابك الحالي"
          onClick={onLogout}
        />
        <Row
          icon={<Trash2 />}
          tone="danger"
          chevron={false}
          title="حذف حسابي"
          hint="حذف حسابك وجميع بياناته نهائيًا"
          onClick={onDelete}
        />
      </Group>
    </>
  );
}
