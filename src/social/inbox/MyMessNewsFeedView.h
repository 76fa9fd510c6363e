// MyMessNewsFeedView: lets banners with news come down over everything else. Each stays a while, or until a finger
// pushes it up; one that comes later lies on top.
#pragma once

#include "engine/input/PointerEvent.h"
#include "engine/scene/Tween.h"
#include "ui/mvc/BaseView.h"

namespace engine {
class Button;
class Label;
class Picture;
} // namespace engine
class JsonChatDataList;

class MyMessNewsFeedView final : public brask::uikit::BaseView {
    DESCRIBED(MyMessNewsFeedView)
    MyMessNewsFeedView()
        : BaseView({.mPrefabPath = "MyMessage/MyMessNewsFeed/UIMyMessNewsFeed",
                    .mRootNodeLayer = UILayer::Guide,
                    .mCanvasSortLayer = UISortLayerEnum::SortLayer2}) {}

    void NewsFeed(const Shared<JsonChatDataList>& news);
    static bool IsBuilding(); // the user, who isn't to be disturbed then
};

// What one banner says, and where its button leads. Without a button, a tap anywhere leads there.
struct NewsBanner {
    static constexpr float Long = 10; // seconds, of invitations; they can be closed earlier

    std::string name, words;
    std::string head, room; // the picture of somebody, or of a room
    std::string user;       // whose head it is
    std::string kind;       // of news; of those about rooms and tasks, with which
    const char* button = "";
    bool isFollower = false; // whom the user may follow back
    float stays = 3;         // seconds; 0: until it is tapped
    std::function<void()> go;

    // None: it isn't worth one now.
    static std::optional<NewsBanner> Of(const JsonChatDataList& news);
    static bool Invites(const JsonChatDataList& news); // into a room
};

class UIMyMessNewsFeedItem final : public Behaviour, public engine::PointerHandler {
    DESCRIBED(UIMyMessNewsFeedItem)

    void OnShow(const NewsBanner& banner);
    bool Renew(const NewsBanner& banner); // changes in place, since a finger may be on its button
    void Btn_ClickFun();
    void Btn_All(); // a tap beside the button
    void UITweenBack();
    bool Stays() const { return banner_.stays == 0; }
    // From the same person, with the same button.
    bool IsOlderThan(const NewsBanner& news) const {
        return !news.user.empty() && banner_.user == news.user &&
               std::string_view(banner_.button) == news.button;
    }

    void OnBeginDrag(const engine::PointerEvent&) override { pushed_ = 0; }
    void OnDrag(const engine::PointerEvent& event) override;

protected:
    void Created() override;

private:
    void OnFollowed(const std::string& userId, const int& follow);
    void AskWhoBegan();
    void Fill(const NewsBanner& banner);
    Routine IECome();
    void Stay();
    bool WouldHideAQuestion() const;
    void SlideTo(float up, float seconds, const Callback<>& then);

    NewsBanner banner_;
    engine::Tween slide_, wait_;
    float pushed_ = 0;     // how far a finger has pushed it up
    bool mIsTween = false; // it slides away
    Ref<engine::Picture> Head, Room;
    Ref<engine::Label> Name, Words, ButtonText;
    Ref<Node> Action, Close;
};

class UIMyMessNewsFeed final : public Behaviour {
    DESCRIBED(UIMyMessNewsFeed)

    void ShowAllList(const Shared<JsonChatDataList>& news);

private:
    Ref<Node> Item;
    Ref<UIMyMessNewsFeedItem> mGuideItemPrefab; // the guide's, beside which no other one comes
};
