// Api: the fixture of tests that ask the API: a server that answers as the test says, and a user who
// is signed in.
#pragma once

#include "config/account/MainAccountData.h"
#include "engine/base/MainThread.h"
#include "engine/web/WebRequest.h"
#include "net/http/PROTOCOLS.h"
#include "tasks/Deeds.h"
#include "tasks/TaskFunModel.h"
#include "tests/Await.h"
#include "tests/ui/UiRoots.h"
#include "tests/web/TestServer.h"

#include <atomic>

class Api : public UiRoots {
protected:
    Api() {
        // Tasks would tell the server of each deed, and take answers that are meant for others.
        Watcher::Off(Deeds::Done, {&TaskFunModel::Count});
        engine::BuildTemplate("UI/Common/UILoading", At("UGUI/UILayerSys"));
        *PROTOCOLS::URL = server_.Address("/api/");
        MainAccountData::Instance() = Create<MainAccountData>();
        MainAccountData::Instance()->token = "secret";
        MainAccountData::Instance()->userBase->user_id = "7";
        MainAccountData::Instance()->userBase->jb = 50;
        MainAccountData::Instance()->userBase->zs = 10;
    }
    ~Api() override { isOver_ = true; }

    // Answers come in their order, the last again and again. "-" is a broken connection; one that begins with "HTTP" has its
    // own headers.
    std::vector<std::string> answers = {R"({"code": "0"})"};
    std::vector<TestServer::Question> questions; // that came by the last frame
    std::chrono::milliseconds delay{0};          // of each answer
    std::atomic<bool> holds = false;             // no answer comes until it is false again

    // Until each question has its answer, and what follows from that is there.
    static void AwaitAnswers() {
        Await([] { return !engine::WebRequest::IsAnyUnderWay(); });
        Run(0.1);
    }
    static bool IsBusy() {
        return bool(Node::FindInWorld("UGUI/UILayerSys/UILoading/ColliderMask"));
    }

private:
    // On a thread of the server. What the test looks at changes only within its frames.
    std::string Answer(const TestServer::Question& question) {
        struct Chosen {
            std::atomic<bool> isThere = false;
            std::string text;
            std::chrono::milliseconds delay;
        };
        auto reply = std::make_shared<Chosen>();
        engine::MainThread::Post([=, this] {
            reply->text = answers.at(std::min(questions.size(), answers.size() - 1));
            reply->delay = delay;
            questions.push_back(question);
            reply->isThere = true;
        });
        while (!reply->isThere || holds) {
            if (isOver_)
                return TestServer::HangUp;
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        std::this_thread::sleep_for(reply->delay);
        if (reply->text.starts_with("HTTP"))
            return reply->text;
        return reply->text == "-" ? "HTTP/1.1 200 OK\r\nContent-Length: 9\r\n\r\n{"
                                  : TestServer::Ok(reply->text);
    }

    std::atomic<bool> isOver_ = false;
    TestServer server_{[this](const TestServer::Question& question) { return Answer(question); }};
};
