// CommonGetController: tells the user what they have got. One page shows it all: what comes while it is open takes the
// place of what it showed.
//
//   Watcher::Dispatch(MessageTypes::Open_CommonGet_Reward, reward, Callback<>());
#pragma once

#include "ui/mvc/BaseController.h"

class CommonGetView;
class RewardData;

class CommonGetController final : public brask::uikit::BaseController {
    DESCRIBED(CommonGetController)

    static Ref<CommonGetController> GetInstance() { return instance; }
    static bool IsOpen();

    void Init() override;

    // Goods: a list of GoodsSaveData, or of ids as std::string. `confirm` and `close` run after their tap.
    void OnOpenView(const Any& goods);
    void Open(const Any& goods, const Callback<>& confirm);
    void Open_Shop(const Any& goods, const Callback<>& confirm);
    void Open_Shop2(const Any& goods, const Callback<>& close);
    void Open_Reward(const Shared<RewardData>& reward, const Callback<>& confirm);
    void Close();
    void OnCloseView() { Close(); }

private:
    Ref<CommonGetView> Page(); // opened unless it is

    static inline Ref<CommonGetController> instance;
    Ref<CommonGetView> mView;
};
