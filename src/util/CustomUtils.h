// CustomUtils: the device's settings, and one-line ways to the shared dialogs, toasts and services.
//
//   CustomUtils::BobAlter("网络异常"); // texts are source texts, and shown translated
//   Watcher::On<int>(CustomUtils::ESettingName(ESystemSetting::Shadow), {this, &Lights::OnShadow});
//
// Not in use yet: Alert_ReLink, UIBagShow.
#pragma once

#include "core/events/Watcher.h"
#include "core/util/NodeOf.h"

class MasterData;

// Levels from 0 up, stored under their names, the odd ones too.
ENUM(ESystemSetting, None, Quality, Qesolution, Reprocess, Shadow, Texture, HumanNum, ZhenLink,
     ViewLink, Material)

ENUM(ESendGiftType, OnlyGift, OnlyUI, All)

class CustomUtils {
public:
    // -- The device's settings -------------------------------------------------------------------
    static int GetESetting(ESystemSetting setting);
    static void SetESetting(ESystemSetting setting,
                            int value);                      // tells those who listen to it at once
    static std::string ESettingName(ESystemSetting setting); // its event and its preference
    static bool HasSetting(); // false once on each device, at its first start
    static void SetInitSetting(int value);
    static int GetESettingHuman(); // how many other players are shown at most

    // -- Events on Watcher -----------------------------------------------------------------------
    // The language's name, and what hears whether it is there.
    static constexpr Event<std::string, Callback<bool>> LanguageChange{"LANGUAGE_CHANGE"};
    static constexpr Event<> OtherPersonCenter{
        "OTHER_CENtER_ENTER"}; // somebody's home page was left
    static constexpr Event<> RefreshFanOrFolNum{"REFRESH_FAN_OR_FOL_NUM"}; // follows have changed

    // -- Dialogs and toasts ----------------------------------------------------------------------
    static void BobAlter(const std::string& text); // a toast
    static void Alert(const std::string& title, const std::string& content,
                      const Callback<>& confirm, const Callback<>& cancel,
                      const std::string& confirmLabel, const std::string& cancelLabel);
    // With the buttons "SURE" and "CANCEL".
    static void AlertWithoutMul(const std::string& title, const std::string& content,
                                const Callback<>& confirm, const Callback<>& cancel = {}) {
        Alert(title, content, confirm, cancel, "SURE", "CANCEL");
    }
    static void Alert_ReLink(const std::string& title, const std::string& content,
                             const Callback<>& confirm, const Callback<>& cancel = {}) {
        Alert(title, content, confirm, cancel, "SURE", "CANCEL");
    }
    // A notice with one button.
    static void Alert(const std::string& title, const std::string& content,
                      const Callback<>& confirm = {}, const std::string& buttonName = "");
    static void OpenUrlAlert(const std::string& url, const std::string& title); // asks first

    // -- Ways to features ------------------------------------------------------------------------
    struct GiftOpening { // for OPEN_GIFT_VIEW
        Shared<MasterData> whom;
        ESendGiftType type;
        std::string viewName;
    };
    static void SendGift(const Shared<MasterData>& master, ESendGiftType type,
                         const std::string& viewName);
    // Once so many seconds have gone.
    static void SendGift(const Shared<MasterData>& master, float seconds);
    static void UIBagShow(bool show);
    static void MyCenterDot(const std::string& buttonName); // analytics of the personal centre
    // Tells the server that the user did something tasks count. `action` hears whether it is noted.
    static void ExtraDot(int task_type, int task_finish_num, const std::string& task_extend,
                         bool isShowing = false, const Callback<bool>& action = {});

    static std::string Sensitive_Word_Replace(const std::string& text); // shielded words as "***"
};
