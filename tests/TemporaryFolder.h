// TemporaryFolder: an empty folder that goes with everything in it at the end of a test.
#pragma once

#include "engine/files/Files.h"

#include <cstdlib>
#include <filesystem>

class TemporaryFolder {
public:
    TemporaryFolder() {
        std::string name = std::filesystem::temp_directory_path() / "test.XXXXXX";
        if (!::mkdtemp(name.data()))
            throw engine::Error("no temporary folder");
        path_ = name;
    }
    ~TemporaryFolder() {
        engine::Files::FinishWriting(); // what comes late would fail in the next test
        (void)engine::Files::RemoveFolder(path_);
    }
    TemporaryFolder(const TemporaryFolder&) = delete;
    TemporaryFolder& operator=(const TemporaryFolder&) = delete;

    const std::string& Path() const { return path_; }
    std::string operator/(const std::string& name) const { return path_ + "/" + name; }

private:
    std::string path_;
};
