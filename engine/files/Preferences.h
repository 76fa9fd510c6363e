// Preferences: small values by key that outlive the run. Changes of one frame are written together,
// so that after a crash at any moment the file holds them all or none.
#pragma once

#include "engine/base/Errors.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class Json;

class Preferences {
public:
    // The client's own, in the data folder. Bots and tests have others beside it.
    static Preferences& Default();

    // Reads the file. A damaged one is put aside as "<path>.damaged" and reported. One that can't be
    // read now is tried again at each use, and not replaced before.
    explicit Preferences(std::string path);
    ~Preferences(); // saves
    Preferences(const Preferences&) = delete;
    Preferences& operator=(const Preferences&) = delete;

    bool Has(std::string_view key) const;
    std::string GetText(std::string_view key, std::string_view fallback = {}) const;
    int GetInt(std::string_view key, int fallback = 0) const;
    float GetFloat(std::string_view key, float fallback = 0) const;

    void SetText(std::string_view key, std::string_view value);
    void SetInt(std::string_view key, int value);
    void SetFloat(std::string_view key, float value);
    void Delete(std::string_view key);
    void DeleteAll() { DeleteAllBut({}); }
    void DeleteAllBut(const std::vector<std::string_view>& starts); // keys that begin so stay

    // Writes what has changed now instead of in the next frame: when this succeeds, it is on disk.
    Result<void> Save();

private:
    struct State;
    void Set(std::string_view key, const Json& value);
    std::shared_ptr<State> state_;
};

} // namespace engine
