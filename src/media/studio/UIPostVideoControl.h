// UIPostVideoControl: opens the form on which a show that was just saved becomes a post; see PostVideo. Shows of the
// animation maker have their film then. Those of the studio get it afterwards, if the user wants to wait for it:
// UIPostVideoControl2.
//
//   UIPostVideoControl::Load({this, &ShowSaving::OnPosted}, {}, {}, albumId, jpeg);
#pragma once

#include "room/Whereabouts.h"
#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseView.h"

class UIPostVideoControl : public brask::uikit::BaseController {
    DESCRIBED(UIPostVideoControl)

    static Ref<UIPostVideoControl> Instance() { return instance; }

    // `in` is called at once, `out` after posting, `back` when the user goes back. The cover is a JPEG file.
    static void Load(const Callback<>& out, const Callback<>& in, const Callback<>& back,
                     const std::string& album_id, const std::string& cover);

    // -- For the form ------------------------------------------------------------------------------------
    const std::string& AlbumId() const { return album_id; }
    virtual void OnPosted(const std::string& postId);
    void BackFun();

    void Init() override;

protected:
    void Open(const Callback<>& out, const Callback<>& in, const Callback<>& back,
              const std::string& album_id, const std::string& cover, EnumId message);
    void OnOpenView(EnumId view, const Any& cover);
    void OutFun(); // once
    void Close();

private:
    static inline Ref<UIPostVideoControl> instance;
    Callback<> outAction, backAction;
    std::string album_id;
    Ref<brask::uikit::IView> uIpostView;
};

class UIPostVideoControl2 final : public UIPostVideoControl {
    DESCRIBED(UIPostVideoControl2)

    // `returnAction` gets the post's id if the user wants a film for it; without one `out` is called.
    static void Load(const Callback<>& out, const Callback<>& in, const Callback<>& back,
                     const std::string& album_id, const std::string& cover,
                     const Callback<std::string>& returnAction);

    void OnPosted(const std::string& postId) override;
    void Init() override;

private:
    static inline Ref<UIPostVideoControl2> instance2;
    Callback<std::string> returnAction;
};

class UIPostView : public brask::uikit::BaseView, public Whereabouts {
    DESCRIBED(UIPostView)
    explicit UIPostView(const char* page = "PostVideo/PostVideoForm")
        : BaseView({.mPrefabPath = page, .mRootNodeLayer = UILayer::Popup}) {}

    static Ref<Whereabouts> Current(); // none while no show is being posted
    void Ask(const Callback<>& agreed) override;
    void Leave(const Callback<>& left) override;
    bool IsPlace() const override { return false; }
};
class UIPostView2 final : public UIPostView {
    DESCRIBED(UIPostView2)
    UIPostView2() : UIPostView("PostVideo/PostVideoForm2") {}
};
