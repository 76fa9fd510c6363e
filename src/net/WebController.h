// WebController: the requests about the account and the client itself.
#pragma once

#include "core/Singleton.h"

class WebController final : public CSingletion<WebController> {
    DESCRIBED(WebController)

    void MainLogin(const Callback<>& action, const Callback<std::string>& erracton);
};
