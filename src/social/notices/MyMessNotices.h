// MyMessNotices: the lists behind the inbox's rows: followers and whom one follows, visitors, what people did with
// one's posts, messages of strangers, and news with rewards. What they share is in NoticesController.h.
#pragma once

#include "social/notices/NoticesController.h"

class RoomData;

// -- Who follows the user, and whom they follow -------------------------------------------------------------

class MyMessFenSiDataModel final : public NoticesDataModel {
    DESCRIBED(MyMessFenSiDataModel)
    enum Kind { Followers, Followed };
};
class MyMessFenSiProxy final : public NoticesProxy {
    DESCRIBED(MyMessFenSiProxy)
    MyMessFenSiProxy();

protected:
    Pages::List ListOf(int kind) const override;
};
class MyMessFenSiView final : public NoticesView {
    DESCRIBED(MyMessFenSiView)
    MyMessFenSiView();
    void OnCreate() override;
    void ShowCount(); // of followers
};
class MyMessFenSiController final : public NoticesController {
    DESCRIBED(MyMessFenSiController)
    void Init() override;

private:
    void OnChanged() override;
    Shared<NoticeData> Read(const Json& row) const override;
};

// -- Who came by --------------------------------------------------------------------------------------------

class MyMessLaiFangDataModel final : public NoticesDataModel {
    DESCRIBED(MyMessLaiFangDataModel)
};
class MyMessLaiFangProxy final : public NoticesProxy {
    DESCRIBED(MyMessLaiFangProxy)
    MyMessLaiFangProxy();
};
class MyMessLaiFangView final : public NoticesView {
    DESCRIBED(MyMessLaiFangView)
    MyMessLaiFangView();
};
class MyMessLaiFangController final : public NoticesController {
    DESCRIBED(MyMessLaiFangController)
    void Init() override;
};

// -- What people did with one's posts -----------------------------------------------------------------------

ENUM(MessageMine_HuDongType, AiTe = 1, DongTai, PingLun, HuFu) // named, liked, commented, answered

class MyMessHuDongDataModel final : public NoticesDataModel {
    DESCRIBED(MyMessHuDongDataModel)
};
class MyMessHuDongProxy final : public NoticesProxy {
    DESCRIBED(MyMessHuDongProxy)
    MyMessHuDongProxy();
};
class MyMessHuDongView final : public NoticesView {
    DESCRIBED(MyMessHuDongView)
    MyMessHuDongView();
};
class MyMessHuDongController final : public NoticesController {
    DESCRIBED(MyMessHuDongController)
    void Init() override;
};

// -- Who wrote without being followed -----------------------------------------------------------------------

class MyMessMoShengRenDataModel final : public NoticesDataModel {
    DESCRIBED(MyMessMoShengRenDataModel)
};
class MyMessMoShengRenProxy final : public NoticesProxy {
    DESCRIBED(MyMessMoShengRenProxy)
    MyMessMoShengRenProxy();
};
class MyMessMoShengRenView final : public NoticesView {
    DESCRIBED(MyMessMoShengRenView)
    MyMessMoShengRenView();
    void OnCreate() override;
    void OnHide() override;
    void ShowClear(); // the button, as long as there is something to clear
};
class MyMessMoShengRenController final : public NoticesController {
    DESCRIBED(MyMessMoShengRenController)

    static Ref<MyMessMoShengRenController> GetInstance() { return instance; }

    void Init() override;
    void SetChatData(const MasterData& whom); // opens the chat with them
    void AskToClear();

private:
    void OnClosed() override;
    void OnChanged() override;
    void Clear(const bool& isSure);

    static inline Ref<MyMessMoShengRenController> instance;
};

// -- News of the world: events, rooms, rewards --------------------------------------------------------------

class MyMessGongNengDataModel final : public NoticesDataModel {
    DESCRIBED(MyMessGongNengDataModel)

    void SetGuanFangType(int type); // before the page is opened; one of another kind closes
    int mType = 0; // a MessageMineType: HuoDong, XiTong or GongNeng, which brings rewards
};
class MyMessGongNengProxy final : public NoticesProxy {
    DESCRIBED(MyMessGongNengProxy)
    MyMessGongNengProxy();

protected:
    Pages::List ListOf(int kind) const override { return {path_, {{"type", kind}}, list_}; }
};
class MyMessGongNengView final : public NoticesView {
    DESCRIBED(MyMessGongNengView)
    MyMessGongNengView();
    void OnCreate() override;
    void ShowTake(); // the button, as long as there is something to take
};
class MyMessGongNengController final : public NoticesController {
    DESCRIBED(MyMessGongNengController)

    static Ref<MyMessGongNengController> GetInstance() { return instance; }

    void Init() override;
    int Kind() const;                            // of the open page
    void Open(const Shared<NoticeData>& notice); // where it leads
    void OpenPost(const std::string& extend);    // a toast if it is gone
    void TakeAll();

private:
    void Take(const Shared<NoticeData>& notice);
    void OnTaken(const Json& reply);
    void OnRefused(const Json& refusal);
    void OpenRoom(const Shared<RoomData>& room);
    void ShowAgain();
    void OnClosed() override;
    void OnChanged() override;

    static inline Ref<MyMessGongNengController> instance;
};
