// HomeJumpView: a card with a picture and a button that leads somewhere. Closed, the next one comes.
#pragma once

#include "engine/scene/Tween.h"
#include "ui/mvc/BaseView.h"

namespace engine {
class Label;
class Picture;
} // namespace engine

class HomeJumpView final : public brask::uikit::BaseView {
    DESCRIBED(HomeJumpView)
    HomeJumpView()
        : BaseView({.mPrefabPath = "Common/UIHomeJump", .mRootNodeLayer = UILayer::Popup}) {}

    void Open(const Json& cards);
    static void GoToHome(const std::string& sceneId); // if the user follows enough people for it
    // `lost`: it can't be had.
    static void OpenHome(const std::string& sceneId, const Callback<>& lost = {});

    void OnCreate() override;

private:
    void LoadData();
    void ShowCard();
    void OnConfirm();
    void OnClose();
    void Report(bool choose);

    void Go(int type, const Json& card);
    static void GoToRoom(const std::string& roomId);

    Ref<engine::Picture> icon;
    Ref<engine::Label> confirmText;
    std::string usualText_;  // the button's, on cards that name none
    engine::Tween patience_; // ends the wait for a picture
    Json jsonDatas;          // the cards
    std::size_t curIndex = 0;
    int curType = 0;
};
