// MakeTrouble: what goes wrong at the local server from now on: its Trouble.h says what can. Where its games go faster, the
// tour's clock goes as they do.
#pragma once

#include "config/account/MainAccountData.h"
#include "engine/input/Touch.h"
#include "engine/web/WebRequest.h"
#include "net/http/PROTOCOLS.h"
#include "tour/Tour.h"
#include "ui/dialogs/HintBillboard.h"

inline void MakeTrouble(const std::string& path, const std::string& trouble) {
    engine::WebRequest::Make("POST", engine::Replace(*PROTOCOLS::URL, "/api/", "/trouble/") + path,
                             trouble, "application/x-www-form-urlencoded")
        ->SendAndWait();
    if (path == "games") {
        const auto rate = trouble.find("rate=");
        Tour::KeepPace(rate == std::string::npos ? 0 : std::stod(trouble.substr(rate + 5)));
    }
}

inline void BreakLink() {
    MakeTrouble("rooms/" + OwnId(), "break=1&times=1");
} // the user's own, once

// Whoever got no answer is asked before the same goes out again. The button is "Sure" or "Cancel".
inline void AnswerOnceMore(Tour& tour, const char* button) {
    auto question = [] { return Node::FindBehaviour<HintBillboard>(); };
    tour.Until([=] { return bool(question()); }, "nobody asks whether to do it again");
    tour.Wait(0.7);
    tour.Picture("once-more");
    tour.Expect(engine::Touch::Tap(question()->ThisNode().FindDeep(button)).has_value(),
                "the question can't be answered");
}
