// NewJumpView: where somebody who has just made an avatar wants to go first.
#pragma once

#include "ui/mvc/BaseView.h"

class NewJumpView final : public brask::uikit::BaseView {
    DESCRIBED(NewJumpView)
    NewJumpView()
        : BaseView({.mPrefabPath = "RoleCreate/UINewJump", .mRootNodeLayer = UILayer::Popup}) {}

    // The way back from a game leads to the page with the avatar, once.
    static inline PerWorld<bool> IsBackNew;

    void OnCreate() override;

private:
    void Leave();
    void Dress();
    void Home();
    void Play();
    void World();
    void Match();
    static void EnterRoom(std::size_t number); // by its number in the account's list
};
