// MyMessHaoYouController: the page of a private chat; ChatDataModel.h says how it is opened. Another chat that opens
// over it takes its place.
#pragma once

#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseModel.h"
#include "ui/mvc/BaseProxy.h"
#include "ui/mvc/BaseView.h"

class ChatOrigin;

// Empty: the chat itself is in ChatDataModel, and its requests in ChatProxy.
class MyMessHaoYouDataModel final : public brask::uikit::BaseModel {
    DESCRIBED(MyMessHaoYouDataModel)
};
class MyMessHaoYouProxy final : public brask::uikit::BaseProxy {
    DESCRIBED(MyMessHaoYouProxy)
};

class MyMessHaoYouView final : public brask::uikit::BaseView {
    DESCRIBED(MyMessHaoYouView)
    MyMessHaoYouView()
        : BaseView({.mPrefabPath = "MyMessage/MyMessHaoYou/UIMyMessHaoYou",
                    .mRootNodeLayer = UILayer::Popup,
                    .mCanvasSortLayer = UISortLayerEnum::SortLayer2}) {}
};

class MyMessHaoYouController final : public brask::uikit::BaseController {
    DESCRIBED(MyMessHaoYouController)

    static Ref<MyMessHaoYouController> GetInstance() { return instance; }

    void Init() override;
    bool getViewUIIsShow() const; // false also behind another page, such as the album
    bool IsChattingWith(const std::string& userId) const;
    void OnCame(); // its newest lines show
    // For a page that opens over the chat and calls this when it closes: if another chat has taken its place meanwhile,
    // it opens again.
    Callback<> GetUICloseAction();

private:
    void OnOpenView(const Any& how);
    void OnCloseView();
    void OnEnd();
    void MarkRead();

    static inline Ref<MyMessHaoYouController> instance;
    Ref<MyMessHaoYouView> mView;
    Shared<ChatOrigin> shown_;
    bool hasCome_ = false;
    Callback<> mUICloseAction;
};
