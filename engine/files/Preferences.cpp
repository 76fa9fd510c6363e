#include "engine/files/Preferences.h"

#include "engine/base/Log.h"
#include "engine/base/MainThread.h"
#include "engine/base/PerWorld.h"
#include "engine/base/Worker.h"
#include "engine/data/Json.h"
#include "engine/files/Files.h"

#include <mutex>

namespace engine {

struct Preferences::State : std::enable_shared_from_this<State> {
    explicit State(std::string path) : path(std::move(path)) {}

    void Change() {
        if (version++ == saved) // the first change of this frame
            MainThread::Post([weak = weak_from_this()] {
                if (auto state = weak.lock())
                    state->SaveBeside();
            });
    }

    void SaveBeside() {
        static Worker worker;
        if (version == saved)
            return;
        saved = version;
        auto write = [self = shared_from_this(), version = version, text = values.Write()] {
            return self->Write(version, text);
        };
        worker.Run(std::move(write));
    }

    // Called by both threads; never puts an older state over a newer one.
    bool Write(long ofVersion, const std::string& text) {
        std::lock_guard lock(mutex);
        if (ofVersion <= written)
            return true;
        auto result = Files::Write(path, text);
        if (result)
            written = ofVersion;
        else
            Log::Error("preferences are not saved: " + result.error());
        return result.has_value();
    }

    const std::string path;
    Json values = Json::Object();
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
    if (!Files::IsFile(state_->path))
        return;
    auto text = Files::Read(state_->path);
    auto values = text ? Json::Parse(*text) : std::unexpected(text.error());
    if (values && values->IsObject()) {
        state_->values = *std::move(values);
        return;
    }
    std::string aside = state_->path + ".damaged";
    Log::Error("the preferences are damaged and start anew, the old ones are kept as " + aside +
               ": " + (values ? "no JSON object" : values.error()));
    if (auto moved = Files::Move(state_->path, aside); !moved)
        Log::Error(moved.error());
}

Preferences::~Preferences() { Save(); }

void Preferences::Save() {
    state_->saved = state_->version;
    state_->Write(state_->version, state_->values.Write());
}

bool Preferences::Has(std::string_view key) const { return state_->values.Has(key); }

std::string Preferences::GetText(std::string_view key, std::string_view fallback) const {
    return state_->values[key].AsText(fallback);
}

int Preferences::GetInt(std::string_view key, int fallback) const {
    return state_->values[key].AsInt(fallback);
}

float Preferences::GetFloat(std::string_view key, float fallback) const {
    return state_->values[key].AsFloat(fallback);
}

void Preferences::Set(std::string_view key, const Json& value) {
    const Json& old = state_->values[key];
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
    if (state_->values.Remove(key))
        state_->Change();
}

void Preferences::DeleteAll() {
    state_->values = Json::Object();
    state_->Change();
}

} // namespace engine
