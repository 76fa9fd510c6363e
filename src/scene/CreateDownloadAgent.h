// CreateDownloadAgent: kept for the scripts that know it; it has never fetched anything.
#pragma once

#include "core/Singleton.h"

class CreateDownloadAgent final : public BaseManager<CreateDownloadAgent> {
    DESCRIBED(CreateDownloadAgent)

    void DownLoadTexture(const std::string&, const Callback<>&) {}
};
