// MyMessageView: the inbox's page, behind the hub's tab for messages, and what is on it.
#pragma once

#include "engine/scene/Tween.h"
#include "social/inbox/JsonMessageMineData.h"
#include "ui/lists/GrowingList.h"
#include "ui/mvc/BaseView.h"

namespace engine {
class Badge;
class Label;
class Picture;
} // namespace engine

class MyMessageView final : public brask::uikit::BaseView {
    DESCRIBED(MyMessageView)
    MyMessageView()
        : BaseView({.mPrefabPath = "MyMessage/UIMyMessage",
                    .mCanvasSortLayer = UISortLayerEnum::SortLayer2}) {}

    void ClearMyMessageOperate(); // closes the lists that its rows have opened
    bool getUIIsShow() const;
};

// The page: who one is, and the two lists beside each other.
class UIMyMessageView final : public Behaviour {
    DESCRIBED(UIMyMessageView)

    void ShowMessages(bool show); // shows the messages, or the notices
    void Btn_Me();
    void Btn_AddUser();

protected:
    void Enabled() override;
    void Disabled() override;

private:
    void MessageNoreadUpdate(const int& messages, const int& notifications);
    void ShowUser();

    Ref<engine::Picture> Me;
    Ref<engine::Label> Name, City;
    Ref<engine::Badge> NewMessages, NewNotices;
    Ref<Node> Messages, Notices;
    engine::Tween slide_;
};

class UIMyMessageList final : public GrowingList {
    DESCRIBED(UIMyMessageList)

protected:
    void Enabled() override;
    void Disabled() override;
    int Count() const override;
    bool IsComplete() const override;
    void Ask(const Callback<bool>& done) override;
    void ShowRow(const Ref<engine::ListRow>& row, int index) override;
    std::string ThingAt(int index) const override;

private:
    void OnChanged();

    MessagePageType tab = MessagePageType::Messages; // from the template
};
