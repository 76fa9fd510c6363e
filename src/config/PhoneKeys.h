// PhoneKeys: the preferences that stay on a phone when its user signs out. All others are theirs, and go. Unsaved work lies
// in files, and stays for them.
#pragma once

#include <string_view>

namespace PhoneKeys {

// Some are the beginning of several keys.
inline constexpr const char* Settings = "ESystemSetting"; // graphics
inline constexpr const char* Language = "LanguageType_Quib_Language";
inline constexpr const char* IsVertical = "isVertical";    // how it is held in rooms
inline constexpr const char* PushToken = "FireBaseToken_"; // where messages reach it
inline constexpr const char* AskedToNotify = "android.permission.POST_NOTIFICATIONS";
inline constexpr const char* IsKnown = "QUIBNewDrvice";   // the client has run before
inline constexpr const char* ToldOnce = "Quib_Appsflyer"; // to analytics
inline constexpr const char* NewestScript = "newest script ";
inline constexpr const char* OpenCharges = "open_charges"; // money: each names who has paid
inline constexpr const char* BoundGuest = "bound guest";   // who has signed up

inline constexpr std::string_view All[] = {Settings,      Language,  IsVertical, PushToken,
                                           AskedToNotify, IsKnown,   ToldOnce,   NewestScript,
                                           OpenCharges,   BoundGuest};

} // namespace PhoneKeys
