/*
 * Fills the pop-up with an activity's name, description, picture and time left, and answers its
 * buttons. OnCreate connects them by node name, and InitView stores the kind and activity that
 * later taps use. Both ways out close the page by message, and the jump then goes on to the
 * activity's own page. Analytics hear here of showing and dismissing, but not of the jump.
 */
#include "inventory/events/HotEventView.h"

#include "commerce/offers/TimeActivityView.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "hub/activities/MainHomeActivityCenterView.h"
#include "hub/activities/MainHomeActivitySub.h"
#include "platform/PalluPlatformSDK.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(HotEventView, brask::uikit::BaseView)

void HotEventView::OnCreate() {
    BaseView::OnCreate();
    auto onTap = [this](const char* name, void (HotEventView::*answer)()) {
        // The result of each lookup is used unchecked, so the prefab must keep nodes with these
        // names, each with a Button.
        Frame()->FindDeep(name)->Get<engine::Button>()->clicked.Add({this, answer});
    };
    onTap("Behind", &HotEventView::GoBack);
    onTap("BackBtn", &HotEventView::GoBack);
    onTap("JumpBtn", &HotEventView::GoThere);
}

// What analytics call it.
static void TellOfPage(HotType kind, const char* did) {
    struct Name {
        const char *event, *key, *page;
    };
    // Indexed by HotType, so the rows must keep its order. Showing the last kind sends "弹出碎片界面弹窗"
    // under "openChipCollect".
    static constexpr Name names[] = {{"EyelessBox", "openEyelessBox", "盲盒"},
                                     {"InviteReward", "openInviteReward", "邀请"},
                                     {"ChipCollect", "openChipCollect", "碎片"}};
    const Name& name = names[int(kind)];
    PalluPlatformSDK::GetInstance()->TaEvent(
        name.event, Json::Object({{name.key, Format("{0}{1}界面弹窗", did, name.page)}}));
}

void HotEventView::InitView(HotType kind, const Shared<MainHomeActivitySub>& activity) {
    kind_ = kind;
    activity_ = activity;
    auto label = [this](const char* name) {
        // Includes inactive nodes, so a label is found even while it is hidden.
        return Frame()->FindDeep(name)->GetBelow<engine::Label>(Inactive::Include);
    };
    ShowTranslated(label("Name"), activity->activity_name);
    ShowTranslated(label("Desc"), activity->activity_desc);
    PictureLoader::Show(Frame()->FindDeep("Picture")->Get<engine::Picture>(),
                        activity->activity_icon, DownType::Texture);
    const auto left = activity->TimeLeft();
    // An activity with no time left to count is shown without the countdown.
    Frame()->FindDeep("Left")->SetActive(left.count() > 0);
    TimeActivityView::ShowLeft(label("TimeText"), left);
    TellOfPage(kind, "弹出");
}

void HotEventView::GoBack() {
    TellOfPage(kind_, "关闭");
    SendMessage(GameCustomEvent::Close_HotEventView);
}
void HotEventView::GoThere() {
    // The shared copy keeps the activity alive even if closing destroys the page and its member.
    auto activity = activity_; // this page ends first
    SendMessage(GameCustomEvent::Close_HotEventView);
    MainHomeActivityCenterMono::ChangeActivityPage(activity);
}
