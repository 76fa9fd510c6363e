// MyMessHaoYouController: the page of a private chat; ChatDataModel.h says how it is opened. Another chat that opens
// over it takes its place.
#pragma once

#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseModel.h"
#include "ui/mvc/BaseProxy.h"
#include "ui/mvc/BaseView.h"

class ChatOrigin;

// The chat itself is in ChatDataModel, and its questions in ChatProxy.
class MyMessHaoYouDataModel final : public brask::uikit::BaseModel {
    DESCRIBED(MyMessHaoYouDataModel)
};
class MyMessHaoYouProxy final : public brask::uikit::BaseProxy {
    DESCRIBED(MyMessHaoYouProxy)
};

class MyMessHaoYouView final : public brask::uikit::BaseView {
    DESCRIBED(MyMessHaoYouView)

protected:
    void ParseViewCfgData() override;
};

class MyMessHaoYouController final : public brask::uikit::BaseController {
    DESCRIBED(MyMessHaoYouController)

    static Ref<MyMessHaoYouController> GetInstance() { return instance; }

    void Init() override;
    bool getViewUIIsShow() const; // false also behind somebody's page
    // Takes what happens once the chat closes, for a page that opens over it and calls this when it closes: then the
    // chat has it again, or, if it is gone, it happens.
    Callback<> GetUICloseAction();

private:
    void OnOpenView(const Any& how);
    void OnCloseView();
    void ShowView(bool shows);
    void MarkRead();

    static inline Ref<MyMessHaoYouController> instance;
    Ref<MyMessHaoYouView> mView;
    Shared<ChatOrigin> shown_;
    Callback<> mUICloseAction;
};
