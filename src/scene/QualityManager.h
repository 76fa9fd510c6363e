// QualityManager: the graphics quality presets and what the user chose of them.
#pragma once

#include "core/Singleton.h"

class QualityManager final : public CSingletion<QualityManager> {
    DESCRIBED(QualityManager)

    void Init();
};
