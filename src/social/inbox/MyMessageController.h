// MyMessageController: the inbox: everybody who wrote, and all notices. What is pushed to the user, and what other
// pages write to somebody, comes here, once each:
//
//   MyMessageController::GetInstance()->NewsFeed(event_type, message);
//
// Not in use yet: InitMessageAction.
#pragma once

#include "net/http/UntilThere.h"
#include "social/inbox/JsonMessageMineData.h"
#include "ui/mvc/BaseController.h"

class JsonChatDataList;
class JsonChat_User;
class MasterData;
class MyMessageDataModel;
class MyMessageView;

class MyMessageController final : public brask::uikit::BaseController {
    DESCRIBED(MyMessageController)
    using Row = Shared<JsonMessageMineList>;

    static Ref<MyMessageController> GetInstance() { return instance; }
    Ref<MyMessageDataModel> mDataModel;

    void Init() override;
    void InitPageData();          // asks once for the right to show notifications
    bool getViewIsHave() const;   // whether its page is open
    bool getViewUIIsShow() const; // whether that shows, too

    // -- Its rows -------------------------------------------------------------------------------------------------
    // Some of a tab: those that are known, else from the server. `success` gets none where there are none, or none came.
    void RefreshNextPage(int page, int startIndex, int length, MessagePageType source,
                         const Callback<Shared<JsonMessageMineData>>& success);
    void AskForMore(MessagePageType tab,
                    const Callback<bool>& done); // `done` hears false if nothing came
    void Refresh();                              // what is unread, and what became of its rows

    // -- What changes a row -------------------------------------------------------------------------------------------
    void NewsFeed(int event_type, const Shared<JsonChatDataList>& message);
    void NewsInChat(const Shared<JsonChatDataList>& message); // for the open chat, where it is read
    void OnChatShows();                                       // the open chat shows: it is read
    enum Op { Updated, Pinned, Deleted = 3 };                 // Pinned: or let go again
    void NewsFeed(const Row& row, int op);                    // the server has agreed
    void NewsFeed(const MasterData& fan);                     // the user has followed them back
    // What the user wrote to them (isfrom 0), or they to the user (1).
    void NewsFeed(const Shared<JsonChat_User>& user, const std::string& content, int isfrom);

    // -- Pages that make room for another, and come back ---------------------------------------------------------------
    void InitMessageAction() { mMessageAction.clear(); }
    void EnterMessageAction(const Callback<>& openOtherClose, const Callback<>& closeOtherOpen);
    void BackMessageAction();

private:
    void OnOpenView();
    void OnCloseView();
    void OnWritten(const Row& row);
    void OnFollowed(const std::string& whom, const int& follow);
    void AskPage(MessagePageType tab, int page, int size, bool isBusy, const Callback<bool>& done);
    void AskForMore(MessagePageType tab, int page, const Callback<bool>& done);
    void RefreshRows(UntilThere& rows, MessagePageType tab); // asks for those that are known
    void CloseOthers();

    struct MessageAction {
        Callback<> mOpenOtherClose, mCloseOtherOpen;
    };
    std::vector<MessageAction> mMessageAction;
    Ref<MyMessageView> mView;
    Shared<JsonChatDataList> lastNews_; // the server may push it twice
    UntilThere noread_{this}, messages_{this}, notices_{this};

    static inline Ref<MyMessageController> instance;
};
