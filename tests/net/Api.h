// Api: the fixture of tests that ask the API: a server that answers as the test says, and a user who
// is signed in.
#pragma once

#include "config/account/MainAccountData.h"
#include "net/http/PROTOCOLS.h"
#include "tests/Await.h"
#include "tests/ui/UiRoots.h"
#include "tests/web/TestServer.h"

#include <atomic>
#include <mutex>

// They come while the test looks at them.
class Questions : public std::vector<TestServer::Question> {
public:
    Questions() { reserve(10000); }
    void clear() {
        std::lock_guard held(lock);
        vector::clear();
    }
    std::mutex lock;
};

class Api : public UiRoots {
protected:
    Api() {
        engine::BuildTemplate("UI/Common/UILoading", At("UGUI/UILayerSys"));
        *PROTOCOLS::URL = server_.Address("/api/");
        MainAccountData::Instance() = Create<MainAccountData>();
        MainAccountData::Instance()->token = "secret";
        MainAccountData::Instance()->userBase->user_id = "7";
        MainAccountData::Instance()->userBase->jb = 50;
        MainAccountData::Instance()->userBase->zs = 10;
    }
    ~Api() override { holds = false; }

    // Answers come in their order, the last again and again. "-" is a broken connection.
    std::vector<std::string> answers = {R"({"code": "0"})"};
    Questions questions;
    std::chrono::milliseconds delay{0}; // of each answer
    std::atomic<bool> holds = false;    // no answer comes until it is false again

    static bool IsBusy() {
        return bool(Node::FindInWorld("UGUI/UILayerSys/UILoading/ColliderMask"));
    }

private:
    TestServer server_{[this](const TestServer::Question& question) {
        std::unique_lock lock(questions.lock);
        std::string answer = answers[std::min(questions.size(), answers.size() - 1)];
        questions.push_back(question);
        lock.unlock();
        std::this_thread::sleep_for(delay);
        while (holds)
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        return answer == "-" ? "HTTP/1.1 200 OK\r\nContent-Length: 9\r\n\r\n{"
                             : TestServer::Ok(answer);
    }};
};
