/*
 * Lists the rooms a team can move to, from one of two sets of pages kept in the scene controller's
 * data model, and asks for the move when a room is tapped. The list draws from shown_, a filtered
 * copy of the loaded rows, so Sort has to run after each change of the pages or of the search
 * before rows are drawn by index. New pages arrive through Ask, whose callback sorts before it
 * reports back.
 */
#include "hub/team/UIPlayMateScene.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/ListRow.h"
#include "engine/text/PeersText.h"
#include "engine/text/TypedText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "hub/team/PlayMateManager.h"
#include "hub/team/PlayMatePicker.h"
#include "hub/team/PlayMateSceneController.h"
#include "hub/team/PlayMateType.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/widgets/PictureLoader.h"
#include "util/ConstantUtils.h"

DESCRIBE(UIPlayMateSceneList, GrowingList, FIELDS(recent, Why))
DESCRIBE(UIPlayMateSceneListItem, Behaviour, FIELDS(Icon, Nick, RenText, XinText), METHODS(Select))

// -- The rooms -----------------------------------------------------------------------------------------------

static PlayMateSceneDataModel::Pages& PagesOf(bool recent) {
    return PlayMateSceneController::GetInstance()->mDataModel()->PagesOf(
        recent ? PlayMateSceneOrigin::Recent : PlayMateSceneOrigin::Hot);
}

void UIPlayMateSceneList::Created() {
    // Takes over a search typed before this list existed, because the event below only tells of
    // later edits.
    if (auto picker = ThisNode().GetAbove<PlayMatePicker>())
        filter_ = picker->Searched();
    Sort();
    GrowingList::Created();
    Watcher::On(PlayMateType::PM_InputFieldEndEdit, {this, &UIPlayMateSceneList::Filter});
}

bool UIPlayMateSceneList::IsComplete() const { return PagesOf(recent).isComplete; }

// A search goes on past pages that have nothing for it, with a pause for the server now and then.
void UIPlayMateSceneList::Ask(const Callback<bool>& done) {
    constexpr std::size_t stretch = 200;
    auto on = [=, this, had = PagesOf(recent).rows.size(), showed = Count()](bool came) {
        Sort();
        const std::size_t has = PagesOf(recent).rows.size();
        // Asks again while pages bring rooms but no match, within one stretch of 200 loaded rows.
        // Going from 180 to 190 rows stays in stretch 0 and asks on; from 190 to 210 enters
        // stretch 1 and reports to the caller. A page that adds no rows also stops it, or it would
        // ask forever.
        if (came && Count() <= showed && has > had && has / stretch == had / stretch)
            Ask(done);
        else
            done(came);
    };
    PlayMateSceneController::GetInstance()->RefreshNextPage(
        recent ? PlayMateSceneOrigin::Recent : PlayMateSceneOrigin::Hot, {this, on});
}

void UIPlayMateSceneList::Filter(const std::string& text) {
    filter_ = text;
    Sort();
    Refresh();
}

void UIPlayMateSceneList::Sort() {
    ShowTranslated(Why, filter_.empty() ? "这里还没有房间" : "没有找到房间");
    shown_.clear();
    for (const auto& room : PagesOf(recent).rows)
        if (engine::HasTyped(UIPlayMateSceneListItem::NameOf(*room), filter_))
            shown_.push_back(room);
}

void UIPlayMateSceneList::ShowRow(const Ref<engine::ListRow>& row, int index) {
    // The index counts matches in shown_, not rows in the model's pages.
    row->Get<UIPlayMateSceneListItem>()->SetData(shown_[std::size_t(index)]);
}

// -- One of them ---------------------------------------------------------------------------------------------

std::string UIPlayMateSceneListItem::NameOf(const CollectSceneData& room) {
    return Translated(room.scene_name);
}

void UIPlayMateSceneListItem::SetData(const Shared<CollectSceneData>& room) {
    room_ = room;
    PictureLoader::Show(Icon, room->scene_icon, DownType::Texture);
    Nick->SetText(engine::PeersText(NameOf(*room)));
    ConstantUtils::SetLargeNumber(RenText, room->people_num);
    ConstantUtils::SetLargeNumber(XinText, room->zan_num);
}

void UIPlayMateSceneListItem::Select() {
    PlayMateManager::GetInstance()->TeamSwitchSceneRequest(
        room_->room_id, std::uint32_t(room_->room_type), room_->scene_id, NameOf(*room_),
        room_->scene_icon);
    SendMessage(GameCustomEvent::CLOSE_PlayMateScene_VIEW);
}
