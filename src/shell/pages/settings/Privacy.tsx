/*
 * Puts together the privacy settings: a button that hides the screen at once, the country switch,
 * and the busy switch for users with a profile of their own. The values come from the account
 * store, and changing the country switch saves the profile.
 */
import { EyeOff } from "lucide-react";
import { useStore } from "../../../core/store";
import { profileFields } from "../../../people/profile/profileFields";
import { quickPrivacyLock } from "../../../settings/lock/quickLock";
import { PrivacySettings } from "../../../settings/privacy/PrivacySettings";
import { BusyToggle } from "../../../settings/tones/BusyToggle";
import { account, place } from "../../../state/app";
import { Avatar } from "../../../ui/Avatar";
import { Pill } from "../../../ui/buttons";
import { Note } from "../../../ui/rows";

/**
 * Builds the fields from the profile at the time of saving, so only showCountry changes.
 */
const showCountry = (show: boolean) => account.saveProfile((now) => profileFields(now, { showCountry: show }));

export function Privacy() {
  // Only an explicit false hides the country; a profile that doesn't say counts as showing it.
  const isCountryShown = useStore(account, ({ user }) => user.showCountry !== false);
  const hasOwnProfile = useStore(account, ({ user }) => !user.site);
  return (
    <>
      <Pill icon={<EyeOff />} onClick={quickPrivacyLock}>
        إخفاء شاشة زورفا الآن
      </Pill>
      <Note>
        يخفي المحتوى داخل زورفا إلى أن تفتحه. الإشعارات اللي يعرضها نظام الهاتف من خارج التطبيق ما بيغطيها هالزر.
      </Note>
      <PrivacySettings
        showCountry={isCountryShown}
        onShowCountry={showCountry}
        onPermissions={() => place.openSettings("permissions")}
        extra={hasOwnProfile && <BusyToggle />}
        avatar={(person) => <Avatar person={person} />}
      />
    </>
  );
}
