#include "tests/LocalServer.h"

#include "engine/web/OwnServers.h"
#include "engine/web/WebRequest.h"

#include <fcntl.h>
#include <filesystem>
#include <spawn.h>
#include <stdexcept>
#include <sys/wait.h>
#include <unistd.h>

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
    if (::pipe2(toServer, O_CLOEXEC) != 0 || ::pipe2(fromServer, O_CLOEXEC) != 0)
        throw std::runtime_error("no pipes for the local server");
    std::string program = Program();
    std::vector<char*> arguments = {program.data()};
    for (const std::string& option : options)
        arguments.push_back(const_cast<char*>(option.c_str()));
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
    if (failure == 0)
        web_ = ReadLine(fromServer[0]);
    ::close(fromServer[0]);
    if (web_.empty())
        throw std::runtime_error("the local server doesn't start: " + program);
    engine::OwnServers::Add(web_);
}

LocalServer::~LocalServer() {
    ::close(input_);
    ::waitpid(process_, nullptr, 0);
}

void LocalServer::Make(const std::string& path, const std::string& trouble) const {
    auto request = engine::WebRequest::Make("POST", web_ + "/trouble/" + path, trouble,
                                            "application/x-www-form-urlencoded");
    request->SendAndWait();
    if (!request->Succeeded())
        throw std::runtime_error(request->Error());
}
