#include "hub/activities/MainHomeActivityCenterView.h"

#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "hub/activities/MainHomeActivitySub.h"
#include "platform/PalluPlatformSDK.h"
#include "ui/dialogs/FeatureDoor.h"
#include "ui/lists/UniversityLoopDataVerticalScrollView.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(MainHomeActivityCenterItem, UniversityLoopDataItem, FIELDS(m_icon_raw, Name, Desc),
         METHODS(ClickFun))
DESCRIBE(MainHomeActivityCenterMono, Behaviour,
         FIELDS(m_universityLoopDataVerticalScrollView, Empty), METHODS(Close))
DESCRIBE(MainHomeActivityCenterView, brask::uikit::BaseView)

using brask::events::GameCustomEvent;

// -- The page ---------------------------------------------------------------------------------------------------

void MainHomeActivityCenterView::ParseViewCfgData() {
    BaseView::ParseViewCfgData();
    ViewCfgData().mPrefabPath = "MainHomeActivityCenter/MainPageActiveEntrance";
}

void MainHomeActivityCenterView::OnCreate() {
    BaseView::OnCreate();
    eyeMono = Frame()->Get<MainHomeActivityCenterMono>();
}

void MainHomeActivityCenterMono::Init(const List<Shared<MainHomeActivitySub>>& activities) {
    auto shown = activities;
    if (MainAccountData::Instance()->first_pay) { // that offer is for the first time
        auto offer = std::ranges::find(
            shown, "2", [](const auto& sub) -> const Text& { return sub->activity_type; });
        if (offer != shown.end())
            shown.erase(offer);
    }
    Empty->SetActive(shown.empty());
    m_universityLoopDataVerticalScrollView->OnClick(shown);
}

void MainHomeActivityCenterMono::Close() {
    brask::uikit::Emvc::Inst()->EventBus()->Broadcast(
        GameCustomEvent::MainHomeActivityCenterView_Close);
}

// -- A row ------------------------------------------------------------------------------------------------------

void MainHomeActivityCenterItem::SetItemData(const Any& itemData, int itemIndex) {
    UniversityLoopDataItem::SetItemData(itemData, itemIndex);
    sub = itemData.As<Shared<MainHomeActivitySub>>();
    auto language = MultipleLanguage::MultipleLanguageManager::GetInstance();
    language->MultipleLanguageText_Get(Name, sub->activity_name);
    language->MultipleLanguageText_Get(Desc, sub->activity_desc);
    PictureLoader::Show(m_icon_raw, sub->activity_icon, DownType::Texture);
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
