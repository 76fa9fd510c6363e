/*
 * Opens the dialogs that explain VIP powers and watches the end of the user's VIP time. Explain
 * chooses a view by the kind of power and sends both in an Opening message; Open receives it,
 * brings up the view and has ConfigData fill it. The buttons in a view send a message that leads
 * to Close. Init binds these messages, so it must have run before Explain can open a dialog.
 */
#include "commerce/vip/VIPPopWindowController.h"

#include "commerce/payment/PayMoneyController.h"
#include "commerce/vip/VipFuntion.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "config/tables/CfgManager.h"
#include "engine/controls/Button.h"
#include "engine/scene/Frame.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "social/messages/ChatController.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(VIPPopWindowBaseView, brask::uikit::BaseView)
DESCRIBE(VIPUniversalPopView, VIPPopWindowBaseView)
DESCRIBE(VIPExclusiveBadgeView, VIPPopWindowBaseView)
DESCRIBE(VipChatBubbleView, VIPPopWindowBaseView)
DESCRIBE(VIPPopWindowController, brask::uikit::BaseController)

using brask::uikit::UIManager;
using engine::Label;

// -- The dialogs --------------------------------------------------------------------------------------------------

void VIPPopWindowBaseView::OnCreate() {
    BaseView::OnCreate();
    // Both buttons send the same message, so a view need not know its controller.
    for (const char* name : {"Behind", "close_but"})
        mFrameObj->FindDeep(name)->Get<engine::Button>()->clicked.Add(
            {this, [this] { SendMessage(GameCustomEvent::VIPPopWindowBaseView_Close); }});
}

void VIPUniversalPopView::ConfigData(const VipUnitConstant::Power& power) {
    // A text that is empty switches its label off, so the dialog shows no empty line for it.
    auto show = [this](const char* name, const std::string& text) {
        auto label = mFrameObj->FindDeep(name)->Get<Label>();
        label->ThisNode().SetActive(!text.empty());
        ShowTranslated(label, text);
    };
    show("Title", power->power_name);
    show("Subtitle", power->power_title);
    // The remark goes first, and the plain description is used only where there is none.
    show("More", power->power_remark.empty() ? power->power_desc : power->power_remark);
    auto picture = mFrameObj->FindDeep("rawicon")->Get<engine::Picture>();
    // The large picture falls back to the icon; if the power has neither, the picture is hidden.
    const std::string address = power->power_show.empty() ? power->power_icon : power->power_show;
    picture->ThisNode().SetActive(!address.empty());
    PictureLoader::Show(picture, address, DownType::Texture);
}

void VipChatBubbleView::OnCreate() {
    VIPPopWindowBaseView::OnCreate();
    const std::string name = MainAccountData::Instance()->userBase->nickname;
    // The name of each child is the level it shows: one called "5" has the user's name in the look
    // of level 5. A child whose name is no level above 0 with a table row gets the name without
    // moving letters. The end of -1 lets the letters move on without regard to the user's own
    // time.
    for (Node* level : mFrameObj->FindDeep("Levels")->Children())
        VipFuntion::ChangeNewName(level->GetBelow<Label>(Inactive::Include), name,
                                  engine::ToInt(level->Name()), -1);
}

// -- When they are open -------------------------------------------------------------------------------------------

void VIPPopWindowController::Init() {
    BaseController::Init();
    instance = this;
    // The message must carry an Opening, as Explain sends it, because Open unpacks exactly that
    // type.
    BindMsg(GameCustomEvent::VIPPopWindowBaseView_Open, {this, &VIPPopWindowController::Open});
    BindMsg(GameCustomEvent::VIPPopWindowBaseView_Close, {this, &VIPPopWindowController::Close});
    // Closing the purse also closes the explanation that was opened from it.
    BindMsg(GameCustomEvent::PayUICloseEvent, {this, &VIPPopWindowController::Close});
    // When a friend has paid, or a payment has ended after the purse was closed.
    Watcher::On(ChatController::VipCharge, &PayMoneyController::RefreshList);
    engine::OnStage(engine::Stage::PerFrame, {this, &VIPPopWindowController::WatchTime});
}

// It ends while one plays, too. Whatever shows the user hears of that, and asks for the prices: in its last second the
// server would tell the old ones.
void VIPPopWindowController::WatchTime() {
    constexpr double LastSecond = 1.5; // clocks may differ a little
    auto account = MainAccountData::Instance();
    if (account && account->userBase && account->userBase->vip_level > 0 &&
        account->ExactServerTime() > account->userBase->vip_etime + LastSecond)
        account->userBase->IsVIPEnd();
}

void VIPPopWindowController::Explain(const VipUnitConstant::Power& power) {
    using Kind = VIPConfigTableConventionType;
    auto view = EnumUIView::VIPUniversalPopView;
    // There are three outcomes: a view of its own, a notice that the function is not open yet, or
    // the universal view for the kinds not named here. A type that KindOf does not know becomes
    // Default and so gets the notice.
    switch (VipUnitConstant::KindOf(power->power_type)) {
    case Kind::ExclusiveBadge: view = EnumUIView::VIPExclusiveBadgeView; break;
    // This view shows the user's name at several levels, hence it belongs to the nickname kind;
    // ChatBubble itself goes to the universal view.
    case Kind::ColorfulNickName: view = EnumUIView::VipChatBubbleView; break;
    case Kind::Default:
    case Kind::ExlcusiveScene:
    case Kind::JoinFullRoom:
    case Kind::LimitClothing:
    case Kind::ANTI_Harassment:
    case Kind::PostExposure: return UniversalHnit::Show(1, "功能尚未开启");
    default: break;
    }
    ::SendMessage(GameCustomEvent::VIPPopWindowBaseView_Open, Opening{view, power});
}

void VIPPopWindowController::Open(const Any& page) {
    const auto [id, power] = page.As<Opening>();
    // One field holds whichever dialog is open, so a different one is closed before the field is
    // used for the next. The same id again only gets new content.
    if (view && viewId_ != id)
        Close();
    UIManager::Open(view, id);
    viewId_ = id;
    if (view)
        view->ConfigData(power);
}

void VIPPopWindowController::Close() { UIManager::Close(view); }
