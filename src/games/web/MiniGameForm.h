// MiniGameForm: a game that is a web page, over the whole screen, with a button to leave it.
#pragma once

#include "core/module/MoxForm.h"

namespace engine {
class WebView;
struct PageMessage;
} // namespace engine
class RoomData;

// What MINIGAME_OnPageFinished brings. The status is HTTP's, and 0 without an answer.
struct MiniGamePage {
    Ref<engine::WebView> webview;
    int status = 0;
    std::string address;
};

class MiniGameForm final : public MoxForm {
    DESCRIBED(MiniGameForm)

    static Ref<MiniGameForm> Instance() { return *instanceform; } // none while it is closed

    void LoadMiniGame(const std::string& url);
    void LoadMiniGame(const Shared<RoomData>& room); // the game of the room

    void ShowForm(const Any& args = {}) override;
    void CloseForm() override;
    void OnClickClose();

protected:
    void OnAwake() override;

private:
    void OnMessage(const engine::PageMessage& message);
    void OnPageFinished(int status, const std::string& address);
    void OnFailed();
    Routine Leave();
    void End();

    static inline PerWorld<Ref<MiniGameForm>> instanceform;
    Ref<Node> webview; // copied for each showing
    Ref<Node> Loading;
    Ref<engine::WebView> curview;
    bool clickclose = false;
};
