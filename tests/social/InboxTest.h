// InboxTest: the fixture of tests with the inbox, at a server that answers as they say.
#pragma once

#include "chat/messages/JsonChatDataList.h"
#include "social/inbox/MyMessageController.h"
#include "social/inbox/MyMessageDataModel.h"
#include "tests/net/Api.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"

using brask::uikit::Emvc;
using enum MessagePageType;
using enum MessageMineType;

// Written as "Ada Ben*": the star is for pinned rows.
class InboxTest : public Api {
protected:
    // The controllers have to be registered and inited before the inbox is fetched; `model` is
    // then taken from that same inbox, so a test sees in it what `inbox` has loaded.
    InboxTest() {
        for (auto id : {EnumUIController::MyMessageController, EnumUIController::ChatController,
                        EnumUIController::MyMessageOperateController})
            Emvc::Inst()->ControllerMgr()->RegistAndInit(id, EnumName(id));
        inbox = MyMessageController::GetInstance();
        model = inbox->mDataModel;
    }

    // The star sets `sort` and is cut from the id but stays in the title: "Ada*" gives user_id
    // "Ada", title "Ada*" and sort 1, so tests look the row up as "Ada".
    static Json Row(const std::string& name, int noread = 0, int time = 100) {
        bool isPinned = name.ends_with('*');
        return Json::Object({{"type", int(HaoYou)},
                             {"user_id", name.substr(0, name.size() - isPinned)},
                             {"title", name},
                             {"sort", int(isPinned)},
                             {"create_time", time},
                             {"noread", noread}});
    }
    // `total` is apart from the number of rows, so that a page can claim that more rows follow:
    // Answer(1, 45, Numbers(1, 20)) has 20 rows of 45.
    static std::string Answer(int page, int total, const std::vector<Json>& rows) {
        Json list = Json::Array();
        for (const Json& row : rows)
            list.Append(row);
        return Json::Object(
                   {{"code", "0"},
                    {"message_list", Json::Object({{"page", page},
                                                   {"pageSize", MyMessageDataModel::PageSize},
                                                   {"total", total},
                                                   {"list", list}})}})
            .Write();
    }
    // `first` to `last` of a long list.
    static std::vector<Json> Numbers(int first, int last) {
        std::vector<Json> rows;
        for (int i = first; i <= last; ++i)
            rows.push_back(Row("u" + ToText(i)));
        return rows;
    }

    // The new answer takes the place of the first one, so `answers` must hold one beforehand; if
    // it were empty, the erase would remove the very answer just added. A `total` of 0 stands for
    // the number of rows.
    void Load(const std::vector<Json>& rows, int total = 0) {
        answers.push_back(Answer(1, total ? total : int(rows.size()), rows));
        answers.erase(answers.begin());
        questions.clear();
        AskForMore();
    }
    bool AskForMore() {
        // Empty until the callback has run, which tells an answer of false from none yet. The
        // callback writes to this local, hence the wait before returning.
        std::optional<bool> came;
        inbox->AskForMore(Messages, {inbox.Get(), [&](bool it) { came = it; }});
        Await([&] { return came.has_value(); });
        return *came;
    }
    // The star comes from the row's `sort` here, not from its title: a pinned Ada before Ben reads
    // "Ada* Ben".
    std::string Order() const {
        std::string names;
        for (const auto& row : model->Rows(Messages))
            names += (names.empty() ? "" : " ") + row->user_id + (row->sort ? "*" : "");
        return names;
    }
    auto Find(const std::string& user) const { return model->Find(int(HaoYou), user); }

    // The id is made of user and words, so the same words from the same user give two messages
    // with one id.
    static Shared<JsonChatDataList> From(const std::string& user, const std::string& words,
                                         int time = 200) {
        auto message = Create<JsonChatDataList>();
        message->message_id = user + words;
        message->content = words;
        message->create_time = time;
        message->isfrom = 1;
        message->master = Create<JsonChat_Master>();
        message->master->user_id = user;
        message->master->nickname = user;
        return message;
    }

    Ref<MyMessageController> inbox;
    Ref<MyMessageDataModel> model;
};
