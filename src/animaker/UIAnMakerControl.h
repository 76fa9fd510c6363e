// UIAnMakerControl: the way into the animation maker. It opens the page and the stage, and leads back to whoever opened
// them.
#pragma once

#include "core/events/Watcher.h"
#include "room/Whereabouts.h"
#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseModel.h"
#include "ui/mvc/BaseProxy.h"

class SongDetailsStruct;
class UIAnimationMaker;

class UIAnMakerControl final : public brask::uikit::BaseController, public Whereabouts {
    DESCRIBED(UIAnMakerControl)

    // The studio's list of songs answers with it.
    static constexpr Event<Shared<SongDetailsStruct>> SetAniMakerMusic{
        "UIAnMakerControlSetAniMakerMusic"};

    static Ref<UIAnMakerControl> Instance() { return instance; }

    // `entered` is called at once, `left` when the user leaves it. Without an id it begins a new show.
    static void Load(const Callback<>& left, const Callback<>& entered, const std::string& showId,
                     const std::string& otherUserId);
    static void Load(); // leads to the user's own page
    // A show that isn't saved, by its texts; see ShowTexts.
    static void LoadChange(const Callback<>& left, const Callback<>& entered,
                           const std::string& showId, const std::string& music,
                           const std::string& scene, const std::string& mould,
                           const std::string& show, const std::string& camera,
                           const std::string& extend = "[]");

    bool IsOpen() const { return bool(uIAniMakerView); }
    void Ask(const Callback<>& agreed) override;
    void Leave(const Callback<>& left) override;

    // What leads back, once: that, unless whoever opened it has said otherwise.
    Callback<> TakeOutAction(const Callback<>& fallback);
    void OutFun(const Callback<>& fallback) { TakeOutAction(fallback)(); }

    void Init() override;
    void OnViewDestroyHandler() override;

private:
    void Open(const Callback<>& left, const Callback<>& entered, const std::string& showId);
    void Begin(const std::string& showId, const std::string& otherUserId);
    void OnOpenAniView();
    void SetAnMakerSp();

    static inline Ref<UIAnMakerControl> instance;
    Callback<> outAction;
    std::string show_id;
    Ref<UIAnimationMaker> uIAniMakerView;
    bool wasLandscape_ = false;
};

// Scripts know them by their ids. The stage itself asks the server.
class UIAniProxy final : public brask::uikit::BaseProxy {
    DESCRIBED(UIAniProxy)
};
class UIAniMakerModel final : public brask::uikit::BaseModel {
    DESCRIBED(UIAniMakerModel)
    std::string mUserName;
};
