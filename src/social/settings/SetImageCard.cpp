/*
 * Shows one saved look at a time and lets the user wear, delete or create looks. The list belongs
 * to SystemSetingController and must be filled before Enter; this page keeps only the current
 * card. Choosing a card goes through UpdataImage, which asks SystemProxy for the clothes and hands
 * them to the stage. Answers from the server may come after the user has moved on or left, so they
 * find looks by id and check the page before touching it.
 */
#include "social/settings/SetImageCard.h"

#include "avatar/create/RoleCreateData.h"
#include "avatar/record/ElementModule.h"
#include "avatar/stage/AvatarStage.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Button.h"
#include "engine/controls/PageDots.h"
#include "engine/scene/Tween.h"
#include "engine/ui/Label.h"
#include "social/settings/SystemProxy.h"
#include "social/settings/SystemSetingController.h"
#include "ui/dialogs/HintBillboard.h"
#include "ui/mvc/GameCustomEvent.h"

#include <algorithm>

DESCRIBE(SetImageCard, Behaviour,
         FIELDS(Stage, Waiting, DeletImage, CurrentImageCardButton, Next, Up, Dots),
         METHODS(ChangeImageCard, UseCard, AskToDelete, MakeCard))

static List<Shared<GETMouldData>>& Cards() {
    return SystemSetingController::Instance()->gETMouldDatas;
}
// Found by its id: the page may have asked for all looks anew.
static auto Look(const Text& id) { return std::ranges::find(Cards(), id, &GETMouldData::mould_id); }
// On this phone. What another one wears can be put on here, but not deleted.
static bool IsWorn(const Shared<GETMouldData>& card) {
    return card->mould_id == VantaClient::ElementModule::Instance()->CurMouldId;
}
static bool IsWornAnywhere(const Shared<GETMouldData>& card) {
    return IsWorn(card) || card->mould_status == "1";
}

int SetImageCard::Place(const Card& card) const {
    // Compares the shared pointers, not the ids. A card that isn't in the list gives the list's
    // size, so callers must not use the result as an index unchecked.
    return int(std::ranges::find(Cards(), card) - Cards().begin());
}

// -- Looking through them ------------------------------------------------------------------------------------------

void SetImageCard::Enter() {
    // Without looks there is no current card, so the button that would use it is disabled.
    if (!Cards().empty())
        UpdataImage(Cards()[0]);
    else
        CurrentImageCardButton->SetInteractable(false);
}

void SetImageCard::ChangeImageCard(int way) {
    int place = Place(Current_gETMouldData) + way;
    // A step past either end does nothing; the list doesn't wrap around.
    if (place >= 0 && place < int(Cards().size()))
        UpdataImage(Cards()[std::size_t(place)]);
}

void SetImageCard::UpdataImage(const Card& card) {
    Current_gETMouldData = card;
    // Buttons and dots follow at once, while the clothes are still on their way.
    ChangeImageTip();
    Waiting->SetActive(true);
    SystemProxy::Get()->GetAppointImage(card->mould_id, {this, [=, this](const Text& wear) {
                                                             // Someone who leafs quickly has several requests
                                                             // open. Only the answer for the card now shown may
                                                             // reach the stage; a late one for another card is
                                                             // dropped.
                                                             if (card == Current_gETMouldData)
                                                                 ShowLook(wear);
                                                         }});
}

// Of a look that doesn't come the worn one shows.
void SetImageCard::ShowLook(const Text& wear) {
    // Ends the waiting whatever the stage reports, so a failed look doesn't leave the sign on.
    Callback<bool> shown{this, [this](bool) { Waiting->SetActive(false); }};
    if (wear.empty())
        Stage->ShowOwn(shown);
    else
        Stage->Show(OwnId(), engine::ToInt(Current_gETMouldData->mould_gender), wear, shown);
}

void SetImageCard::ChangeImageTip() {
    bool isWorn = IsWorn(Current_gETMouldData);
    int place = Place(Current_gETMouldData), count = int(Cards().size());
    CurrentImageCardButton->SetInteractable(!isWorn);
    ShowTranslated(CurrentImageCardButton->ThisNode().GetBelow<engine::Label>(Inactive::Include),
                   isWorn ? "当前使用形象" : "使用该形象");
    // Stricter than the button above: a look worn on another phone can be used here, but its
    // delete button stays hidden.
    DeletImage->ThisNode().SetActive(!IsWornAnywhere(Current_gETMouldData));
    Next->ThisNode().SetActive(place + 1 < count);
    Up->ThisNode().SetActive(place > 0);
    Dots->SetCount(count);
    Dots->SetPage(float(place));
}

// -- Wearing one ---------------------------------------------------------------------------------------------------

void SetImageCard::UseCard() {
    // Takes the id by value, since another card may be current when the answer comes.
    auto used = [page = Ref(this), id = Current_gETMouldData->mould_id](bool worked) {
        if (!worked)
            return;
        // The list outlives the page, so it is brought up to date even if the page is gone. One
        // look is worn at a time, so the others are reset.
        for (const auto& card : Cards())
            card->mould_status = card->mould_id == id ? "1" : "0";
        // Moves the worn look to the front and keeps the order of the rest: wearing C in A, B, C
        // gives C, A, B. The dots must then be set again.
        if (auto place = Look(id); place != Cards().end())
            std::rotate(Cards().begin(), place, place + 1);
        if (page)
            page->ChangeImageTip();
    };
    SystemProxy::Get()->UpdataUserMould(*Current_gETMouldData, Callback<bool>(used));
}

// -- Throwing one away ---------------------------------------------------------------------------------------------

void SetImageCard::AskToDelete() {
    // Fixed when the question is asked, so the answer concerns the look the user saw then.
    const Text id = Current_gETMouldData->mould_id;
    auto deleted = [page = Ref(this), id](bool worked) {
        auto place = Look(id);
        // The list may have been replaced meanwhile, so the look can be missing from it already.
        if (!worked || place == Cards().end())
            return;
        const auto next = Cards().erase(place);
        // After erasing, next stands where the deleted look was: with B taken out of A, B, C it
        // points to C, place 1.
        if (page)
            page->OnDeleted(id, int(next - Cards().begin()));
    };
    auto answer = [=](bool isSure) {
        if (isSure)
            SystemProxy::Get()->MouldDelete(id, Callback<bool>(deleted));
    };
    HintBillboard::Show("提示", "要删除这个形象吗？", Callback<bool>(this, answer));
}

void SetImageCard::OnDeleted(const Text& id, int place) {
    // The page has nothing to show without looks, so it closes. This must come before the index
    // below, which would be -1 for an empty list.
    if (Cards().empty())
        return SystemSetingController::Instance()->systemSetingView->Leave();
    // If the deleted look is still shown, the one that moved into its place follows, or the new
    // last one: place 2 of two remaining looks becomes 1. If another is shown by now, it stays,
    // and only buttons and dots change.
    if (id == Current_gETMouldData->mould_id)
        UpdataImage(Cards()[std::size_t(std::min(place, int(Cards().size()) - 1))]);
    else
        ChangeImageTip();
}

// -- Making another one --------------------------------------------------------------------------------------------

void SetImageCard::MakeCard() {
    auto request = Create<RoleCreateData>();
    request->isFirst = false;
    request->OnBack = {this, &SetImageCard::CerateComplete};
    request->OnCreateComplete = {this, &SetImageCard::OnCreated};
    // The page is hidden, not closed, so that going back or finishing in the editor can show it
    // again.
    SystemSetingController::Instance()->systemSetingView->Hide();
    SendMessage(GameCustomEvent::Open_RoleCreateView, request);
}

void SetImageCard::CerateComplete() {
    SystemSetingController::Instance()->systemSetingView->Show();
}

void SetImageCard::OnCreated(const Shared<MouldSystemCopyData>& look) {
    constexpr float pause = 0.2f;
    CerateComplete();
    auto card = Create<GETMouldData>();
    card->mould_id = look->mould_id;
    card->mould_gender = look->mould_gender;
    // Not worn yet, so it counts as one that can be deleted unless this phone wears it.
    card->mould_status = "0";
    Cards().push_back(card);
    // The card is already in the list when the pause ends, so UpdataImage finds its place for the
    // dots.
    engine::CallLater(this, pause, {this, [=, this] { UpdataImage(card); }});
}
