/*
 * Runs the server as a child process that is steered through its standard input. The constructor
 * reads the web address from the first line the child prints, then adds the input to a list shared
 * by all instances. TimePasses writes the passed milliseconds to each input in that list, and
 * KeepUp looks at how many of those bytes are still unread. Closing the input tells the child to
 * end.
 */
#include "tests/LocalServer.h"

#include "engine/web/OwnServers.h"
#include "engine/web/WebRequest.h"

#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <fcntl.h>
#include <filesystem>
#include <spawn.h>
#include <stdexcept>
#include <sys/ioctl.h>
#include <sys/wait.h>
#include <unistd.h>

static std::vector<int> inputs; // of all that run

static std::string ReadLine(int file) {
    std::string line;
    for (char c; ::read(file, &c, 1) == 1 && c != '\n';)
        line += c;
    return line;
}

// ./test puts a copy beside each running test program.
static std::string Program() {
    namespace fs = std::filesystem;
    fs::path tests = fs::read_symlink("/proc/self/exe");
    fs::path own = tests.string() + ".localserver";
    return fs::exists(own) ? own : tests.parent_path() / "localserver";
}

LocalServer::LocalServer(const std::vector<std::string>& options) {
    int toServer[2], fromServer[2];
    // Close-on-exec keeps these ends out of servers started later. One that inherited this input
    // would hold it open, and the destructor would wait for an end that never comes. The copies
    // made by dup2 below don't carry the flag.
    if (::pipe2(toServer, O_CLOEXEC) != 0 || ::pipe2(fromServer, O_CLOEXEC) != 0)
        throw std::runtime_error("no pipes for the local server");
    const std::string program = Program();
    std::vector<std::string> words{program, "--clock", "told"};
    words.insert(words.end(), options.begin(), options.end());
    if (const char* manners = std::getenv("MANNERS"))
        words.insert(words.end(), {"--manners", manners});
    // These point into the strings of words, which must not change until the child is spawned.
    std::vector<char*> arguments;
    for (std::string& word : words)
        arguments.push_back(word.data());
    arguments.push_back(nullptr);

    posix_spawn_file_actions_t files;
    ::posix_spawn_file_actions_init(&files);
    ::posix_spawn_file_actions_adddup2(&files, toServer[0], STDIN_FILENO);
    ::posix_spawn_file_actions_adddup2(&files, fromServer[1], STDOUT_FILENO);
    int failure =
        ::posix_spawn(&process_, program.c_str(), &files, nullptr, arguments.data(), environ);
    ::posix_spawn_file_actions_destroy(&files);
    ::close(toServer[0]);
    ::close(fromServer[1]);
    input_ = toServer[1];
    // The parent's copy of the writing end is closed by now, so a child that dies without a word
    // gives an empty line instead of blocking the read.
    if (failure == 0)
        web_ = ReadLine(fromServer[0]);
    ::close(fromServer[0]);
    if (web_.empty())
        throw std::runtime_error("the local server doesn't start: " + program);
    engine::OwnServers::Add(web_);
    inputs.push_back(input_);
}

LocalServer::~LocalServer() {
    // Taken off the list first, so that TimePasses doesn't write to a closed pipe.
    std::erase(inputs, input_);
    ::close(input_);
    ::waitpid(process_, nullptr, 0);
}

double LocalServer::TimePasses() {
    using namespace std::chrono;
    static steady_clock::time_point last;
    static double told = 0, passed = 0; // in milliseconds
    const auto now = steady_clock::now();
    // On the first call last is still the clock's zero, and the cap turns that huge difference
    // into 20 ms.
    const double frame = std::min(duration<double, std::milli>(now - last).count(), 20.);
    last = now;
    passed += frame;
    // Only whole milliseconds are sent and the rest is carried over: two frames of 16.6 send 16
    // and then 17, as 33.2 - 16 is 17.2. With the cap above, the number fits into one byte.
    const char milliseconds = char(passed - told);
    told += milliseconds;
    for (int input : inputs)
        if (::write(input, &milliseconds, 1) != 1)
            throw std::runtime_error("the local server has ended");
    return frame / 1000;
}

bool LocalServer::KeepUp() {
    constexpr int frames = 10;
    // One byte is one frame, so 10 unread bytes mean a server is 10 frames behind. A failed query
    // counts as keeping up, and so does having no server at all.
    return std::ranges::all_of(inputs, [](int input) {
        int unread = 0;
        return ::ioctl(input, FIONREAD, &unread) != 0 || unread < frames;
    });
}

void LocalServer::Make(const std::string& path, const std::string& trouble) const {
    auto request = engine::WebRequest::Make("POST", web_ + "/trouble/" + path, trouble,
                                            "application/x-www-form-urlencoded");
    request->SendAndWait();
    if (!request->Succeeded())
        throw std::runtime_error(request->Error());
}
