// PTKEnterView: the panel over a show in the hall: whose it is, into the studio to perform it, a gift for them, and back
// into the feed. UIPTKEnterEffect tells it about the show.
#pragma once

#include "ui/mvc/BaseView.h"

namespace engine {
class Label;
class Picture;
} // namespace engine
class MasterData;

class UIPKGEnterView final : public brask::uikit::BaseView {
    DESCRIBED(UIPKGEnterView)
    UIPKGEnterView() : BaseView({.mPrefabPath = "PTK/UIPTKEnter"}) {}
};

class PTKEnterView final : public Behaviour {
    DESCRIBED(PTKEnterView)

    void EnterFun();      // into the studio
    void OutFun_Change(); // back
    void GiftFun();

protected:
    void Created() override;

private:
    void RoleFresh(const std::string& uid, const std::string& playingalbum,
                   const std::string& uidName, const std::string& playingiconUrl);
    void RoleChange(const Shared<MasterData>& master);
    void SetEnterAction(const Callback<>& out, const Callback<>& in, const Callback<>& back);
    void Show(const bool& shows) { ThisNode().SetActive(shows); }
    void CloseView();
    static void OutFun(); // when the studio was left

    std::string uid, playingalbum; // the author and the show
    Callback<> infun;
    Shared<MasterData> otherData;

    // From the template.
    Ref<engine::Picture> icon;
    Ref<engine::Label> name;
    Ref<Node> bg, gift;
};
