/*
 * Shows how a game ended: a title for each side and a card for each user, sorted by identity. Show
 * clears the panel before it fills it, so it can be called again without a Hide in between. Back
 * goes home, while Next closes the panel, gets the user off the chair and resets the game.
 */
#include "games/whoisspy/views/UIWISFinishPanel.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "games/whoisspy/WISGame.h"
#include "games/whoisspy/views/UIWISHeadItem.h"
#include "hub/HomeController.h"

DESCRIBE(UIWISFinishPanel, Behaviour, FIELDS(GoodImg, BadImg, GoodRect, BadRect, ResultHead),
         METHODS(Back, Next))

using WhoIsSpy::WISPlayerIdentity;

void UIWISFinishPanel::Show(WISGameResult result, const std::vector<Protos::UUser>& users) {
    Hide(); // with the cards of the game before
    ThisNode().SetActive(true);
    // With haoren as the result, GoodImg reads as won and BadImg as lost; with pingju both read as
    // a draw.
    auto tell = [&](const Ref<engine::Label>& title, WISGameResult own) {
        ShowTranslated(title, result == WISGameResult::pingju ? "平局"
                              : result == own                 ? "胜利"
                                                              : "输了");
    };
    tell(GoodImg, WISGameResult::haoren);
    tell(BadImg, WISGameResult::wodi);
    for (const auto& user : users) {
        const auto identity = WISPlayerIdentity(user.Identity);
        // Users whose identity is neither of the two get no card.
        if (identity == WISPlayerIdentity::Common || identity == WISPlayerIdentity::Spy)
            RenderHead(ResultHead->Copy(identity == WISPlayerIdentity::Spy ? BadRect : GoodRect),
                       user);
    }
}

void UIWISFinishPanel::RenderHead(const Ref<Node>& card, const Protos::UUser& user) {
    constexpr float Pale = 0.3f;
    card->SetActive(true);
    // Status 0 is opaque with the live mark, 1 pale with the kill mark; another value would be
    // pale with neither.
    card->Get<engine::CanvasGroup>()->SetAlpha(user.Status == 0 ? 1 : Pale);
    card->Find("head")->Get<UIWISHeadItem>()->Show(user.Sit, user.UserId);
    card->Find("nick")->Get<engine::Label>()->SetText(user.UserId);
    card->Find("kill")->SetActive(user.Status == 1);
    card->Find("live")->SetActive(user.Status == 0);
}

void UIWISFinishPanel::Hide() {
    for (const auto& cards : {GoodRect, BadRect})
        while (cards->ChildCount() > 0)
            DestroyNow(cards->Child(0));
    ThisNode().SetActive(false);
}

void UIWISFinishPanel::Back() { HomeController::GetInstance()->BackHome(); }
void UIWISFinishPanel::Next() {
    Hide();
    // Without a running game the panel still closes, and nothing else happens.
    if (auto game = WhoIsSpy::WISGame::Running()) {
        game->LeaveSeat();
        game->ResetRoom();
    }
}
