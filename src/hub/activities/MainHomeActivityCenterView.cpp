/*
 * Lists the activities given to Init, a row for each, and opens an activity's own page when its
 * row is tapped. The tap goes from the row to ChangeActivityPage, which picks a message by type,
 * asks whether its page may open and sends it with the data that belongs to that type. The list
 * depends on whether the user has paid, so it is built again when that changes.
 */
#include "hub/activities/MainHomeActivityCenterView.h"

#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/ListView.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "hub/activities/MainHomeActivitySub.h"
#include "platform/PalluPlatformSDK.h"
#include "ui/mvc/ScriptPages.h"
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
    if (hasPaid_) { // the offer is for a first payment
        // Takes out the first entry of type "2", the one that PageOf leads to FirstChargeHomePage.
        auto offer = std::ranges::find(
            shown, "2", [](const auto& sub) -> const Text& { return sub->activity_type; });
        if (offer != shown.end())
            shown.erase(offer);
    }
    // Judged after the offer is gone, so a list that held nothing else shows the empty sign.
    Empty->SetActive(shown.empty());
    Activities->Start(int(shown.size()), this, &MainHomeActivityCenterMono::OnGetItemByIndex);
}

void MainHomeActivityCenterMono::PerFrame() {
    // hasPaid_ is the value at the last Init, which sets it anew, so each change rebuilds the list
    // once and not in every frame.
    if (hasPaid_ != MainAccountData::Instance()->first_pay) // paid on a page that opened from here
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

// -- Where each leads -------------------------------------------------------------------------------------------

static const GameCustomEvent* PageOf(const MainHomeActivitySub& sub) {
    using enum GameCustomEvent;
    // Both maps are static because the result points into them. Type "1" is decided by its
    // sub-type: "1" with "2" gives EyelessBoxSecondView_Open, while type "2" gives
    // FirstChargeHomePage whatever its sub-type. What the maps don't hold gives null.
    static const Map<std::string, GameCustomEvent> pages = {{"2", FirstChargeHomePage},
                                                            {"3", OPEN_INVITEREWARD_VIEW},
                                                            {"4", ChipCollectView_Open},
                                                            {"5", Open_TimeActivityView}};
    static const Map<std::string, GameCustomEvent> boxes = {{"1", EyelessBoxFirstView_Open},
                                                            {"2", EyelessBoxSecondView_Open}};
    return sub.activity_type == "1" ? boxes.Get(sub.activity_sub_type)
                                    : pages.Get(sub.activity_type);
}

void MainHomeActivityCenterMono::ChangeActivityPage(const Shared<MainHomeActivitySub>& sub) {
    const std::string type = sub->activity_type, id = sub->activity_id;
    // Reported before the page is looked up, so a tap counts even if no page opens.
    if (type == "1")
        PalluPlatformSDK::GetInstance()->TaEvent(
            "blind_box_time", Json::Object({{"model_id", std::string(sub->activity_sub_type)}}));
    const auto* page = PageOf(*sub);
    if (!page)
        return;
    if (!ScriptPages::MayOpen(*page)) // scripts bring some of them
        return;
    // Each message carries what its receiver reads, so a new type needs its own branch here unless
    // the plain id will do, as it does for "1" and "3".
    if (type == "2")
        SendMessage(*page, 1);
    else if (type == "4")
        SendMessage(*page, PiecesOpening{id, sub->TimeLeft()});
    else if (type == "5")
        SendMessage(*page, OfferOpening{sub->TimeLeft(), sub->activity_extend});
    else
        SendMessage(*page, id);
}

// -- A row ------------------------------------------------------------------------------------------------------

void MainHomeActivityCenterItem::Show(const Shared<MainHomeActivitySub>& activity) {
    // Kept because ClickFun needs the whole activity, not just what the row shows.
    sub = activity;
    ShowTranslated(Name, sub->activity_name);
    ShowTranslated(Desc, sub->activity_desc);
    PictureLoader::Show(m_icon_raw, sub->activity_icon, DownType::Texture);
}

void MainHomeActivityCenterItem::ClickFun() { MainHomeActivityCenterMono::ChangeActivityPage(sub); }
