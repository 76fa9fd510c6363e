#include "hub/activities/MainHomeActivityCenterView.h"

#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/ListView.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "hub/activities/MainHomeActivitySub.h"
#include "platform/PalluPlatformSDK.h"
#include "ui/dialogs/FeatureDoor.h"
#include "ui/dialogs/FeatureMark.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(MainHomeActivityCenterItem, Behaviour, FIELDS(m_icon_raw, Name, Desc), METHODS(ClickFun))
DESCRIBE(MainHomeActivityCenterMono, Behaviour, FIELDS(Activities, Empty), METHODS(Close))
DESCRIBE(MainHomeActivityCenterView, brask::uikit::BaseView)

// -- The page ---------------------------------------------------------------------------------------------------

void MainHomeActivityCenterView::OnCreate() {
    BaseView::OnCreate();
    eyeMono = Frame()->Get<MainHomeActivityCenterMono>();
}

void MainHomeActivityCenterMono::Init(const List<Shared<MainHomeActivitySub>>& activities) {
    shown = activities;
    hasPaid_ = MainAccountData::Instance()->first_pay;
    if (hasPaid_) { // that offer is for the first time
        auto offer = std::ranges::find(
            shown, "2", [](const auto& sub) -> const Text& { return sub->activity_type; });
        if (offer != shown.end())
            shown.erase(offer);
    }
    Empty->SetActive(shown.empty());
    Activities->Start(int(shown.size()), this, &MainHomeActivityCenterMono::OnGetItemByIndex);
}

void MainHomeActivityCenterMono::PerFrame() {
    if (hasPaid_ != MainAccountData::Instance()->first_pay) // on a page that this one led to
        Init(List<Shared<MainHomeActivitySub>>(shown));
}

Ref<engine::ListRow> MainHomeActivityCenterMono::OnGetItemByIndex(const Ref<engine::ListView>& list,
                                                                  int index) {
    auto row = list->NewRow("item");
    row->Get<MainHomeActivityCenterItem>()->Show(shown[std::size_t(index)]);
    return row;
}

void MainHomeActivityCenterMono::Close() {
    SendMessage(GameCustomEvent::MainHomeActivityCenterView_Close);
}

// -- A row ------------------------------------------------------------------------------------------------------

void MainHomeActivityCenterItem::Show(const Shared<MainHomeActivitySub>& activity) {
    sub = activity;
    ShowTranslated(Name, sub->activity_name);
    ShowTranslated(Desc, sub->activity_desc);
    PictureLoader::Show(m_icon_raw, sub->activity_icon, DownType::Texture);
    const int kind = engine::ToInt(sub->activity_type);
    FeatureMark::Show(ThisNode(), kind >= 1 && kind <= 5); // see ChangeActivityPage
}

void MainHomeActivityCenterItem::ClickFun() { MainHomeActivityCenterMono::ChangeActivityPage(sub); }

// -- Where each leads -------------------------------------------------------------------------------------------

static void OpenBoxes(const MainHomeActivitySub& sub) {
    PalluPlatformSDK::GetInstance()->TaEvent(
        "blind_box_time", Json::Object({{"model_id", std::string(sub.activity_sub_type)}}));
    if (sub.activity_sub_type == "1")
        FeatureDoor::Open(GameCustomEvent::EyelessBoxFirstView_Open, std::string(sub.activity_id));
    else if (sub.activity_sub_type == "2")
        FeatureDoor::Open(GameCustomEvent::EyelessBoxSecondView_Open, std::string(sub.activity_id));
}

void MainHomeActivityCenterMono::ChangeActivityPage(const Shared<MainHomeActivitySub>& sub) {
    if (sub->activity_type == "1")
        OpenBoxes(*sub);
    else if (sub->activity_type == "2")
        FeatureDoor::Open(GameCustomEvent::FirstChargeHomePage, 1);
    else if (sub->activity_type == "3")
        FeatureDoor::Open(GameCustomEvent::OPEN_INVITEREWARD_VIEW, std::string(sub->activity_id));
    else if (sub->activity_type == "4")
        FeatureDoor::Open(GameCustomEvent::ChipCollectView_Open,
                          std::vector<Any>{std::string(sub->activity_id), sub->TimeLeft()});
    else if (sub->activity_type == "5")
        FeatureDoor::Open(GameCustomEvent::Open_TimeActivityView,
                          std::vector<Any>{sub->TimeLeft(), sub->activity_extend, 0});
}
