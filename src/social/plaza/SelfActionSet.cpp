/*
 * Lets the user try out states on their own figure and save one with a few words. CheckSelfInfo
 * opens the card and ShowKind fills it with the states of one kind; a tap on a cell comes back
 * through CheckAction, which changes only the figure. The person's record changes only after Save
 * has been answered with success. chosen_ links these steps: the cells, the taps on the figure and
 * the request all go by it.
 */
#include "social/plaza/SelfActionSet.h"

#include "config/language/MultipleLanguageManager.h"
#include "config/tables/CfgManager.h"
#include "config/tables/rows/ActionRows.h"
#include "engine/base/Numbers.h"
#include "engine/controls/Button.h"
#include "engine/controls/InputField.h"
#include "engine/controls/ScrollView.h"
#include "engine/controls/Toggle.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Theme.h"
#include "social/plaza/AddPersonLayout.h"
#include "social/plaza/PersonUserInfoItem.h"
#include "social/plaza/ZLDynamicController.h"
#include "social/plaza/ZLDynamicView.h"
#include "ui/widgets/Draft.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(SelfActionSet, Behaviour, FIELDS(Kinds, States, ContxetCheck, thisSure), METHODS(Save))
DESCRIBE(SelfGirdItem, Behaviour, FIELDS(Thing, Name, Chosen), METHODS(OnTap))

using engine::Toggle;

// The draft's key: showing and forgetting must use the same one.
constexpr const char* State = "how one is";

void SelfActionSet::CheckSelfInfo(const Ref<PersonUserInfoItem>& own) {
    own_ = own;
    // A save sent from an earlier opening no longer counts as the last and so can't close this
    // one.
    opened_.Next();
    own_->Click = true;
    // Both callbacks read chosen_ when the tap comes, so they play the state tried last, not the
    // one at opening.
    own_->onClick = {this, [this] { own_->ShowState(chosen_->state_pkg_name); }};
    own_->onLengthClick = {this, [this] { own_->ShowState(chosen_->mutual_pkg_name); }};
    // The state must be known, as chosen_ is used below without a check. PlazaStage::Place puts
    // nobody on the plaza for whom StateOf finds none.
    chosen_ = ZLDynamicDataModel::StateOf(*own->Person());
    Draft::Show(ContxetCheck, State, own->Person()->state->state_content);
    thisSure->SetBusy(false);
    // Only the template is there, so this is the first opening; later ones reuse the tabs.
    if (Kinds->ChildCount() == 1)
        AddKinds();
    for (Node* tab : Kinds->Children())
        if (tab->Name() == chosen_->state_type_id)
            tab->Get<Toggle>()->SetOnSilently(true);
    // Called directly because the tab was set silently, and also because on a second opening it
    // may be on already.
    ShowKind(chosen_->state_type_id);
}

void SelfActionSet::AddKinds() {
    auto item = Kinds->Child(0);
    for (const auto& kind : CfgManager::Instance().dic_Vantor_State_Types) {
        auto tab = item->CopyAs(kind->state_type_id, Kinds);
        tab->SetActive(true);
        ShowTranslated(tab->GetBelow<engine::Label>(Inactive::Include), kind->state_type_name);
        tab->Get<Toggle>()->changed.Add(
            {this, [this, id = std::string(kind->state_type_id)](bool isOn) {
                 // The tab that goes off reports as well; only the one that goes on may fill the
                 // list.
                 if (isOn)
                     ShowKind(id);
             }});
    }
}

void SelfActionSet::ShowKind(const std::string& state_type_id) {
    for (const auto& cell : std::exchange(cells_, {}))
        Destroy(&cell->ThisNode());
    const auto* states = CfgManager::Instance().dic_Vantor_State_Sys.Get(state_type_id);
    // For an unknown kind the list stays empty, as the old cells are gone by now.
    if (!states)
        return;
    for (const auto& state : *states) {
        auto cell = States->Child(0)->Copy(States);
        cell->SetActive(true);
        cells_.push_back(cell->Get<SelfGirdItem>());
        cells_.back()->Show(state, this);
        cells_.back()->MarkChosen(chosen_);
    }
    States->GetAbove<engine::ScrollView>()->SetOffset({});
}

void SelfActionSet::CheckAction(const Shared<CFG_Vantor_State_Sys>& state) {
    // While a save is on its way the choice stays as it was sent.
    if (thisSure->IsBusy())
        return;
    chosen_ = state;
    own_->ShowState(state->state_pkg_name);
    for (const auto& cell : cells_)
        cell->MarkChosen(chosen_);
}

void SelfActionSet::Save() {
    thisSure->SetBusy(true);
    // The state and the words are copied as they were sent, because the card may be opened again
    // and chosen_ changed before the answer.
    auto saved = [this, chosen = chosen_, says = ContxetCheck->Text(),
                  isLast = opened_.StillWanted()] {
        savedAt_ = Clock::SinceStart();
        Draft::Forget(State, says);
        // The person may be gone when the list was placed anew; the time and the draft are dealt
        // with before that.
        if (!own_)
            return;
        auto& state = *own_->Person()->state;
        state.state_id = engine::ToInt(chosen->state_id);
        state.state_type_id = chosen->state_type_id;
        state.state_name = chosen->state_name;
        state.state_content = says;
        Draft::Show(ContxetCheck, State, says); // the card may be open again
        own_->personLayout()->SetData(own_->Person());
        if (isLast() && ThisNode().IsActive())
            return ZLDynamicController::GetInstance()->zLDynamicView->CloseCard();
        // If the card is open again, neither branch applies, and the figure keeps what the user is
        // trying now.
        if (!ThisNode().IsActive()) // the card was closed before the answer
            own_->ShowState(chosen->state_pkg_name);
    };
    // On success the button stays busy until the next CheckSelfInfo; only a failure frees it here,
    // for another try.
    ZLDynamicProxy::PostMyselfState(engine::ToInt(chosen_->state_id), ContxetCheck->Text(),
                                    {this, saved}, {this, [this] { thisSure->SetBusy(false); }});
}

// -- One way to stand ----------------------------------------------------------------------------------------------

void SelfGirdItem::Show(const Shared<CFG_Vantor_State_Sys>& state, const Ref<SelfActionSet>& card) {
    state_ = state;
    card_ = card;
    Thing->ThisNode().Parent()->Get<engine::Picture>()->SetFill(
        engine::Theme::Current().MoodOf(engine::ToLong(state->state_id)));
    PictureLoader::Show(Thing, state->state_icon, DownType::Texture);
    ShowTranslated(Name, state->state_name);
}
void SelfGirdItem::MarkChosen(const Shared<CFG_Vantor_State_Sys>& chosen) {
    // This compares the table entries themselves, not their ids, which works because StateOf and
    // ShowKind both hand out entries of the same table.
    Chosen->SetActive(state_ == chosen);
}
void SelfGirdItem::OnTap() { card_->CheckAction(state_); }
