// MakeTrouble: what goes wrong at the local server from now on: its Trouble.h says what can.
#pragma once

#include "engine/web/WebRequest.h"
#include "net/http/PROTOCOLS.h"

inline void MakeTrouble(const std::string& path, const std::string& trouble) {
    engine::WebRequest::Make("POST", engine::Replace(*PROTOCOLS::URL, "/api/", "/trouble/") + path,
                             trouble, "application/x-www-form-urlencoded")
        ->SendAndWait();
}
