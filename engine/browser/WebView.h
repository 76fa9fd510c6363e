// WebView: a web page in a picture, which fingers can play with. Put it on the node of the picture:
//
//   auto page = picture->ThisNode().Add<WebView>();
//   page->pageFinished.Add({this, &MiniGameForm::OnPageFinished});
//   page->Load("https://...");
//
// Pages run in processes of their own, in a sandbox. They keep nothing on this device, and get no token of the user's.
#pragma once

#include "engine/base/Callback.h"
#include "engine/input/PointerEvent.h"

#include <map>

namespace engine {

// What a page says by going to an address that isn't one of the web: "game://finished?score=12".
struct PageMessage {
    std::string path; // "finished"
    std::map<std::string, std::string> arguments;
};

class WebView final : public Behaviour, public PointerHandler {
    DESCRIBED(WebView)
    WebView();
    ~WebView() override;

    std::string language; // what its reader reads, "zh"; set before Load. The device's if empty
    void Load(const std::string& address); // http or https
    void StopLoading();
    // Runs a script in the page. `done` hears whether it could, and what came out or went wrong.
    void Run(const std::string& script, const Callback<bool, std::string>& done);

    Listeners<int, std::string> pageFinished; // HTTP status, 0 without an answer; address
    Listeners<PageMessage> messageReceived;
    Listeners<> failed; // there are no pages on this device, or this one broke down

    void OnPointerDown(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;

protected:
    void PerFrame() override;
    void Disabled() override;

private:
    struct Page;
    void FitPage();
    Vector2 PlaceInPage(const PointerEvent& event) const;

    Page* page_ = nullptr; // the library ends it
};

} // namespace engine
