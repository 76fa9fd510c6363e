/*
 * Keeps device settings in the preferences and gives short ways to dialogs, gifts, analytics and
 * task reports. A setting's one name serves as both its preference key and its Watcher event, so
 * writing through SetESetting stores the level and informs listeners, while a direct write to the
 * preferences would leave them unaware. Most other methods pass their arguments on to a shared
 * service; ExtraDot also handles the reply and may ask again later.
 */
#include "util/CustomUtils.h"

#include "config/PhoneKeys.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "config/tables/CfgManager.h"
#include "core/world/CommonCoroutine.h"
#include "engine/device/Device.h"
#include "engine/files/Preferences.h"
#include "engine/scene/Tween.h"
#include "net/http/PROTOCOLS.h"
#include "net/http/SharedCall.h"
#include "proto/records/MasterData.h"
#include "ui/dialogs/HintBillboard.h"
#include "ui/dialogs/RoomBlackList.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/stack/RoomButtons.h"
#include "ui/stack/UIManager.h"
#include "util/ConstantUtils.h"

using engine::Preferences;

// -- The device's settings ---------------------------------------------------------------------------

std::string CustomUtils::ESettingName(ESystemSetting setting) {
    // The enumerator's own name is part of the stored key, so renaming one loses the level users
    // have saved under it.
    return PhoneKeys::Settings + EnumName(setting);
}

int CustomUtils::GetESetting(ESystemSetting setting) {
    bool startsAtZero = setting == ESystemSetting::Reprocess || setting == ESystemSetting::HumanNum;
    // A setting never stored reads as level 2, except these two, which read as 0.
    return Preferences::Default().GetInt(ESettingName(setting), startsAtZero ? 0 : 2);
}

void CustomUtils::SetESetting(ESystemSetting setting, int value) {
    // Stored before it is announced, so a listener that calls GetESetting already reads the new
    // level.
    Preferences::Default().SetInt(ESettingName(setting), value);
    Watcher::Dispatch(ESettingName(setting), value);
}

bool CustomUtils::HasSetting() {
    const std::string Marker = PhoneKeys::Settings + std::string("Init");
    if (Preferences::Default().Has(Marker))
        return true;
    // Asking changes the answer: the first call sets the marker and each later one returns true. A
    // caller that needs the result twice must keep it.
    Preferences::Default().SetText(Marker, "1");
    return false;
}

void CustomUtils::SetInitSetting(int value) {
    using enum ESystemSetting;
    // Going through SetESetting tells listeners of each change. HumanNum and ViewLink keep their
    // levels, and Reprocess goes to 0 whatever the value.
    for (ESystemSetting setting : {Qesolution, Quality, Material, Shadow, Texture, ZhenLink})
        SetESetting(setting, value);
    SetESetting(Reprocess, 0);
}

// Level 0, also the default, gives 10; level 3 gives 16.
int CustomUtils::GetESettingHuman() { return 10 + 2 * GetESetting(ESystemSetting::HumanNum); }

// -- Dialogs and toasts ------------------------------------------------------------------------------

void CustomUtils::BobAlter(const std::string& text) {
    Log::Info(text);
    Toast(text, 1.5f);
}

void CustomUtils::Alert(const std::string& title, const std::string& content,
                        const Callback<>& confirm, const Callback<>& cancel,
                        const std::string& confirmLabel, const std::string& cancelLabel) {
    // The dialog reports one bool, which picks the callback. Both are captured by value, as the
    // answer may come after this method has returned.
    HintBillboard::Show(
        title, content, [confirm, cancel](bool confirmed) { (confirmed ? confirm : cancel)(); },
        true, 0.2f, Colour::White, Colour::Clear, confirmLabel, cancelLabel);
}

void CustomUtils::Alert(const std::string& title, const std::string& content,
                        const Callback<>& confirm, const std::string& buttonName) {
    // Title and content are translated here only when no button name is given; with one they are
    // passed on as they are.
    if (!buttonName.empty())
        return RoomBlackList::RoomBlackSet(title, content, buttonName, confirm);
    RoomBlackList::RoomBlackSet(Translated(title), Translated(content), confirm);
}

void CustomUtils::OpenUrlAlert(const std::string& url, const std::string& title) {
    Alert(
        title, "即将前往浏览器，是否确定？", [url] { engine::Device::OpenAddress(url); }, {},
        "确定", "取消");
}

// -- Ways to features --------------------------------------------------------------------------------

void CustomUtils::SendGift(const Shared<MasterData>& master, ESendGiftType type,
                           const std::string& viewName) {
    SendMessage(GameCustomEvent::OPEN_GIFT_VIEW, GiftOpening{master, type, viewName});
}

void CustomUtils::SendGift(const Shared<MasterData>& master, float seconds) {
    // The captured Shared keeps the record alive during the delay, even if the caller lets go of
    // it.
    brask::utils::CommonCoroutine::DelayCall(
        seconds, [master] { SendGift(master, ESendGiftType::OnlyGift, "GiftView"); });
}

void CustomUtils::UIBagShow(bool show) {
    // Static, as the holder must outlast the call for a later UIBagShow(true) to undo an earlier
    // UIBagShow(false).
    static PerWorld<RoomButtons> away;
    away->HoldIf(!show, RoomButtons::Bag);
}

void CustomUtils::MyCenterDot(const std::string& buttonName) {
    ConstantUtils::ZsPalluPlatformSDKEvent("center_click",
                                           Json::Object({{"click_name", buttonName}}));
}

void CustomUtils::ExtraDot(int task_type, int task_finish_num, const std::string& task_extend,
                           bool isShowing, const Callback<bool>& action) {
    Log::Info("任务统计：" + ToText(task_type));
    // Copies everything, since the reply arrives after ExtraDot has returned and the caller's
    // references may be gone.
    auto refused = [=](const Json& refusal) {
        constexpr float Pause = 5;
        // An empty JSON object stands for a request that got no answer; other refusals are final
        // and give action(false).
        const bool neverArrived = refusal.IsObject() && refusal.Size() == 0;
        // Asks again after 5 seconds with the same arguments, and so on until an answer comes;
        // action hears nothing in the meantime. If another user is signed in by then, the report
        // is dropped without a call to action, so that it isn't counted for the wrong account.
        if (neverArrived) // without a link it is told later, as it counts, too
            engine::CallLater(WebManager::GetInstance(), Pause, [=, user = OwnId()] {
                if (user == OwnId())
                    ExtraDot(task_type, task_finish_num, task_extend, isShowing, action);
            });
        else
            action(false);
    };
    SharedCall::Ask(
        PROTOCOLS::taskRecordForClinet,
        {{"uid", OwnId()},
         {"task_type", task_type},
         {"task_finish_num", task_finish_num},
         {"task_extend", task_extend}},
        [action](const Json&) { action(true); }, refused, SharedCall::BusyIf(isShowing));
}

std::string CustomUtils::Sensitive_Word_Replace(const std::string& text) {
    std::string masked = text;
    // Each word is replaced in the text already masked by the rows before it, so order matters:
    // with "ab" ahead of "abc", the text "abc" becomes "***c". Empty words are skipped, as they
    // have nothing to match.
    for (const auto& row : CfgManager::Instance().dic_vantor_shield_word)
        if (row && !row->word.empty())
            masked = engine::Replace(masked, row->word, "***");
    return masked;
}
