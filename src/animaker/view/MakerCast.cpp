/*
 * Runs the row of avatar buttons and the chooser for their looks. InitCopyDown settles whom the
 * chooser is for, and must come before ChooseCharViewAppear opens it. Browse then steps through
 * the looks, and CreateNowShowPlayer or DelectPlayerBtn_New acts on the choice, closes the chooser
 * and builds the row again. LookChoice holds whom and which look is chosen, while `shown_` is the
 * position among the looks.
 */
#include "animaker/view/MakerCast.h"

#include "animaker/stage/AnimationControl.h"
#include "animaker/stage/LookChoice.h"
#include "animaker/stage/ShowCamera.h"
#include "animaker/view/UIAnimationMaker.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Button.h"
#include "engine/controls/DropDown.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Theme.h"
#include "ui/dialogs/UniversalHnit.h"

DESCRIBE(MakerCast, Behaviour,
         FIELDS(PlayerChange, CharacterItem, Add, ChooseChar, LastPlayerBtn, NextPlayerBtn,
                CopyDown, DelectPlayer, bottom, NowShowPic, PlayerNum))

using engine::Button;

AnimationControl& MakerCast::Stage() const { return *view_->Stage(); }
LookChoice& MakerCast::Looks() const { return *Stage().Get<LookChoice>(); }

void MakerCast::Init(const Ref<UIAnimationMaker>& view) {
    view_ = view;
    // Serves only as the pattern that PlayerListRefesh copies, so it stays hidden itself.
    CharacterItem->SetActive(false);
    Add->Get<Button>()->clicked.Add({this, &MakerCast::OnAdd});
    NextPlayerBtn->Get<Button>()->clicked.Add({this, [this] { Browse(1); }});
    LastPlayerBtn->Get<Button>()->clicked.Add({this, [this] { Browse(-1); }});
    bottom->Get<Button>()->clicked.Add({this, &MakerCast::CreateNowShowPlayer});
    DelectPlayer->Get<Button>()->clicked.Add({this, &MakerCast::DelectPlayerBtn_New});
}

// -- At the top ----------------------------------------------------------------------------------------------------

void MakerCast::PlayerListRefesh() {
    for (const auto& button : std::exchange(buttons_, {}))
        Destroy(button);
    auto places = Stage().GetHasCharacter();
    // The row shows the places in the reverse of the order in which the stage lists them; each
    // copy goes one further behind the pattern.
    std::ranges::reverse(places);
    int at = CharacterItem->SiblingIndex();
    for (AniCharacter place : places) {
        auto button = CharacterItem->CopyAs(std::string(EnumName(place)), PlayerChange);
        button->SetSiblingIndex(++at);
        button->SetActive(true);
        button->Find("Label")->Get<engine::Label>()->SetText(EnumName(place));
        auto look = button->Get<engine::Picture>();
        look->SetFill(engine::Theme::Current().MoodOf(int(place)));
        // The ring marks the avatar that is edited, so the row has to be built again whenever
        // another one becomes it.
        if (Stage().InPlace(place) == Stage().aniManager)
            look->SetRing("second");
        button->Get<Button>()->clicked.Add({this, [this, place] { ChangePlayerBtnFun(place); }});
        buttons_.push_back(button);
    }
    Add->SetActive(Stage().FreePlace() != AniCharacter::None);
}

// The choice goes first, since it refers to keys of the avatar edited before; the rows are
// refreshed only after the new data is read.
void MakerCast::ShowKeys() {
    view_->ForgetChosenKeys();
    view_->ReadData();
    view_->RefeshKey();
}

// A tap on the avatar that is edited opens the chooser for it; a tap on another makes that one the
// edited. While the show plays, neither happens.
void MakerCast::ChangePlayerBtnFun(AniCharacter place) {
    if (Stage().eIKPickOnButtonStyple == EIKPickOnButtonStyple::Play)
        return;
    view_->SetEIKPickOnButtonStyple(EIKPickOnButtonStyple::None);
    if (Stage().InPlace(place) == Stage().aniManager) {
        InitCopyDown(place);
        return ChooseCharViewAppear(true);
    }
    Stage().ChangeAniManger(place);
    ShowKeys();
    view_->KeyMove(0);
    PlayerListRefesh();
}

void MakerCast::OnAdd() {
    if (Stage().FreePlace() == AniCharacter::None)
        return;
    view_->PutDown();
    InitCopyDown(AniCharacter::None);
    ChooseCharViewAppear(true);
}

// -- Choosing a look -----------------------------------------------------------------------------------------------

void MakerCast::InitCopyDown(AniCharacter of) {
    // `models_` and `names` must stay in step, because the list's value is later used as an index
    // into `models_`. Entry 0 stands for no moves to copy. With two avatars there are three
    // entries, and the first avatar is preselected at 1.
    const bool adding = of == AniCharacter::None;
    DelectPlayer->SetActive(!adding);
    Looks().chosenFor = of;
    Looks().nowShowMould_id.clear();
    models_ = {AniCharacter::None};
    List<std::string> names{Translated("无")};
    for (AniCharacter place : Stage().GetHasCharacter()) {
        models_.push_back(place);
        names.push_back(std::string(EnumName(place)));
    }
    CopyDown->SetActive(adding && models_.size() > 1);
    // The list may be switched off at this point, so inactive nodes are searched too.
    auto list = CopyDown->GetBelow<engine::DropDown>(Inactive::Include);
    list->SetOptions(names);
    list->SetValueSilently(models_.size() > 1 ? 1 : 0);
}

void MakerCast::ChooseCharViewAppear(bool appears) {
    // A new avatar is announced by the place it is going to get, an existing one by its own.
    PlayerNum->SetText(EnumName(Looks().CreateNew() ? Stage().FreePlace() : Looks().chosenFor));
    ChooseChar->SetActive(appears);
    view_->ShowTop(!appears);
    view_->ShowEditor(!appears);
    Looks().ShowPlayerView(appears);
    if (!appears) {
        view_->SetReturnBtnFun({});
        Stage().camera->AniCameraInit();
    }
    // Back to the first look on opening as well as on closing.
    shown_ = 0;
}

// The saved looks come while it is open.
void MakerCast::PerFrame() {
    if (ChooseChar->IsSwitchedOn())
        ShowCharViewStyple();
}

void MakerCast::ShowCharViewStyple() {
    const int saved = int(Looks().mould_idList.size());
    // `shown_` runs from 0 to the number of saved looks, both included: with three saved, "next"
    // goes away at 3 and "last" at 0.
    LastPlayerBtn->SetActive(shown_ > 0);
    NextPlayerBtn->SetActive(shown_ < saved);
    // The first look is the one that the avatar has, so only a new avatar can get it.
    bottom->SetActive(shown_ > 0 || Looks().CreateNew());
    NowShowPic->SetActive(shown_ == 0 && !Looks().CreateNew());
}

void MakerCast::Browse(int by) {
    const auto& looks = Looks().mould_idList;
    const int next = shown_ + by;
    if (next < 0 || next > int(looks.size()))
        return;
    shown_ = next;
    // Position 0 isn't in the list, so look 1 is `looks[0]`; an empty id stands for the first
    // look.
    Looks().nowShowMould_id = next == 0 ? "" : std::string(looks[std::size_t(next) - 1]);
    Looks().CreateShowPlayer();
}

// Only a new avatar can take over another's moves, so the list is ignored for an existing one. The
// chooser closes without waiting for the avatar; OnCame catches up when it is there.
void MakerCast::CreateNowShowPlayer() {
    const auto list = CopyDown->GetBelow<engine::DropDown>(Inactive::Include);
    const auto like =
        Looks().CreateNew() ? models_[std::size_t(list->Value())] : AniCharacter::None;
    Stage().CreatePlayer(like, {this, &MakerCast::OnCame}, Looks().nowShowMould_id);
    ChooseCharViewAppear(false);
    PlayerListRefesh(); // the new avatar has its place already
}

// Refreshes whatever the result, which it doesn't look at. Unlike ShowKeys it doesn't drop the
// chosen keys.
void MakerCast::OnCame(bool) {
    view_->PlayerListRefesh();
    view_->ReadData(); // with the time and the choice that the user has by now
    view_->RefeshKey();
}

// ChangePlayer must precede the last steps: the row's ring and the keys shown both depend on who
// is edited after the removal.
void MakerCast::DelectPlayerBtn_New() {
    Stage().DelectPlayer(int(Looks().chosenFor) - 1, true);
    ChooseCharViewAppear(false);
    Stage().ChangePlayer();
    PlayerListRefesh();
    ShowKeys();
    view_->KeyMove(0);
}
