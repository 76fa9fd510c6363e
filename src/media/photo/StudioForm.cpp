/*
 * Fills the lists of filters, stickers and poses, and carries out what a tap in them asks for. A
 * tab that is switched on empties the item list and fills it anew; each item carries a put
 * callback, which SaveSceneBg runs on a tap. The filter and the pose are remembered by id in
 * chosen_, the stickers as bars in mtagbars, and ShowChosen draws the marks from both. Textures,
 * clips and pose lists come later than the tap, so their handlers first check that they are still
 * wanted.
 */
#include "media/photo/StudioForm.h"

#include "assets/download/Fetch.h"
#include "avatar/record/WebRequestUtility.h"
#include "config/language/MultipleLanguageManager.h"
#include "core/events/Hearing.h"
#include "core/module/MoxEventType.h"
#include "engine/controls/Button.h"
#include "engine/controls/ScrollView.h"
#include "engine/controls/Toggle.h"
#include "engine/input/Pointers.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "media/RecordManager.h"
#include "media/RecordSaveVideoView.h"
#include "media/photo/PhotoGraphItem.h"
#include "media/photo/PhotoTagBar.h"
#include "media/publish/RelasePhotoForm.h"
#include "player/actions/AniController.h"
#include "ui/dialogs/LeaveQuestion.h"
#include "ui/dialogs/UniversalHnit.h"
#include "util/ConstantUtils.h"

DESCRIBE(StudioForm, MoxForm, FIELDS(photorect, tagpan, Tab, Item, Failed), METHODS(OnAgain))

void StudioForm::Listen(bool on) {
    Hearing(this, on)(MoxEventType::ReMoveTagBar, &StudioForm::OnReMoveTagBar);
}

photobgtype StudioForm::KindOf(const photobgdata& picture) {
    return photobgtype(engine::ToInt(picture.type));
}
std::string StudioForm::IconOf(const photobgdata& picture) {
    return picture.icon.empty() ? picture.url : picture.icon;
}

// -- The lists -------------------------------------------------------------------------------------------------------

void StudioForm::AddTabs(const Map<std::string, PersonViewConfig::Pictures>& kinds) {
    // The closure copies the list, so the tab doesn't depend on the map that was passed in.
    for (const auto& [name, all] : kinds)
        AddTab(name, {this, [=, this] { ShowPictures(all); }});
}
void StudioForm::AddPoseTabs() {
    for (const auto& [name, kind] : PersonViewConfig::photoactiondic)
        AddTab(name, {this, [=, this] { ShowPoses(kind); }});
}
// Child 0 is taken to be the template Tab, so the first real tab is child 1, and a count of 1
// means that there are no tabs.
void StudioForm::ShowFirstTab() {
    if (Tab->Parent()->ChildCount() > 1)
        Tab->Parent()->Child(1)->Get<engine::Toggle>()->SetOn(true);
}

void StudioForm::AddTab(const std::string& name, const Callback<>& show) {
    auto tab = Tab->Copy(Tab->Parent());
    tab->SetActive(true);
    tab->SetName(name);
    tab->GetBelow<engine::Label>()->SetText(name);
    // The handler also hears of a tab going off. Without the check, the tab being left would fill
    // the list as well.
    tab->Get<engine::Toggle>()->changed.Add({this, [=](const bool& isOn) {
                                                 if (!isOn)
                                                     return;
                                                 engine::ScrollView::BringToCentre(*tab);
                                                 show();
                                             }});
}

// Next comes first: it makes earlier requests stale, so a late answer for the tab just left can't
// add its poses to the new list.
void StudioForm::Empty() {
    list_.Next();
    Failed->SetActive(false);
    // Without Inactive::Include the search passes over the template Item, which has to stay for
    // AddItem to copy.
    for (const auto& item : Item->Parent()->GetAllBelow<PhotoGraphItem>())
        Destroy(&item->ThisNode());
    Item->GetAbove<engine::ScrollView>()->SetOffset({});
}

Ref<PhotoGraphItem> StudioForm::AddItem(Part part, const std::string& id, const Callback<>& put) {
    auto node = Item->Copy(Item->Parent());
    node->SetActive(true);
    auto item = node->Get<PhotoGraphItem>();
    item->part = int(part);
    item->id = id;
    item->put = put;
    // The tap reads item->put only when it happens, so a caller may still replace put after
    // AddItem has returned.
    item->Choose->clicked.Add({this, [=, this] { SaveSceneBg(item); }});
    return item;
}

void StudioForm::ShowPictures(const PersonViewConfig::Pictures& pictures) {
    Empty();
    // The first picture's kind stands for the whole list. An empty list has no kind, so it gets no
    // item for taking things away.
    if (!pictures.empty())
        AddNothing(KindOf(*pictures.front()));
    for (const auto& picture : pictures)
        AddPicture(picture);
    ShowChosen();
}

void StudioForm::AddNothing(photobgtype kind) {
    if (kind == photobgtype::filter)
        AddItem(Part::Filter, "", {})->ShowMark("eye-off");
    else
        AddItem(Part::Sticker, "", {})->ShowMark("delete");
}

void StudioForm::AddPicture(const Picture& picture) {
    if (KindOf(*picture) == photobgtype::filter)
        return AddItem(Part::Filter, picture->id,
                       {this, [=, this] { PutFilter(std::string(picture->prefab)); }})
            ->ShowPicture(IconOf(*picture));
    // Made with an empty put first, because the real one needs the item itself: it hands PutTag
    // the picture the item shows at the time of the tap.
    auto item = AddItem(Part::Sticker, picture->id, {});
    item->put = {this, [=, this] { PutTag(picture, item->Shown()); }};
    item->ShowPicture(IconOf(*picture));
}

void StudioForm::ShowPoses(const Shared<actiontype>& kind) {
    Empty();
    auto take = [=, this](const Shared<VantaClient::m_action_list>& served) {
        // Decides whether a pose lasts: ShowPose gets it, and by default returns it, so a pose of
        // another type loses its mark at once.
        const bool stays = kind->action_type_id == "1";
        for (const auto& pose : served->action_list) {
            auto item = AddItem(Part::Pose, std::string(pose->action_id),
                                {this, [=, this] { PutPose(*pose, stays); }});
            item->ShowIcon(pose->action_icon);
            item->ShowName(Translated(pose->action_name));
        }
        ShowChosen();
    };
    auto refused = [this](const Json&) { Failed->SetActive(true); };
    VantaClient::WebRequestUtility::ActionList(kind->action_type_id, list_.IfWanted(take),
                                               list_.IfWanted(refused));
}

// The tab is on already, so its handler is run directly. That leads back through Empty, which
// hides Failed, to a new request.
void StudioForm::OnAgain() {
    for (const auto& tab : Tab->Parent()->GetAllBelow<engine::Toggle>())
        if (tab->IsOn())
            tab->changed(true);
}

// Gives an empty text if nothing is chosen. Late answers rely on this: once filter "7" is taken
// back, "" no longer equals the "7" they remember.
std::string StudioForm::Chosen(Part part) const {
    const std::string* id = chosen_.Get(part);
    return id ? *id : std::string();
}

void StudioForm::ShowChosen() {
    for (const auto& item : Item->Parent()->GetAllBelow<PhotoGraphItem>(Inactive::Include)) {
        const Part part = Part(item->part);
        // With no filter chosen, "" equals the empty id of the item that takes filters away, so
        // that one is marked. The same item for stickers isn't, as no bar has an empty id.
        item->SetChosen(part == Part::Sticker ? mtagbars.contains(item->id)
                                              : Chosen(part) == item->id);
    }
}

// -- Choosing --------------------------------------------------------------------------------------------------------

// A second tap takes back what is chosen. Stickers have a corner for that, and poses begin anew.
void StudioForm::SaveSceneBg(const Ref<PhotoGraphItem>& item) {
    const Part part = Part(item->part);
    const bool goes = part != Part::Pose && item->id != Own;
    // With filter "7" chosen, a tap on "7" ends in ClearEffect, and one on "8" in put. Stickers
    // are never put in chosen_ here, so a second tap runs put again, and PutTag brings the bar to
    // the front.
    if (item->id.empty() || (goes && Chosen(part) == item->id)) {
        ClearEffect(part);
    } else {
        // Must come before put: PutFilter and PutPose take their id from chosen_ and compare it
        // again when the file arrives. The user's own photo is left for its put to record.
        if (part != Part::Sticker && item->id != Own)
            chosen_[part] = item->id;
        item->put();
    }
    ShowChosen();
}

void StudioForm::ClearEffect(Part part) {
    // Erased first, so that a filter or pose still loading finds its id gone and isn't shown.
    chosen_.erase(part);
    if (part == Part::Filter) {
        if (auto filter = Filter())
            RecordManager::CloseFilter(*filter);
    } else if (part == Part::Pose) {
        EndPose();
        if (std::exchange(isemjio, false))
            ShowOwnFace();
    } else if (part == Part::Sticker) {
        // Walks over a copy, because Clear leads to OnReMoveTagBar, which erases the bar from
        // mtagbars.
        for (const auto& [id, bar] : Map(mtagbars))
            bar->Clear();
    }
}

void StudioForm::Unselect() {
    for (const auto& [id, bar] : mtagbars)
        bar->OnUnselectTip();
}

// A page over this one, for a photo's post or a film, has asked already if the stickers would be lost, too.
void StudioForm::AskAboutStickers(const Callback<>& agreed) const {
    auto taken = RecordSaveVideoView::Instance();
    const bool isAsked = RelasePhotoForm::HasAsked() || (taken && taken->IsOnlyCopy());
    WouldLoseStickers() && !isAsked ? LeaveQuestion::Ask(agreed) : agreed();
}

// -- What it does ----------------------------------------------------------------------------------------------------

void StudioForm::PutFilter(const std::string& name) {
    auto show = [this, id = Chosen(Part::Filter)](const Ref<engine::Texture>& texture) {
        if (Chosen(Part::Filter) != id)
            return;
        auto filter = Filter();
        if (texture && filter)
            return RecordManager::SetFilter(*filter, texture);
        // Reached if the texture didn't load or the page has no filter to set. The choice was
        // marked at the tap, so it has to be taken back.
        ClearEffect(Part::Filter);
        ShowChosen();
        Toast("加载失败");
    };
    FetchTexture(name, DownType::Lut, {this, show});
}

void StudioForm::PutPose(const Pose& pose, bool stays) {
    // A face needs no clip. Its id stays in chosen_, and isemjio lets ClearEffect know that the
    // own face must come back.
    if (!pose.action_trans.empty()) {
        isemjio = true;
        return ShowFace(pose.action_trans);
    }
    auto play = [=, this, id = Chosen(Part::Pose)](const Shared<engine::Clip>& clip) {
        if (Chosen(Part::Pose) != id)
            return;
        if (!clip)
            Toast("动作加载失败");
        if (!clip || !ShowPose(clip, stays)) // a pose that ends by itself isn't marked
            PoseIsOver(id);
    };
    AniController::GetInstance()->GetAinRes(pose.action_file, {this, play});
}

// Another pose may be chosen by then.
void StudioForm::PoseIsOver(const std::string& id) {
    if (Chosen(Part::Pose) != id)
        return;
    // Only the mark goes. EndPose isn't called, since the pose has ended or never began.
    chosen_.erase(Part::Pose);
    ShowChosen();
}

// Looks up what a pointer would hit at the sticker's middle, and wants the sticker itself or
// something in it. Nothing there counts as out of reach, too.
static bool IsInReach(const Node& sticker) {
    const Vector2 middle = sticker.Rectangle().Area().Centre();
    auto over = engine::Pointers::At(engine::Canvas::ToPixel(sticker, middle));
    return over && over->IsUnder(sticker);
}

void StudioForm::PutTag(const Picture& picture, const Ref<engine::Texture>& texture) {
    constexpr Vector3 First{0, 250, 0};
    const std::string id = picture->id;
    if (!texture) // the sticker's picture isn't there yet
        return;
    // Takes the frame from the other stickers before this one gets it, so that one at most is
    // framed.
    Unselect();
    if (const auto* there = mtagbars.Get(id)) {
        Node& bar = (*there)->ThisNode();
        // Last among its siblings, so it lies over the other stickers. This precedes IsInReach, or
        // a sticker on top would make this one seem out of reach.
        bar.SetSiblingIndex(tagpan->ChildCount() - 1);
        if (!IsInReach(bar)) // sideways, a finger may have taken it behind the lists
            bar.SetLocalPosition(First);
        return (*there)->OnSelectTip();
    }
    bool isText = KindOf(*picture) == photobgtype::message;
    auto bar = ConstantUtils::LoadResouces<PhotoTagBar>(
        isText ? "Media/StickerWords" : "Media/Sticker", tagpan);
    MultipleLanguage::MultipleLanguageManager::GetInstance()->EnterLanguageUIPrefab(
        &bar->ThisNode());
    // The name has to be the id: OnReMoveTagBar finds the entry to erase by it.
    bar->ThisNode().SetName(id);
    bar->ThisNode().SetLocalPosition(First);
    bar->InitSpriteSize(texture);
    bar->OnSelectTip();
    mtagbars[id] = bar;
    // A new sticker isn't on any photo taken before, so leaving has to ask again.
    areKept_ = false;
}

void StudioForm::OnReMoveTagBar(const Ref<PhotoTagBar>& bar) {
    mtagbars.erase(bar->ThisNode().Name());
    ShowChosen();
}
