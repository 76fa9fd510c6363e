/*
 * Answers the buttons of a test page, where most handlers open one dialog, toast or sign of
 * waiting with a fixed Chinese text. Some texts are translated here before they are handed on,
 * others go in as they are. The page signs on with the language manager while it lives, so that a
 * change of language reaches its own labels too. The question's answers are counted in `yes` and
 * `no`, which the tour through the dialogs compares before and after.
 */
#include "tour/pages/DialogsPage.h"

#include "config/language/MultipleLanguageManager.h"
#include "ui/dialogs/HintBillboard.h"
#include "ui/dialogs/PromptController.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"
#include "ui/older/NoticePrefab.h"
#include "ui/older/UIPrompt.h"
#include "ui/stack/DisConUILoading.h"
#include "ui/stack/UILoading.h"
#include "util/CustomUtils.h"

DESCRIBE(DialogsPage, Behaviour,
         METHODS(ShowChinese, ShowToast, ShowPrompt, ShowTip, Ask, ShowNotice, Wait, Connect))

using MultipleLanguage::MultipleLanguageManager;

void DialogsPage::Created() {
    MultipleLanguageManager::GetInstance()->EnterLanguageUIPrefab(&ThisNode());
    // ShowTip() uses the controller without a check, so it is registered here if nobody has done
    // so yet.
    if (!PromptController::Instance())
        brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(
            EnumUIController::PromptController, "PromptController");
}

void DialogsPage::Destroyed() {
    MultipleLanguageManager::GetInstance()->ExitLanguageUIPrefab(&ThisNode());
}

void DialogsPage::ShowChinese(bool on) {
    Watcher::Dispatch(CustomUtils::LanguageChange, on ? "zh" : "en", {});
}

void DialogsPage::ShowToast() { Toast("关注成功"); }

void DialogsPage::ShowPrompt() { UIPrompt::Instance()->onShow(Translated("不能超过50字")); }

void DialogsPage::ShowTip() { PromptController::Instance()->OpenPhotoGraph("提交成功，待审核"); }

void DialogsPage::Ask() {
    // The answer comes later, through the callback: true adds one to `yes`, false one to `no`.
    HintBillboard::Show("提示", "是否删除此作品",
                        {this, [this](bool sure) { ++(sure ? yes : no); }}, true, 0.2f,
                        Colour::White, Colour::Clear, "确定", "取消");
}

void DialogsPage::ShowNotice() { NoticePrefab::RoomBlackSet("", Translated("房间即将关闭")); }

void DialogsPage::Wait() { StartRoutine(IEWait()); }

Routine DialogsPage::IEWait() {
    UILoading::Instance()->Show();
    // A hundred steps of 0.03 seconds, about three seconds in all. The last value shown is 0.99,
    // then the bar and the sign go.
    for (int percent = 0; percent < 100; ++percent) {
        UILoading::Instance()->ShowProgress(float(percent) / 100);
        co_await Seconds(0.03);
    }
    UILoading::Instance()->HideProgress();
    UILoading::Instance()->Hide();
}

void DialogsPage::Connect() {
    DisConUILoading::Instance()->SetLoadingMsg(Translated("正在重新连接"));
    DisConUILoading::Instance()->Show();
}
