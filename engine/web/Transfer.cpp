/*
 * Runs all web transfers on one thread, which sleeps in libcurl until there is something to do.
 * Start, Stop and GoOn only queue a command and wake it, so they return without waiting for the
 * network. The thread obeys the commands in their order, lets libcurl work and gives each result
 * to its Exchange. Only this thread touches the exchanges and their handles.
 */
#include "engine/web/Transfer.h"

#include "engine/web/Exchange.h"

#include <csignal>
#include <map>
#include <thread>

namespace engine {

struct TransferThread::Loop {
    enum class Command { Start, Stop, GoOn };

    Loop() {
        curl_global_init(CURL_GLOBAL_DEFAULT);
        multi = curl_multi_init();
        // The thread starts last, since Run uses what is set up before.
        thread = std::thread([this] { Run(); });
    }

    void End() {
        ending = true;
        curl_multi_wakeup(multi);
        thread.join();
    }

    void Give(Command command, const std::shared_ptr<Transfer>& transfer) {
        std::lock_guard lock(mutex);
        commands.emplace_back(command, transfer);
        curl_multi_wakeup(multi);
    }

    void Run() {
        sigset_t pipe; // a server that hangs up must not end the program
        sigemptyset(&pipe);
        sigaddset(&pipe, SIGPIPE);
        pthread_sigmask(SIG_BLOCK, &pipe, nullptr);
        while (!ending) {
            ObeyCommands();
            int running = 0, left = 0;
            curl_multi_perform(multi, &running);
            while (CURLMsg* message = curl_multi_info_read(multi, &left))
                if (message->msg == CURLMSG_DONE)
                    Finish(message->easy_handle, message->data.result);
            curl_multi_poll(multi, nullptr, 0, 1000, nullptr);
        }
        // Transfers that still run are dropped here, on their own thread, without a Finish.
        exchanges.clear();
    }

    void ObeyCommands() {
        std::unique_lock lock(mutex);
        // The commands run without the lock: curl_easy_pause may call OnBody at once, which waits
        // for the transfer's lock, while WebFile::Take holds that one as it calls Give. Keeping
        // both would be a deadlock.
        auto given = std::exchange(commands, {});
        lock.unlock();
        for (const auto& [command, transfer] : given) {
            // Stop and GoOn may arrive after the transfer has ended; then nothing is found and
            // they do nothing.
            auto found = exchanges.find(transfer.get());
            if (command == Command::Start)
                exchanges.emplace(transfer.get(), std::make_unique<Exchange>(multi, transfer));
            else if (found != exchanges.end() && command == Command::Stop)
                exchanges.erase(found);
            else if (found != exchanges.end())
                curl_easy_pause(found->second->Handle(), CURLPAUSE_CONT);
        }
    }

    void Finish(CURL* handle, CURLcode result) {
        Transfer* transfer = nullptr;
        curl_easy_getinfo(handle, CURLINFO_PRIVATE, &transfer);
        auto found = exchanges.find(transfer);
        // The exchange must still be there to tell its result; erasing it then destroys `handle`.
        found->second->Finish(result);
        exchanges.erase(found);
    }

    CURLM* multi;
    std::map<Transfer*, std::unique_ptr<Exchange>> exchanges;
    std::mutex mutex;
    std::vector<std::pair<Command, std::shared_ptr<Transfer>>> commands;
    std::atomic<bool> ending = false;
    std::thread thread;
};

TransferThread::Loop& TransferThread::TheLoop() {
    // The thread ends with the program, but what it works on stays: static objects that go later
    // may still stop their requests.
    static auto* loop = new Loop;
    static struct AtEnd {
        ~AtEnd() { loop->End(); }
    } atEnd;
    return *loop;
}

void TransferThread::Start(const std::shared_ptr<Transfer>& transfer) {
    TheLoop().Give(Loop::Command::Start, transfer);
}
void TransferThread::Stop(const std::shared_ptr<Transfer>& transfer) {
    TheLoop().Give(Loop::Command::Stop, transfer);
}
void TransferThread::GoOn(const std::shared_ptr<Transfer>& transfer) {
    TheLoop().Give(Loop::Command::GoOn, transfer);
}

} // namespace engine
