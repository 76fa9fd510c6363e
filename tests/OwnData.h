// OwnData: gives a test's world an empty data folder, with preferences of its own. Comes before the
// fixture, so that the folder is still there when the world ends:
//
//   class SettingsTest : OwnData, public World {};
#pragma once

#include "tests/TemporaryFolder.h"

#include <utility>

class OwnData {
protected:
    OwnData() { engine::Files::SetDataFolder(data.Path()); }
    ~OwnData() { engine::Files::SetDataFolder(std::move(before_)); }
    TemporaryFolder data;

private:
    std::string before_ = engine::Files::DataFolder();
};
