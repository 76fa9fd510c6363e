// The other apps of the device: on a desktop its dialogs, its browser and its folder of pictures.
#include "engine/base/Log.h"
#include "engine/base/MainThread.h"
#include "engine/base/Text.h"
#include "engine/base/Worker.h"
#include "engine/device/Device.h"
#include "engine/files/Files.h"
#include "engine/gfx/Window.h"

#include <fcntl.h>
#include <filesystem>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

namespace engine {

namespace {

// What a program writes until it ends; "" when it cannot be started or fails.
std::string OutputOf(const std::vector<std::string>& command) {
    int ends[2];
    // O_CLOEXEC keeps both ends out of programs started elsewhere. The copy that adddup2 puts on
    // the child's standard output doesn't carry the flag and stays open there.
    if (::pipe2(ends, O_CLOEXEC) != 0)
        return {};
    posix_spawn_file_actions_t actions;
    ::posix_spawn_file_actions_init(&actions);
    ::posix_spawn_file_actions_adddup2(&actions, ends[1], STDOUT_FILENO);
    // Points into the strings of `command`, which must not change until the program has started.
    // No shell is involved, so spaces and quotes in an argument need no escaping.
    std::vector<char*> arguments;
    for (const std::string& argument : command)
        arguments.push_back(const_cast<char*>(argument.c_str()));
    // The argument list has no count; a null pointer ends it.
    arguments.push_back(nullptr);
    pid_t child = 0;
    int started =
        ::posix_spawnp(&child, arguments[0], &actions, nullptr, arguments.data(), environ);
    ::posix_spawn_file_actions_destroy(&actions);
    ::close(ends[1]);

    // Our copy of the writing end is closed by now. Were it open, the read below would never see
    // the end of the output.
    std::string output;
    char block[4096];
    // Reads to the end before waiting. The other way round, a program that fills the pipe would
    // block and never exit.
    for (ssize_t got; started == 0 && (got = ::read(ends[0], block, sizeof block)) > 0;)
        output.append(block, got);
    ::close(ends[0]);
    // Starts as a failure, so a program that could not be started gives "" like one that ends with
    // an error or by a signal.
    int status = 1;
    if (started == 0)
        ::waitpid(child, &status, 0);
    return status == 0 ? output : std::string();
}

// Programs run here because OutputOf blocks until they end, and a dialog may stay open for as long
// as the user likes.
Worker& DialogWorker() {
    static Worker worker;
    return worker;
}

// Even an answer known at once is posted, so callers get it after their own call has returned, as
// with a real dialog.
void AnswerLater(const std::string& path, const Callback<std::string>& done) {
    MainThread::Post([path, done] { done(path); });
}

} // namespace

bool Device::Share(const std::string& text) {
    Pretend().shared.push_back(text);
    SetClipboard(text); // from there it goes into any other app
    return false;
}

void Device::OpenAddress(const std::string& address) {
    if (!address.starts_with("http://") && !address.starts_with("https://")) {
        Log::Warning("only web pages are opened in the browser");
        return;
    }
    // The address is captured by value, as the worker may use it after this call has returned.
    if (Window::HasDisplay())
        DialogWorker().Run([=] { return OutputOf({"xdg-open", address}); });
}

// It outlives the world: that one begins anew when its user signs out.
static std::string openingLink;

// Holds one link only: a second one that comes before TakeLink replaces the first.
void Device::OpenedBy(std::string link) { openingLink = std::move(link); }
std::string Device::TakeLink() { return std::exchange(openingLink, ""); }

void Device::PickPicture(const std::string& title, const Callback<std::string>& done) {
    // A pretended picture goes first; without one, PickFile may still answer with the pretended
    // file.
    if (Pretend().pickedPicture)
        return AnswerLater(*Pretend().pickedPicture, done);
    PickFile({FileDialog::Use::Open, title, "*.png *.jpg *.jpeg *.webp", ""}, done);
}

void Device::PickFile(const FileDialog& dialog, const Callback<std::string>& done) {
    // Without a display the answer is "", the same as when the user cancels.
    if (Pretend().pickedFile || !Window::HasDisplay())
        return AnswerLater(Pretend().pickedFile.value_or(""), done);
    std::vector<std::string> command = {"zenity", "--file-selection", "--title=" + dialog.title,
                                        "--filename=" + dialog.start};
    if (!dialog.filter.empty())
        command.push_back("--file-filter=" + dialog.filter);
    if (dialog.use == FileDialog::Use::Save)
        command.insert(command.end(), {"--save", "--confirm-overwrite"});
    // zenity ends the path with a line break, which Trim removes along with other outer blanks.
    DialogWorker().Run([command] { return std::string(Trim(OutputOf(command))); }, done);
}

void Device::TakePhoto(const Callback<std::string>& done) {
    AnswerLater(Pretend().takenPhoto.value_or(""), done);
}

// As on phones, another picture of that name stays.
static Result<void> AddPicture(const std::filesystem::path& path, const std::string& bytes) {
    auto free = path;
    // If "cat.png" holds another picture, "cat (2).png" is tried, then "cat (3).png". A file with
    // the same bytes ends the search, so saving a picture twice makes no second copy. The names
    // build on `path`, not `free`, or the numbers would pile up.
    for (int count = 2; Files::Exists(free) && Files::Read(free) != bytes; ++count)
        free.replace_filename(path.stem().string() + " (" + std::to_string(count) + ")" +
                              path.extension().string());
    return Files::Write(free, bytes);
}

void Device::SaveToGallery(const std::string& album, const std::string& name, std::string bytes,
                           const Callback<bool>& done) {
    const char* home = std::getenv("HOME");
    std::string pictures =
        Pretend().galleryFolder.value_or(std::string(home ? home : "") + "/Pictures");
    // Checks album and name together, so neither can lead out of the folder of pictures.
    auto path = Files::Below(pictures, album + "/" + name);
    if (!path) {
        Log::Warning(path.error());
        MainThread::Post([done] { done(false); });
        return;
    }
    static Worker worker; // one after the other, so that each sees the names of those before
    // The caller hears only whether it worked; the reason goes to the log.
    auto written = [done](const Result<void>& written) {
        if (!written)
            Log::Warning(written.error());
        done(written.has_value());
    };
    // The worker gets its own path and the moved bytes, so nothing refers to this call's variables
    // once it returns.
    worker.Run([path = *path, bytes = std::move(bytes)] { return AddPicture(path, bytes); },
               Callback<Result<void>>(written));
}

} // namespace engine
