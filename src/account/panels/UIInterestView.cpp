/*
 * Lets the user tick tags and saves the choice on the server. FillList makes a row for each tag on
 * offer and ticks those in the account's "interest" text; Chosen reads the ticked rows back into
 * the same comma-separated form. Confirm sends that text, and only a success updates the account
 * data, tells the listeners, closes the view and calls the opener back.
 */
#include "account/panels/UIInterestView.h"

#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "config/tables/CfgManager.h"
#include "engine/controls/Button.h"
#include "engine/controls/Toggle.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Theme.h"
#include "net/http/PROTOCOLS.h"
#include "net/http/SharedCall.h"
#include "platform/Funnel.h"
#include "ui/widgets/PictureLoader.h"
#include "util/GameTool.h"

DESCRIBE(UIInterestView, brask::uikit::BaseView)

using engine::Button;
using engine::Toggle;

void UIInterestView::OnCreate() {
    BaseView::OnCreate();
    back = mFrameObj->FindDeep("Back");
    itemList = mFrameObj->Find("ItemList/Viewport/Content");
    itemPrefab = mFrameObj->Find("Item");
    back->Get<Button>()->clicked.Add(
        {this, [this] { SendMessage(GameCustomEvent::CLOSE_INTEREST_VIEW); }});
    mFrameObj->FindDeep("Confirm")->Get<Button>()->clicked.Add({this, &UIInterestView::Confirm});
}

void UIInterestView::Open(const Callback<std::string>& confirmed) {
    confirmAction = confirmed;
    FillList();
}

void UIInterestView::FillList() {
    // The template lies outside this list, so clearing the rows doesn't touch it.
    GameTool::ClearChild(itemList);
    const auto known =
        engine::Split(MainAccountData::Instance()->user_base["interest"].AsText(), ",");
    for (const auto& [id, tag] : CfgManager::Instance().dic_vantor_tag) {
        // A withdrawn tag gets no row, so Chosen can't find it: it drops out of the user's
        // interests with the next confirmation.
        if (tag->tag_status == "1") // withdrawn
            continue;
        auto item = itemPrefab->Copy(itemList);
        item->SetActive(true);
        // The node's name carries the id. Chosen reads it from there, so renaming rows would
        // change what is sent.
        item->SetName(tag->tag_id);
        item->Get<Toggle>()->SetOn(std::ranges::find(known, tag->tag_id) != known.end());
        auto plate = item->Find("Plate");
        plate->Get<engine::Picture>()->SetFill(
            engine::Theme::Current().MoodOf(engine::ToLong(tag->tag_id)));
        PictureLoader::Show(plate->Find("Icon")->Get<engine::Picture>(), tag->tag_icon,
                            DownType::Texture);
        ShowTranslated(item->Find("Name")->Get<engine::Label>(), tag->tag_name);
    }
}

// The ids come in the order of the rows, not of the taps: with rows 3, 7 and 9, ticking 9 and then
// 3 gives "3,9". Nothing ticked gives an empty text.
std::string UIInterestView::Chosen() const {
    std::vector<std::string> ids;
    for (const auto& toggle : itemList->GetAllBelow<Toggle>())
        if (toggle->IsOn())
            ids.push_back(toggle->ThisNode().Name());
    return engine::Join(ids, ",");
}

void UIInterestView::Confirm() {
    std::string interests = Chosen();
    Log::Info("兴趣列表:" + interests);
    Funnel("Funnel_NewUser_UploadInterestInfo_start", {{"interests", interests}});
    // The handlers hold their own copy of the text, as the ticks may change before the reply
    // comes.
    SharedCall::Ask(PROTOCOLS::userInfoSet, {{"interest", interests}},
                    {this,
                     [=, this](const Json&) {
                         // Updated before the dispatch, so that listeners who look at the account
                         // data find the new interests there.
                         MainAccountData::Instance()->user_base.Set("interest", interests);
                         Watcher::Dispatch(Confirmed, interests);
                         Funnel("Funnel_NewUser_UploadInterestInfo_success",
                                {{"interests", interests}});
                         Callback<std::string> confirmed = confirmAction; // closing ends this view
                         SendMessage(GameCustomEvent::CLOSE_INTEREST_VIEW);
                         confirmed(interests);
                     }},
                    [interests](const Json& reply) {
                        // The view stays open after a refusal, with its ticks, so the user can
                        // confirm again. This handler uses no member of the view.
                        SharedCall::SayRefused(reply);
                        Funnel("Funnel_NewUser_UploadInterestInfo_fail",
                               {{"tagIds", interests},
                                {"code", reply["code"].AsText()},
                                {"message", reply["message"].AsText()}});
                    });
}
