/*
 * Shows one web game at a time, in a copy of a hidden template. ShowForm() makes the copy, and
 * LoadMiniGame() gives it an address, straight away or once the room's scene data has come. The
 * close button and failures both go through OnClickClose() and a short wait to End(), which
 * destroys the copy and tells the others. These steps share curview, which is null when there is
 * no game.
 */
#include "games/web/MiniGameForm.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/browser/WebView.h"
#include "net/http/WebManager.h"
#include "proto/records/RoomData.h"
#include "scene/RefreshSceneProxy.h"
#include "scene/document/CustomSceneInfo.h"
#include "scene/document/CustomScenesData.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/GameCustomEvent.h"

DESCRIBE(MiniGameForm, MoxForm, FIELDS(webview, Loading), METHODS(OnClickClose))

constexpr float ClosesIn = 0.4f;

void MiniGameForm::OnAwake() {
    MoxForm::OnAwake();
    *instanceform = Ref(this);
    webview->SetActive(false);
}

void MiniGameForm::ShowForm(const Any& args) {
    MoxForm::ShowForm(args);
    // Still set from the last closing; left so, it would make OnClickClose() and OnPageFinished()
    // return at once.
    clickclose = false;
    // Shown again during a game, the form keeps the running page, and its listeners aren't added
    // twice.
    if (curview)
        return;
    auto page = webview->CopyAs("curview", &ThisNode());
    // The copy takes the template's place among the siblings, so what lay over the template lies
    // over the game, too.
    page->SetSiblingIndex(webview->SiblingIndex());
    page->SetActive(true);
    Loading->SetActive(true);
    curview = page->Get<engine::WebView>();
    curview->language = MultipleLanguage::MultipleLanguageManager::GetInstance()->LanguageType();
    curview->messageReceived.Add({this, &MiniGameForm::OnMessage});
    curview->pageFinished.Add({this, &MiniGameForm::OnPageFinished});
    curview->failed.Add({this, &MiniGameForm::OnFailed});
}

void MiniGameForm::LoadMiniGame(const std::string& url) {
    if (curview)
        curview->Load(url);
}

void MiniGameForm::LoadMiniGame(const Shared<RoomData>& room) {
    auto load = [this](const Shared<CustomScenesData>&, const Shared<CustomSceneInfo>& info) {
        LoadMiniGame(info ? std::string(info->wqwgame_url) : "");
    };
    RefreshSceneProxy::GetRoomSceneData(
        room->room_id, Callback<Shared<CustomScenesData>, Shared<CustomSceneInfo>>(this, load), {},
        Callback<Json>(this, [this](const Json&) { OnFailed(); }), Asking::Quiet);
}

void MiniGameForm::OnMessage(const engine::PageMessage& message) {
    std::string text = "a game says " + message.path;
    for (const auto& [name, value] : message.arguments)
        text += " " + name + "=" + value;
    Log::Info(text);
}

void MiniGameForm::OnPageFinished(int status, const std::string& address) {
    if (clickclose) // the user has closed the game
        return;
    Loading->SetActive(false);
    constexpr int firstRefusal = 400;
    // A 404 or no answer at all gives the toast, a 200 doesn't. The form stays open either way,
    // and the broadcast below goes out with the status.
    if (status == 0 || status >= firstRefusal)
        Toast("游戏打不开"); // the page itself may be blank
    brask::uikit::Emvc::Inst()->EventBus()->Broadcast(GameCustomEvent::MINIGAME_OnPageFinished,
                                                      MiniGamePage{curview, status, address});
}

void MiniGameForm::OnFailed() {
    Toast("游戏打不开");
    OnClickClose();
}

void MiniGameForm::OnClickClose() {
    // A second press, or a failure after the first, must not start another Leave().
    if (std::exchange(clickclose, true))
        return;
    if (curview)
        curview->StopLoading();
    StartRoutine(Leave());
}

Routine MiniGameForm::Leave() {
    // If CloseForm() comes during the wait, it has ended the game already, and End() finds curview
    // null.
    co_await Seconds(ClosesIn);
    End();
}

// Also when the page is closed from outside, since others wait for the end of their game.
void MiniGameForm::End() {
    if (!curview)
        return;
    // curview is null before the broadcast goes out, so if that closes the form and CloseForm()
    // calls End() again, it returns at once instead of broadcasting twice.
    Destroy(&std::exchange(curview, nullptr)->ThisNode());
    brask::uikit::Emvc::Inst()->EventBus()->Broadcast(GameCustomEvent::CLOSE_MINIGAME_VIEW);
}

void MiniGameForm::CloseForm() {
    MoxForm::CloseForm();
    End();
}
