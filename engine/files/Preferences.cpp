/*
 * Keeps the values as one JSON object in memory and writes it whole, either beside the frames or
 * at once through Save(). A change raises a version number, and the first one since the last save
 * posts a job that hands the text to a worker. Three numbers steer this: version counts changes,
 * saved is what was last handed over, written is what reached the disk. While the file exists but
 * can't be read, changes gather in memory and are laid over the stored values once reading
 * succeeds.
 */
#include "engine/files/Preferences.h"

#include "engine/base/Log.h"
#include "engine/base/MainThread.h"
#include "engine/base/PerWorld.h"
#include "engine/base/Worker.h"
#include "engine/data/Json.h"
#include "engine/files/Files.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <mutex>

namespace engine {

// A full phone has no room for a second file beside the old one: whoever signs out would still be signed in at the next
// start. So the text goes into the blocks that the old one has, in one piece; blanks behind it do no harm.
static bool WriteInPlace(const std::string& path, std::string text) {
    // The unit of st_blocks, whatever block size the file system has.
    constexpr long BlockUnit = 512;
    const int file = ::open(path.c_str(), O_WRONLY | O_CLOEXEC);
    struct stat about{};
    bool isWritten = false;
    // A file of 3000 bytes in 8 such blocks has room for 4096, so a text of 3500 still fits. A
    // longer one is refused before anything is overwritten.
    if (file >= 0 && ::fstat(file, &about) == 0 &&
        long(text.size()) <= std::max(long(about.st_size), long(about.st_blocks) * BlockUnit)) {
        // Blanks cover the rest of a longer old text, which would otherwise stay behind the new
        // one and spoil the JSON.
        text.resize(std::max(text.size(), std::size_t(about.st_size)), ' ');
        isWritten = ::pwrite(file, text.data(), text.size(), 0) == ssize_t(text.size()) &&
                    ::fsync(file) == 0;
    }
    if (file >= 0)
        ::close(file);
    return isWritten;
}

struct Preferences::State : std::enable_shared_from_this<State> {
    explicit State(std::string path) : path(std::move(path)) {}

    void Change() {
        // With version and saved both at 5, the first change posts and makes version 6; the second
        // finds 6 against 5 and only counts. The job holds a weak pointer, since the destructor of
        // Preferences saves by itself.
        if (version++ == saved) // the first change of this frame
            MainThread::Post([weak = weak_from_this()] {
                if (auto state = weak.lock())
                    state->SaveBeside();
            });
    }

    // What is stored, with what was changed since then.
    Json& Values() {
        if (!isRead)
            Read();
        return values;
    }

    void Read() {
        // Only a file that isn't there counts as empty. One that is there but fails to read leaves
        // isRead false, which keeps it from being replaced.
        auto text = Files::Exists(path) ? Files::Read(path) : "{}";
        if (!text) {
            if (!std::exchange(isReported, true))
                Log::Error("the preferences can't be read yet: " + text.error());
            return;
        }
        // Set before parsing: a damaged file is read as far as it ever will be, and the values
        // gathered so far become the new start.
        isRead = true;
        auto stored = Json::Parse(*text);
        if (!stored || !stored->IsObject()) {
            std::string aside = path + ".damaged";
            Log::Error("the preferences are damaged and start anew, the old ones are kept as " +
                       aside + ": " + (stored ? "no JSON object" : stored.error()));
            if (auto moved = Files::Move(path, aside); !moved)
                Log::Error(moved.error());
            return;
        }
        // Stored a=1, b=2 with the changes a=null, c=3 becomes b=2, c=3.
        Json changes = std::exchange(values, *std::move(stored));
        for (const auto& [key, value] : changes.Members())
            if (value.IsNull())
                values.Remove(key);
            else
                values.Set(key, value);
        if (changes.Size() > 0)
            Change();
    }

    void SaveBeside() {
        static Worker worker;
        if (version == saved)
            return;
        // Must come before Values(): if that reads the file only now and merges changes, its
        // Change() has to find both numbers equal to post another save. It also lets the next
        // change post again when reading fails.
        saved = version;
        std::string text = Values().Write();
        if (!isRead)
            return;
        // The worker gets a finished text and never touches the values. The shared pointer keeps
        // the state alive until the job has run, even if the Preferences are gone.
        auto write = [self = shared_from_this(), version = version, text = std::move(text)] {
            return self->Write(version, text).has_value();
        };
        worker.Run(std::move(write));
    }

    // Called by both threads; never puts an older state over a newer one.
    Result<void> Write(long ofVersion, const std::string& text) {
        std::lock_guard lock(mutex);
        // If Save() has written version 8 while version 7 still waits for the worker, 7 is dropped
        // as a success.
        if (ofVersion <= written)
            return {};
        auto result = Files::Write(path, text);
        if (!result && WriteInPlace(path, text))
            result = {};
        // After a failure written stays behind, so a later Save(), also that of the destructor,
        // tries again.
        if (result)
            written = ofVersion;
        else
            Log::Error("preferences are not saved: " + result.error());
        return result;
    }

    const std::string path;
    Json values = Json::Object(); // null where something was deleted before the file could be read
    bool isRead = false, isReported = false;
    long version = 0;
    long saved = 0; // the version last given to Write()

    std::mutex mutex;
    long written = 0;
};

Preferences& Preferences::Default() {
    struct Own : Preferences {
        Own() : Preferences(Files::DataFolder() + "/preferences.json") {}
    };
    static PerWorld<Own> own;
    return *own;
}

Preferences::Preferences(std::string path) : state_(std::make_shared<State>(std::move(path))) {
    state_->Read();
}

Preferences::~Preferences() { (void)Save(); }

Result<void> Preferences::Save() {
    // Values() gives an unreadable file one more chance before the check below. Without any change
    // there is nothing to lose, and Write() skips version 0.
    std::string text = state_->Values().Write();
    if (!state_->isRead && state_->version > 0)
        return Failure("the preferences " + state_->path +
                       " can't be read, so they are not replaced");
    // A job already posted for this frame now finds nothing to do.
    state_->saved = state_->version;
    return state_->Write(state_->version, text);
}

bool Preferences::Has(std::string_view key) const { return !state_->Values()[key].IsNull(); }

std::string Preferences::GetText(std::string_view key, std::string_view fallback) const {
    return state_->Values()[key].AsText(fallback);
}

int Preferences::GetInt(std::string_view key, int fallback) const {
    return state_->Values()[key].AsInt(fallback);
}

float Preferences::GetFloat(std::string_view key, float fallback) const {
    return state_->Values()[key].AsFloat(fallback);
}

void Preferences::Set(std::string_view key, const Json& value) {
    const Json& old = state_->Values()[key];
    // Setting the same value again causes no write. Another kind counts as a change even if the
    // two compare equal.
    if (old.GetKind() == value.GetKind() && old == value)
        return;
    state_->values.Set(key, value);
    state_->Change();
}

void Preferences::SetText(std::string_view key, std::string_view value) { Set(key, value); }
void Preferences::SetInt(std::string_view key, int value) { Set(key, value); }
// As a double, whose digits give the very same float back.
void Preferences::SetFloat(std::string_view key, float value) { Set(key, double(value)); }

void Preferences::Delete(std::string_view key) {
    bool had = state_->Values().Remove(key);
    // It isn't known yet whether the file holds the key, so a null marks it for removal when
    // Read() merges.
    if (!state_->isRead)
        state_->values.Set(key, nullptr);
    if (had || !state_->isRead)
        state_->Change();
}

void Preferences::DeleteAllBut(const std::vector<std::string_view>& starts) {
    Json kept = Json::Object();
    // With no starts nothing matches, so all keys go.
    for (const auto& [key, value] : state_->Values().Members())
        if (std::ranges::any_of(starts, [&](auto start) { return key.starts_with(start); }))
            kept.Set(key, value);
    state_->isRead = true; // what can't be read now is replaced, too
    state_->values = std::move(kept);
    state_->Change();
}

} // namespace engine
